namespace Zivazo;

/// <summary>The player's way over the adventure map.</summary>
public sealed class AdventureDataGetter
{
    public void SendProgressAnalytics(int score) { }

    /// <summary>It has to be fetched again before it is shown.</summary>
    public bool IsDirty { get; set; }
}
