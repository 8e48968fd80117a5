namespace Zivazo;

public sealed partial class RuzuraDeze
{
    /// <summary>The help that the player has had today. The server's record replaces it whole.</summary>
    public Bankrupt bankrupt { get; set; } = new();
}
