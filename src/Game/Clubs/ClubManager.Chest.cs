namespace Harbinet.Club;

// The weekly chest.
public sealed partial class ClubManager
{
    /// <summary>Brings the held club's chest up to date.</summary>
    public Task LoadChest() => Task.CompletedTask;
}
