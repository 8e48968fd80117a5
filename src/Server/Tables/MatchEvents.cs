namespace Harbinet.Server.Tables;

/// <summary>
/// A player asks for a seat; nothing is paid yet. Whoever hears this may refuse, or change what it costs and what each outcome
/// will pay. Both are multiplied by the stake already. Listeners change nothing else: that is for <see cref="MatchStarted"/>.
/// </summary>
public sealed record MatchAdmission(Caller Player, TableConfig Table, StartMatchEventDataInput Request, List<PaymentAmount> Costs)
{
    public List<RewardAmount> Win { get; } = [];
    public List<RewardAmount> Tie { get; } = [];
    public List<RewardAmount> Lose { get; } = [];

    /// <summary>What the coins of a victory are multiplied by. Bonuses add to it.</summary>
    public float CoinsFactor { get; set; } = 1;

    public string? RefusedFor { get; private set; }

    public void Refuse(string reason) => RefusedFor ??= reason;
}

/// <summary>The entry is paid. Raised once for each player and match that counts, however often the game asks.</summary>
public sealed record MatchStarted(Caller Player, TableConfig Table, MatchEntry Match);

/// <summary>
/// In place of <see cref="MatchPayout"/> and <see cref="MatchEnded"/>: it counts for nothing after all, and what its
/// start has changed is taken back.
/// </summary>
public sealed record MatchAnnulled(Caller Player, TableConfig Table, MatchEntry Match);

/// <summary>The outcome is known and its prize about to be paid. Whoever hears this may add to it.</summary>
/// <param name="Result">As in <see cref="MatchEnded"/>.</param>
public sealed record MatchPayout(Caller Player, TableConfig Table, MatchEntry Match, CloudOpsMatchResult Result, List<RewardAmount> Prize);

/// <summary>
/// The prize is paid. This or <see cref="MatchAnnulled"/> follows every <see cref="MatchStarted"/> once, sooner or later.
/// </summary>
/// <param name="Result">
/// Its outcome is the server's own, and Unfinished for a match that was left. Counters that can't be true are 0.
/// </param>
public sealed record MatchEnded(
    Caller Player, TableConfig Table, MatchEntry Match, CloudOpsMatchResult Result, IReadOnlyList<RewardAmount> Prize);
