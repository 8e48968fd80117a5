namespace Harbinet.Tournament;

/// <summary>Which tournament a bracket shows.</summary>
public sealed record TournamentSceneContext(string? tournamentId) : ISceneContext;

/// <summary>A tournament that was won and collected.</summary>
public sealed record TournamentWonContext(string tournamentId, bool isGold, RewardAmount[] rewardAmounts) : ISceneContext
{
    /// <summary>Runs when the last prize is shown.</summary>
    public Action? onClosePopup;

    /// <summary>What the time machine has handed over. Another popup may take this one's place, and give it back.</summary>
    public string? keptCup;
}

/// <summary>A defeat, and the prize before and after it.</summary>
/// <param name="key">Names the phrase for how far the player has got.</param>
public sealed record TournamentLoseContext(string key, bool isGold, long nextTokens, long nextCoins, long prevTokens, long prevCoins)
    : ISceneContext;
