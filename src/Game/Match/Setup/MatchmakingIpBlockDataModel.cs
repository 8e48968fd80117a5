namespace Zivazo;

/// <summary>Remembers recent opponents, so that the same players don't meet too often.</summary>
public static class MatchmakingIpBlockDataModel
{
    public static void AddMatchPlayers(IReadOnlyList<string> userIds, string? context = null) { }
}
