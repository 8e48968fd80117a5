using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>Says yes to an invitation, and waits for its match.</summary>
public sealed class AcceptChallengeOperation(
    IMultiplayerAsync multiplayer, IGameSessionSetter sessionSetter, string challengeId, ZivazoMatchArgs matchArgs)
    : LiveMatchOperation(sessionSetter)
{
    readonly IMultiplayerAsync multiplayer = multiplayer ?? throw new ArgumentNullException(nameof(multiplayer));

    public override string GetOperationTableRange() => matchArgs.TableRange;

    protected override Task<IGameSession> Join(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report) =>
        multiplayer.AcceptChallengeMatchListingVersion(matchArgs, challengeId, cancel,
            news => report(news.Participants ?? news.Challenge!.MatchOrder.Select(seat => seat.ParticipantData)));
}
