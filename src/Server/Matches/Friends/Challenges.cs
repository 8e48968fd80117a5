using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Social;
using Harbinet.Support;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Protocol.Matches.ChallengePlayerData;

namespace Harbinet.Server.Matches;

/// <summary>
/// Invitations to a match. A challenge starts when everybody has answered and somebody has accepted, and ends when its
/// match is found. Games take any other news of it for a refusal or a new invitation, so they get none.
/// </summary>
sealed class Challenges : Feature
{
    const int LongestCustomData = 4096;

    /// <summary>Three at once and then one in this time make six a minute.</summary>
    static readonly TimeSpan BetweenChallenges = TimeSpan.FromSeconds(20);

    /// <summary>Longer than a party waits in the matchmaker.</summary>
    static readonly TimeSpan TimeToFindMatch = TimeSpan.FromMinutes(1);

    readonly Dictionary<string, Challenge> byParty = [];
    readonly Dictionary<string, Challenge> byChallenger = [];
    readonly Paces<string> paces = new(3, BetweenChallenges);
    TimeSpan timeToAnswer;

    /// <summary>Those who have invited somebody, and have no match yet.</summary>
    public IEnumerable<string> Challengers => byChallenger.Keys;

    /// <summary>One for each who has accepted the player's challenge, once it has started.</summary>
    public IEnumerable<Invitation> AcceptedBy(string challengerId) =>
        byChallenger.GetValueOrDefault(challengerId) is { HasStarted: true } challenge
            ? challenge.Those(Accepted).Select(friend => new Invitation(challengerId, friend, challenge.Made))
            : [];

    /// <summary>Forgets the player's challenge without a word.</summary>
    public void End(string challengerId, string partyId)
    {
        if (byChallenger.GetValueOrDefault(challengerId) is not { } challenge || challenge.Data.partyId != partyId)
            return;
        byChallenger.Remove(challengerId);
        byParty.Remove(partyId);
        challenge.Lapse?.Cancel();
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Check(() =>
            timeToAnswer =
                TimeSpan.FromSeconds(Server.Feature<RemoteConfiguration>().Read<Times>("multiplayerConfig.default").challengeTimeout));
        setup.On<Departed>(departed =>
        {
            if (!Server.Connections.IsOnline(departed.Player.Id))
                LetGo(departed.Player.Id);
        });
        setup.On<PlayerBanned>(banned =>
        {
            if (banned.Type == BanType.PlayWithFriend)
                LetGo(banned.Player.Id);
        });
        setup.Hourly(() => paces.Tidy(Server.Now));
    }

    void LetGo(string userId)
    {
        if (byChallenger.TryGetValue(userId, out var own))
            Cancel(own);
        foreach (var challenge in byParty.Values.Where(challenge => challenge.Invited(userId) is not null).ToArray())
            Answer(challenge, userId, Declined);
    }

    [Call(ChallengeCalls.Create)]
    CreateChallengeResponse Create(Caller player, CreateChallengeRequest request)
    {
        var party = Server.Feature<Parties>().LedBy(player, request.partyId);
        if (byParty.TryGetValue(party.Id, out var same))
            return new() { challengeData = same.Data };
        var challenge = new Challenge(Describe(player, request), Server.Now);
        if (!paces.Take(player.Id, Server.Now))
            throw new CallFailed("That were too many challenges in a short time.", CallFailure.Forbidden);
        if (byChallenger.TryGetValue(player.Id, out var former))
            Cancel(former);
        string[] asked = [.. challenge.Those(Pending).Where(userId => CanBeAsked(userId, player.Id))];
        byParty[party.Id] = byChallenger[player.Id] = challenge;
        // The player's game ignores what others have asked in this moment.
        foreach (var other in byParty.Values.ToArray()
            .Where(other => other.Invited(player.Id) is { status: Pending } && challenge.Invited(other.Data.challengerId) is null))
            Answer(other, player.Id, Declined);
        LapseAfter(challenge, timeToAnswer);
        Tell(asked, PushCode.ChallengeCreated, challenge);
        var answer = new CreateChallengeResponse { challengeData = RecordJson.Convert<ChallengeDataObject>(challenge.Data) };
        foreach (var other in challenge.Those(Pending).Except(asked))
            Answer(challenge, other, Declined);
        return answer;
    }

    /// <summary>
    /// Nobody waits for a friend who isn't there, who mustn't come, or whose game lets the invitation go by because it is
    /// busy with another one. Two who ask each other find together.
    /// </summary>
    bool CanBeAsked(string userId, string challengerId) =>
        Server.Connections.IsOnline(userId) && !Server.Player(userId).IsBannedFrom(BanType.PlayWithFriend)
        && !Server.Feature<Listing>().IsWithFriend(userId)
        && !byParty.Values.Any(other => other.Invited(userId) is { status: not Declined })
        && !(byChallenger.TryGetValue(userId, out var own) && own.Invited(challengerId) is null);

    [Call(ChallengeCalls.Accept)]
    UpdateChallengeResponse Accept(Caller player, UpdateChallengeRequest request)
    {
        if (byParty.GetValueOrDefault(request.partyId) is not { } challenge || challenge.Invited(player.Id) is not { status: not Declined })
            return new() { error = "The challenge is over." };
        Answer(challenge, player.Id, Accepted);
        return new();
    }

    [Call(ChallengeCalls.Decline)]
    void Decline(Caller player, UpdateChallengeRequest request)
    {
        // Its match may have been found in that moment.
        Server.Feature<Listing>().LeaveParty(player, request.challengerId);
        if (byParty.GetValueOrDefault(request.partyId) is { } challenge && challenge.Invited(player.Id) is not null)
            Answer(challenge, player.Id, Declined);
    }

