namespace Harbinet.MiniGames;

/// <summary>What the game knows of the event; there is always exactly one.</summary>
public interface INewPlinkoClientData;

public sealed class NewPlinkoInactiveData : INewPlinkoClientData;

/// <summary>The event is announced.</summary>
public sealed class NewPlinkoVisibleData : INewPlinkoClientData
{
    public DateTimeInterval VisibleInterval { get; init; }

    public DateTimeInterval PlayableInterval { get; init; }

    public override string ToString() => $"VisibleInterval: {VisibleInterval}, PlayableInterval: {PlayableInterval}";
}

public sealed class NewPlinkoPlayableData : INewPlinkoClientData
{
    public bool TutorialDone { get; init; }

    public DateTimeInterval PlayableInterval { get; init; }

    public List<PlinkoTableReward> TableRewards { get; init; } = [];

    public PlinkoBoard CurrentBoard { get; init; } = new();

    public int MaxBoardAmount { get; init; }

    /// <summary>How many pieces make a ball.</summary>
    public long MaxPartialPlinkoPlay { get; init; }

    /// <summary>The next ball completes the board.</summary>
    public bool WillCompleteBoard { get; init; }

    public override string ToString() =>
        $"TutorialDone: {TutorialDone}, PlayableInterval: {PlayableInterval}, TableRewards: [\n{string.Join('\n', TableRewards)}], "
        + $"CurrentBoard: {CurrentBoard}, MaxBoardAmount: {MaxBoardAmount}";
}
