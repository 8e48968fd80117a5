namespace Zivazo;

/// <summary>The player's way over the adventure map.</summary>
public sealed class AdventureDataGetter
{
    public void SendProgressAnalytics(int score) { }
}
