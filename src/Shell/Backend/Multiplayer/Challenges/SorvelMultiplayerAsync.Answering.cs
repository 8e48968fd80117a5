using Harbinet.Foundation.Async;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>The invited player's way into the challenger's match, or out of the challenge.</summary>
public sealed partial class SorvelMultiplayerAsync
{
    public Task<IGameSession> AcceptChallenge(string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        Accept(challengeId, matchmakingVersion: true, cancel, async challenge =>
        {
            var matched = Matchmaker.WaitForMatchmakerPartyAsync(challengeId);
            await SayYes(challenge, cancel);
            return await JoinMatched(challenge.ChallengeData!.MatchArgs, WithChallenge(await matched, challengeId), cancel);
        });

    public Task<IGameSession> AcceptChallengeMatchListingVersion(
        MatchArgs args, string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        Accept(challengeId, matchmakingVersion: false, cancel, async challenge =>
        {
            var matchId = (challenge.MatchReceived = new()).Task;
            await SayYes(challenge, cancel);
            try
            {
                var (_, query) = await ConvertMatchInfo(args);
                return await GatherInListedMatch(args, query.GetMatchmakerQueryArguments(), null, () => matchId, cancel);
            }
            catch (Exception error)
            {
                throw new OperationCanceledException("Matchmaker failed", error);
            }
        });

    /// <summary>Declines an invitation, or backs out of one that was accepted.</summary>
    public async Task RefuseChallenge(string challengeId, bool matchmakingVersion)
    {
        Log.Info("[CHALLENGE] Refuse Challenge");
        if (CurrentChallenge?.PartyId == challengeId)
            await CancelChallenge(CurrentChallenge, matchmakingVersion);
        else if (challengeId != endedChallengeId)
            throw new ArgumentException("Challenge id does not exists");
    }

    public Task<IGameSession> JoinChallenge(
        string challengeId, MatchArgs args, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        Task.FromException<IGameSession>(new NotImplementedException("A challenge is accepted, never joined."));

    async Task<IGameSession> Accept(
        string challengeId, bool matchmakingVersion, PromiseCancellationToken cancel, Func<SorvelChallenge, Task<IGameSession>> findMatch)
    {
        if (CurrentChallenge is not { ChallengeData: { } data } challenge || data.Id != challengeId)
            throw new ArgumentException("Challenge id does not correspond");
        try
        {
            if (data.State != ChallengeState.Active)
                throw new ArgumentException($"Challenge in state {data.State}");
            cancel.ThrowIfCancellationRequested();
            challenge.IsUnderWay = true;
            using (cancel.Register(() => GiveUp(challenge, matchmakingVersion)))
                return await findMatch(challenge);
        }
        catch
        {
            await CancelChallenge(challenge, matchmakingVersion);
            throw;
        }
        finally
        {
            Finish(challenge);
        }
    }

    async Task SayYes(SorvelChallenge challenge, PromiseCancellationToken cancel)
    {
        await Socket.JoinPartyAsync(challenge.PartyId);
        cancel.ThrowIfCancellationRequested();
        var answer = await Socket.CallAsync<UpdateChallengeResponse>(ChallengeCalls.Accept, challenge.Request);
        if (answer.error is not null)
            throw new InvalidOperationException($"{ChallengeCalls.Accept} failed: {answer.error}");
        cancel.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// While the line was down, the match may have been called to, or the server has taken the silence for a no. Then it never comes.
    /// </summary>
    void OnConnected()
    {
        if (CurrentChallenge is { MatchReceived.Task.IsCompleted: false } accepted)
            SocketFailure.Tolerate(Confirm(), "[CHALLENGE] The yes was not confirmed").Forget();
        // The player's own invitation goes with the line on which it was sent.
        else if (CurrentChallenge is { IsUnderWay: true } own && own.ChallengerId == MyId)
            own.EndWaits();

        async Task Confirm()
        {
            if ((await Socket.CallAsync<UpdateChallengeResponse>(ChallengeCalls.Accept, accepted.Request)).error is not null)
                accepted.EndWaits();
        }
    }

    void GiveUp(SorvelChallenge challenge, bool matchmakingVersion) => CancelChallenge(challenge, matchmakingVersion).Forget();
}
