using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>What both ends of a challenge share: the server's notices, and the ways to end it. A challenge is known by its party.</summary>
public sealed partial class SorvelMultiplayerAsync
{
    /// <summary>The challenge that ended last. A player may say no to it in the very moment in which it ends.</summary>
    string? endedChallengeId;

    public event EventHandler<SingleEventArgs<ChallengeData>>? ChallengeReceived;

    public SorvelChallenge? CurrentChallenge
    {
        get;
        private set
        {
            Log.Info($"[MULTIPLAYER] Setting challenge to {value?.PartyId ?? "null"}");
            field = value;
        }
    }

    public async Task WithdrawChallenge(string? partyId, bool matchmakingVersion)
    {
        Log.Info("[CHALLENGE] Withdrawing Challenge");
        if (CurrentChallenge is { } challenge && challenge.PartyId == partyId && challenge.ChallengerId == MyId)
            await CancelChallenge(challenge, matchmakingVersion);
    }

    /// <summary>
    /// Withdraws the own challenge or declines another's, and stops what waits for it. One that has ended already is left alone.
    /// </summary>
    async Task CancelChallenge(SorvelChallenge? challenge, bool matchmakingVersion)
    {
        if (challenge is null || !Finish(challenge))
            return;
        var call = challenge.ChallengerId == MyId ? ChallengeCalls.Withdraw : ChallengeCalls.Decline;
        var told = SocketFailure.Tolerate(Socket.CallAsync<UpdateChallengeResponse>(call, challenge.Request), $"[CHALLENGE] {call} failed");
        var stopped = matchmakingVersion && challenge.IsUnderWay ? Matchmaker.RemoveMatchmakerAsync() : Task.CompletedTask;
        challenge.EndWaits();
        await told;
        await stopped;
    }

    /// <summary>False when another challenge has taken its place, or none is left.</summary>
    bool Finish(SorvelChallenge? challenge)
    {
        if (challenge is null || !ReferenceEquals(CurrentChallenge, challenge))
            return false;
        (CurrentChallenge, endedChallengeId) = (null, challenge.PartyId);
        return true;
    }

    void OnChallengeMessage(SorvelNotification notification) => ExceptionHandler.Guard(() =>
    {
        switch (notification.Code)
        {
            case PushCode.ChallengeCreated:
                OnChallengeIssued(RecordJson.Read<ChallengeDataObject>(notification.Content));
                break;
            case PushCode.ChallengeEnded or PushCode.ChallengeStarted:
                OnChallengeUpdated(RecordJson.Read<ChallengeDataObject>(notification.Content));
                break;
            case PushCode.ChallengeMatched:
                OnMatchedReceived(RecordJson.Read<SorvelMatchmakerMatched>(notification.Content));
                break;
        }
    });

    /// <summary>An invitation that nobody has answered in its time stands in no other's way.</summary>
    void OnChallengeIssued(ChallengeDataObject issued)
    {
        var data = DataOf(issued);
        if (CurrentChallenge is { } own && SorvelChallenge.IsMutual(own.Partner, data, issued.challengerId))
        {
            own.Settle(data, issued.challengerId);
            return;
        }

        // To another game than the own one: the player is asked.
        if (CurrentChallenge is { IsUnderWay: true } second && second.IsSecondTo(issued.challengerId))
            CancelChallenge(second, matchmakingVersion: false).Forget();
        else if (CurrentChallenge is { IsExpired: false } busy && (busy.IsUnderWay || busy.ChallengeData?.Expiration > NowProvider.UtcNow))
            return;
        CurrentChallenge = new(issued.partyId, issued.challengerId);
        CurrentChallenge.Update(data, sendUpdate: false);
        Log.Info("[MULTIPLAYER] Challenge received (OnChallengeIssued)");
        ChallengeReceived?.Invoke(this, data);
    }

    void OnChallengeUpdated(ChallengeDataObject updated)
    {
        if (CurrentChallenge is not { } challenge || challenge.PartyId != updated.partyId)
            return;
        var data = DataOf(updated);
        Log.Info($"[MULTIPLAYER] Challenge received (OnChallengeUpdated): {data.State}");
        challenge.Update(data, sendUpdate: true);
        ChallengeReceived?.Invoke(this, data);
        if (challenge.IsExpired)
            CancelChallenge(challenge, matchmakingVersion: true).Forget();
        else if (data.State == ChallengeState.Started)
            challenge.Started.TrySetResult();
    }

    void OnMatchedReceived(SorvelMatchmakerMatched matched)
    {
        if (CurrentChallenge?.MatchReceived?.TrySetResult(matched.MatchId) != true)
            Matchmaker.ForceMatchmakerMatched(matched);
    }

    ChallengeData DataOf(ChallengeDataObject challenge) =>
        challenge.ToChallengeData(MatchArgsConverter, NowProvider, SorvelMultiplayerConfig().ChallengeTimeout);
}
