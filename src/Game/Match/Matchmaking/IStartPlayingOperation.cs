using Harbinet.Foundation.Async;

namespace Zivazo;

/// <summary>Turns one wish to play into a match with four seats taken.</summary>
public interface IStartPlayingOperation
{
    Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress);

    /// <summary>The group in which it looks for players; empty when it looks for none.</summary>
    string GetOperationTableRange();
}

/// <summary>The players found so far; an empty seat of a challenge is there as nothing.</summary>
public sealed record JoinOperationProgress(IReadOnlyList<PlayerInfo?> Players)
{
    public override string ToString() => $"[JoinOperationProgress: Players={string.Join(", ", Players)}]";
}

public sealed record JoinOperationResult(string MatchId, IReadOnlyList<PlayerInfo> MatchOrder)
{
    public override string ToString() => $"[JoinOperationResult: MatchId={MatchId}, MatchOrder={string.Join(", ", MatchOrder)}]";
}

/// <summary>A match that was found. Whoever needs time to show it adds a routine, and the match scene waits for it.</summary>
public sealed class WaitableResult(JoinOperationResult joinResult, List<Routine> routines)
{
    public JoinOperationResult JoinResult => joinResult;

    public void AddRoutine(Routine routine) => routines.Add(routine);
}
