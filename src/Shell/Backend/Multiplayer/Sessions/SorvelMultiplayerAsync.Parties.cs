using Harbinet.Foundation.Async;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>How the leader of a party, be it a challenge's or a rematch's, gets all its members into one match.</summary>
public sealed partial class SorvelMultiplayerAsync
{
    /// <summary>Looks for others to fill the table. When none come, the party plays with computers, if the query allows that.</summary>
    async Task<IGameSession> MatchParty(
        string partyId,
        MatchArgs args,
        string[] members,
        Dictionary<string, string>? teamPreferences,
        string matchCode,
        IMatchmakerQuery query,
        TimeSpan? timeout,
        PromiseCancellationToken cancel)
    {
        SorvelMatchmakerMatched matched;
        try
        {
            matched = await Matchmaker.AddMatchmakerPartyAsync(partyId, matchCode, query, timeout);
        }
        catch (TimeoutException error)
        {
            await Matchmaker.RemoveMatchmakerAsync();
            return members.Length >= query.GetFinalArguments().minPlayers
                ? await StartPrivateMatch(partyId, args, members, teamPreferences)
                : throw new MatchNotFoundException("Cannot find match in the time limit", error);
        }

        var session = await JoinMatched(args, WithChallenge(matched, partyId), cancel);
        await CloseParty(partyId);
        return session;
    }

    async Task<IGameSession> StartPrivateMatch(
        string partyId, MatchArgs args, string[] participants, Dictionary<string, string>? teamPreferences)
    {
        var (_, query) = MatchArgsConverter.Convert(args);
        await CloseParty(partyId);
        var match = await Enter(() => Transport.CreateMatchAsync(new()
        {
            authoritative = true,
            inviteOnly = participants.Length > 0,
            invitedPlayers = participants,
            teamPreferences = teamPreferences,
            tableShortCode = query.GetFinalArguments().stringParameters.GetValueOrDefault(MatchProperty.Table),
        }));
        try
        {
            return CreateSession(args, WithChallenge(await SendMatchmakerMatched(partyId, match.UnderlyingMatchId), partyId), match);
        }
        catch
        {
            await Transport.LeaveMatchAsync();
            throw;
        }
    }

    async Task<SorvelMatchmakerMatched> SendMatchmakerMatched(string partyId, string matchId)
    {
        var request = new SendMatchedRequest { challengerId = (await Client.CurrentSession).UserId, partyId = partyId, matchId = matchId };
        return await Socket.CallAsync<SorvelMatchmakerMatched>(ChallengeCalls.SendMatched, request);
    }

    /// <summary>A rematch has no challenge, and nothing to merge.</summary>
    SorvelMatchmakerMatched WithChallenge(SorvelMatchmakerMatched matched, string partyId) =>
        CurrentChallenge is { ChallengeData: { } challenge } && challenge.Id == partyId
            ? MatchedUsers.CreateMatchmakerMatchedFromChallenge(matched, challenge)
            : matched;

    Task CloseParty(string partyId) =>
        SocketFailure.Tolerate(Socket.ClosePartyAsync(partyId), "[MULTIPLAYER] Party to close does not exist anymore");
}