    [Call(ChallengeCalls.Withdraw)]
    void Withdraw(Caller player, UpdateChallengeRequest request)
    {
        if (byChallenger.GetValueOrDefault(player.Id) is { } challenge && challenge.Data.partyId == request.partyId)
            Cancel(challenge);
        Server.Feature<Parties>().Remove(player.Id, request.partyId);
    }

    ChallengeDataObject Describe(Caller challenger, CreateChallengeRequest request)
    {
        CreateChallengePlayerData[] players = [new() { userId = challenger.Id }, .. request.playerData];
        if (players.Length is < 2 or > MatchCourse.Seats || players.DistinctBy(player => player?.userId).Count() < players.Length
            || players.DistinctBy(player => player?.index).Count() < players.Length
            || players.Any(player => player?.index is not (>= 0 and < MatchCourse.Seats)))
            throw new CallFailed("A challenge invites one to three other players, each to a seat of their own.");
        if (RecordJson.WriteSet(request.customData).Length + request.matchCode.Length > LongestCustomData)
            throw new CallFailed("The challenge's data are too long.");
        // Games never show what they can't read, and nobody else could ask the invited meanwhile.
        if (MatchCode.Find(request.matchCode) is not (nameof(GameMode.Zivazo) or nameof(GameMode.Coinche), { Length: > 0 }))
            throw new CallFailed("The challenge names no game.");
        return new()
        {
            partyId = request.partyId,
            challengeSize = players.Length,
            playerData = Array.ConvertAll(players, invited =>
            {
                var known = Server.FindPlayer(invited.userId) ?? throw new CallFailed("There is no such player.", CallFailure.NotFound);
                if (known != challenger && !challenger.TieTo(known).MayMeet)
                    throw new CallFailed("Only friends and club mates can be challenged.", CallFailure.Forbidden);
                var properties = PlayerProperties.Of(known);
                return new ChallengePlayerData
                {
                    userId = invited.userId,
                    index = invited.index,
                    displayName = properties.Name,
                    status = invited.userId == challenger.Id ? Accepted : Pending,
                    stringProperties = properties.texts,
                    numericProperties = properties.numbers,
                };
            }),
            customData = new(request.customData)
            {
                ["challenger"] = PublicProfile(challenger),
                // Games can't read it without these either.
                ["matchType"] = request.customData.GetValueOrDefault("matchType"),
                ["tableShortCode"] = request.customData.GetValueOrDefault("tableShortCode") as string,
            },
            matchCode = request.matchCode,
            challengerId = challenger.Id,
            challengeStatus = nameof(ChallengeState.Active),
        };
    }

    /// <summary>What the invited are shown, in place of whatever the challenger's game says of its player.</summary>
    static Dictionary<string, object?> PublicProfile(Caller challenger)
    {
        var data = challenger.Data;
        return new()
        {
            ["userId"] = challenger.Id,
            ["displayName"] = challenger.Name,
            ["division"] = data.Number(PlayerKeys.Division),
            ["league"] = data.Number(PlayerKeys.League),
            ["avatarId"] = data.Text(PlayerKeys.Avatar),
            ["socialNetworks"] = data.Text(PlayerKeys.Social),
        };
    }

    void Answer(Challenge challenge, string userId, string status)
    {
        challenge.Invited(userId)!.status = status;
        if (status == Declined)
            Server.Feature<Parties>().Remove(userId, challenge.Data.partyId);
        if (challenge.Those(Pending).Length > 0)
            return;
        if (challenge.Those(Accepted) is [])
            Finish(challenge, ChallengeState.Refused, [challenge.Data.challengerId]);
        else if (!challenge.HasStarted)
        {
            challenge.Data.challengeStatus = nameof(ChallengeState.Started);
            LapseAfter(challenge, TimeToFindMatch);
            Tell([challenge.Data.challengerId, .. challenge.Those(Accepted)], PushCode.ChallengeStarted, challenge);
        }
    }

    /// <summary>One that has lapsed is "Cancelled" as well: "Expired" would leave those who accepted in the waiting room.</summary>
    void Cancel(Challenge challenge, bool hasLapsed = false) => Finish(
        challenge,
        ChallengeState.Cancelled,
        [.. challenge.Those(Pending), .. challenge.Those(Accepted), .. hasLapsed ? [challenge.Data.challengerId] : Array.Empty<string>()]);

    void Finish(Challenge challenge, ChallengeState state, string[] told)
    {
        challenge.Data.challengeStatus = state.ToString();
        End(challenge.Data.challengerId, challenge.Data.partyId);
        Server.Feature<Parties>().Remove(challenge.Data.challengerId, challenge.Data.partyId);
        Tell(told, PushCode.ChallengeEnded, challenge);
    }

    void LapseAfter(Challenge challenge, TimeSpan time)
    {
        challenge.Lapse?.Cancel();
        challenge.Lapse = Server.Deadlines.After(time, () => Cancel(challenge, hasLapsed: true));
    }

    void Tell(string[] userIds, int code, Challenge challenge)
    {
        foreach (var userId in userIds)
            Server.Player(userId).Push(code, challenge.Data, afterAnswer: true);
    }

    sealed class Challenge(ChallengeDataObject data, DateTime made)
    {
        public ChallengeDataObject Data => data;
        public DateTime Made => made;
        public Deadline? Lapse { get; set; }
        public bool HasStarted => data.challengeStatus == nameof(ChallengeState.Started);

        public ChallengePlayerData? Invited(string userId) => data.playerData.Skip(1).FirstOrDefault(player => player.userId == userId);

        /// <summary>The invited whose answer is this.</summary>
        public string[] Those(string status) =>
            [.. data.playerData.Skip(1).Where(player => player.status == status).Select(player => player.userId)];
    }

    sealed record Times(int challengeTimeout);
}
