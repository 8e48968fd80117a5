using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Protocol.Matches;
using CustomData = System.Collections.Generic.IReadOnlyDictionary<string, object?>;
using Invited = System.Collections.Generic.IReadOnlyDictionary<int, string>;

namespace Harbinet.Multiplayer;

/// <summary>The challenger's way from the chosen friends to their match.</summary>
public sealed partial class SorvelMultiplayerAsync
{
    public Task<IGameSession> SendChallenge(
        MatchArgs args, Invited players, CustomData? customData, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        Challenge(args, players, customData, matchmakingVersion: true, cancel, progress, partner: null, async challenge =>
        {
            await challenge.Started.Task;
            var teams = GetTeamPreferences(customData);
            string[] accepted = [.. challenge.ChallengeData!.Accepted.Select(player => player.PlayerId)];
            if (accepted.Length == args.NumberOfPlayers)
                return await StartPrivateMatch(challenge.PartyId, args, accepted, teams);
            var (matchCode, query) = MatchArgsConverter.Convert(args);
            UpdateQueryWithPartyData(query, teams, challenge.ChallengeData);
            return await MatchParty(
                challenge.PartyId, args, accepted, teams, matchCode, query, SorvelMultiplayerConfig().MatchMakingRetry.Delay, cancel);
        });

    /// <summary>Whom the friend has invited meanwhile says yes to that, in place of asking back.</summary>
    public async Task<IGameSession> SendChallengeMatchListingVersion(
        MatchArgs args,
        Invited players,
        CustomData? customData,
        double acceptingWaitingTime,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress)
    {
        (string Id, MatchArgs Args)? partner = players.Count == 1 ? (players.Values.Single(), args) : null;
        if (InvitationOf(partner) is { } invitation)
            return await AcceptInstead(invitation, cancel, progress);

        return await Challenge(args, players, customData, matchmakingVersion: false, cancel, progress, partner,
            challenge => FindListedMatch(challenge, args, players, customData, acceptingWaitingTime, cancel));
    }

    /// <summary>The partner's own invitation to the same game, if it isn't answered yet.</summary>
    SorvelChallenge? InvitationOf((string Id, MatchArgs Args)? partner) =>
        CurrentChallenge is { IsUnderWay: false, ChallengeData: { State: ChallengeState.Active } asked } invitation
        && SorvelChallenge.IsMutual(partner, asked, invitation.ChallengerId) ? invitation : null;

    Task<IGameSession> AcceptInstead(SorvelChallenge invitation, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress)
    {
        CurrentChallenge = invitation with { ReportProgress = progress };
        return AcceptChallengeMatchListingVersion(invitation.ChallengeData!.MatchArgs, invitation.PartyId, cancel, progress);
    }

    async Task<IGameSession> FindListedMatch(
        SorvelChallenge challenge, MatchArgs args, Invited players, CustomData? customData, double acceptingWaitingTime,
        PromiseCancellationToken cancel)
    {
        if (!await challenge.Started.Task.EndsWithin(TimeSpan.FromSeconds(acceptingWaitingTime)))
            throw new TimeoutException($"Nobody has accepted the challenge within {acceptingWaitingTime} seconds.");
        await challenge.Started.Task;
        var (payload, query) = await ConvertMatchInfo(args);
        payload.userIds = [.. payload.userIds.Union(players.Values)];
        var teams = GetTeamPreferences(customData);
        UpdateQueryWithPartyData(query, teams, challenge.ChallengeData!);
        Task<string>? found = null;
        var session = await GatherInListedMatch(
            args, query.GetMatchmakerQueryArguments(), teams, () => found ??= FindAndShareMatch(payload, cancel, challenge), cancel);
        await CloseParty(challenge.PartyId);
        return session;
    }

    /// <summary>Creates the challenge, lets it find its match, and leaves nothing of it behind however that ends.</summary>
    async Task<IGameSession> Challenge(
        MatchArgs args,
        Invited players,
        CustomData? customData,
        bool matchmakingVersion,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress,
        (string Id, MatchArgs Args)? partner,
        Func<SorvelChallenge, Task<IGameSession>> findMatch)
    {
        await CancelChallenge(CurrentChallenge, matchmakingVersion);
        var (matchCode, _) = MatchArgsConverter.Convert(args);
        var party = await Socket.CreatePartyAsync(open: true, players.Count + 1);
        var me = (await Client.CurrentSession).UserId;
        // The partner's own may have come meanwhile. Nobody knows of this one yet.
        if (InvitationOf(partner) is { } invitation)
            return await AcceptInstead(invitation, cancel, progress);
        cancel.ThrowIfCancellationRequested();
        var challenge = CurrentChallenge = new(party.Id, me, progress) { IsUnderWay = true, Partner = partner };
        try
        {
            await CreateChallenge(challenge, players, customData, matchCode, cancel);
            using (cancel.Register(() => GiveUp(challenge, matchmakingVersion)))
                return await findMatch(challenge);
        }
        catch
        {
            await CancelChallenge(challenge, matchmakingVersion);
            // The partner waits for an answer, also from whoever has just thought better of it.
            if (challenge.GivesWayTo is { } other)
                return await AcceptInstead(other, cancel, progress);
            throw;
        }
        finally
        {
            Finish(challenge);
        }
    }

    async Task CreateChallenge(
        SorvelChallenge challenge, Invited players, CustomData? customData, string matchCode, PromiseCancellationToken cancel)
    {
        var answer = await Socket.CallAsync<CreateChallengeResponse>(ChallengeCalls.Create, new CreateChallengeRequest
        {
            partyId = challenge.PartyId,
            challengeSize = players.Count + 1,
            playerData = [.. players.OrderBy(seat => seat.Key)
                .Select(seat => new CreateChallengePlayerData { userId = seat.Value, index = seat.Key })],
            matchCode = matchCode,
            customData = customData?.ToDictionary() ?? [],
        });
        cancel.ThrowIfCancellationRequested();
        // A quick friend's answer may have come first.
        if (challenge.ChallengeData is null)
            challenge.Update(DataOf(answer.challengeData), sendUpdate: false);
    }

    static Dictionary<string, string> GetTeamPreferences(CustomData? customData) =>
        customData?.GetValueOrDefault(MatchProperty.TeamPreferences) is IReadOnlyDictionary<string, string> teams
            ? teams.ToDictionary()
            : [];

    static void UpdateQueryWithPartyData(IMatchmakerQuery query, Dictionary<string, string> teams, ChallengeData challenge)
    {
        // Two parties that both want their teams never meet.
        if (teams.Count > 0)
            query.AddStringParameters(MatchProperty.TeamPreferences, RecordJson.Write(teams)).WithoutMatchingString("isParty", "true");
        var members = challenge.MatchOrder.Select(seat => seat.ParticipantData).OfType<Participant>();
        var properties = members.ToDictionary(member => member.PlayerId, MatchedUsers.PropertiesOf);
        query.AddStringParameters(MatchProperty.PartyMembersData, RecordJson.Write(properties));
    }
}
