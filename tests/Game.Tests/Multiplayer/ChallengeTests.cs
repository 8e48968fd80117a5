using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Protocol.Matches;

namespace Harbinet.Tests.Multiplayer;

public class ChallengeTests
{
    /// <summary>The first guest invites the others to the seats given; the one in seat 2 is to be the partner.</summary>
    static Task<IGameSession> Invite(Company company, bool byTicket, int[] seats, PromiseCancellationToken? cancel = null)
    {
        var (host, invited) = (company.Guests[0], seats.Zip(company.Guests[1..]).ToDictionary(seat => seat.First, seat => seat.Second.Id));
        var teams = invited.ToDictionary(seat => seat.Value, seat => seat.Key == 2 ? "A" : "B");
        teams[host.Id] = "A";
        var data = new Dictionary<string, object?> { ["teamPreferences"] = teams };
        var sending = byTicket
            ? host.Multiplayer.SendChallenge(Guest.Args, invited, data, cancel ?? Company.Never, null)
            : host.Multiplayer.SendChallengeMatchListingVersion(Guest.Args, invited, data, 20, cancel ?? Company.Never, null);
        company.Rig.Pass(1);
        return sending;
    }

    static Task<IGameSession> Accept(Guest guest, bool byTicket) => byTicket
        ? guest.Multiplayer.AcceptChallenge(guest.Challenges[^1].Id, Company.Never, null)
        : guest.Multiplayer.AcceptChallengeMatchListingVersion(Guest.Args, guest.Challenges[^1].Id, Company.Never, null);

    [Theory]
    [InlineData(false, new[] { 2 }, 1)]
    [InlineData(false, new[] { 1 }, 1)]
    [InlineData(false, new[] { 1, 2, 3 }, 3)]
    [InlineData(false, new[] { 2, 3 }, 1)]
    [InlineData(true, new[] { 2 }, 1)]
    [InlineData(true, new[] { 1, 2, 3 }, 3)]
    [InlineData(true, new[] { 1, 2, 3 }, 2)]
    public void FriendsWhoAcceptSitWhereTheyWereInvitedTo(bool byTicket, int[] seats, int accepting)
    {
        using var company = new Company(seats.Length + 1);
        var sending = Invite(company, byTicket, seats);
        Task<IGameSession>[] accepted = [.. company.Guests[1..(1 + accepting)].Select(guest => Accept(guest, byTicket))];
        foreach (var guest in company.Guests[(1 + accepting)..])
            guest.Multiplayer.RefuseChallenge(guest.Challenges[0].Id, byTicket);

        var (host, friends) = (company.Rig.Await(sending), company.Rig.Await(Task.WhenAll(accepted)));
        Assert.Equal(accepting + 1, host.ConnectedPlayersHandler.Humans);
        foreach (var (seat, friend) in seats.Zip(friends))
        {
            Assert.Equal(host.Seats(), friend.Seats());
            Assert.Equal(seat % 2, Math.Abs(friend.ConnectedPlayersHandler.MyPeerId - host.ConnectedPlayersHandler.MyPeerId) % 2);
        }

        Assert.All(company.Guests, guest => Assert.Null(guest.Multiplayer.CurrentChallenge));
    }

    [Theory]
    [InlineData(false, "is withdrawn")]
    [InlineData(false, "is not answered")]
    [InlineData(true, "is withdrawn")]
    [InlineData(true, "is not answered")]
    public void AChallengeThatEndsLetsEverybodyGoAndHindersNoOther(bool byTicket, string how)
    {
        using var company = new Company(guests: 3);
        var (rig, friend, cancel) = (company.Rig, company.Guests[1], new PromiseCancellationToken.Source());
        var sending = Invite(company, byTicket, [2, 1], cancel.Token);
        var accepted = Accept(friend, byTicket);
        rig.Pass(1);
        if (how == "is withdrawn")
            cancel.Cancel();
        Assert.IsAssignableFrom(how == "is not answered" && !byTicket ? typeof(TimeoutException) : typeof(OperationCanceledException),
            rig.Failure(sending));
        Assert.IsAssignableFrom<OperationCanceledException>(rig.Failure(accepted, within: 1));
        Assert.Equal([ChallengeState.Active, ChallengeState.Cancelled], company.Guests[2].Challenges.Select(challenge => challenge.State));

        var next = Invite(company, byTicket, [2]);
        if (how != "is withdrawn")
            cancel.Cancel();
        Assert.Equal(rig.Await(Accept(friend, byTicket)).SessionId, rig.Await(next).SessionId);
    }

    /// <summary>
    /// In the same moment, when the one invitation comes just as the other is made, or when it has come and isn't answered yet.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.2)]
    [InlineData(1)]
    public void FriendsWhoInviteEachOtherPlayTogetherAtOnce(double secondsBetween)
    {
        using var company = new Company(guests: 2);
        var (one, two) = InOrder(company);
        List<ChallengeProgress> heard = [];
        var first = AskPartner(one, two, heard: heard.Add);
        company.Rig.Pass(secondsBetween);
        var second = AskPartner(two, one, heard: heard.Add);

        var (host, friend) = (company.Rig.Await(first, within: 20), company.Rig.Await(second, within: 1));
        Assert.Equal((host.SessionId, 2), (friend.SessionId, friend.ConnectedPlayersHandler.Humans));
        Assert.Equal(2, heard.Count(static news => news.Challenge?.Accepted.Count() == 2));
        Assert.Equal(0, Math.Abs(friend.ConnectedPlayersHandler.MyPeerId - host.ConnectedPlayersHandler.MyPeerId) % 2);
        Assert.All(company.Guests, guest => Assert.Null(guest.Multiplayer.CurrentChallenge));
    }

    [Fact]
    public void WhoeverThinksBetterOfItWhileTheFriendAsksTooRefusesThat()
    {
        using var company = new Company(guests: 2);
        var ((one, two), cancel) = (InOrder(company), new PromiseCancellationToken.Source());
        one.Line.Delay = two.Line.Delay = static _ => TimeSpan.FromSeconds(0.3);
        var first = AskPartner(one, two);
        company.Rig.Pass(0.2);
        AskPartner(two, one, cancel.Token);
        company.Rig.Pass(0.9);
        cancel.Cancel();
        Assert.IsAssignableFrom<OperationCanceledException>(company.Rig.Failure(first, within: 3));
    }

    /// <summary>If both ask, it is the second who gives way.</summary>
    static (Guest, Guest) InOrder(Company company) =>
        (company.Guests.MinBy(guest => guest.Id, StringComparer.Ordinal)!,
            company.Guests.MaxBy(guest => guest.Id, StringComparer.Ordinal)!);

    static Task<IGameSession> AskPartner(
        Guest guest, Guest other, PromiseCancellationToken? cancel = null, Action<ChallengeProgress>? heard = null) =>
        guest.Multiplayer.SendChallengeMatchListingVersion(Guest.Args, new Dictionary<int, string> { [2] = other.Id },
            new Dictionary<string, object?> { ["teamPreferences"] = new Dictionary<string, string> { [guest.Id] = "A", [other.Id] = "A" } },
            20, cancel ?? Company.Never, heard);

    [Fact]
    public void ARefusalIsToldToTheChallenger()
    {
        using var company = new Company(guests: 2);
        var (host, friend) = (company.Guests[0], company.Guests[1]);
        var sending = Invite(company, byTicket: false, [2]);
        Assert.Equal(
            (host.Id, friend.Id), (friend.Challenges[0].Accepted.Single().PlayerId, friend.Challenges[0].Pending.Single().PlayerId));
        friend.Multiplayer.RefuseChallenge(friend.Challenges[0].Id, matchmakingVersion: true);
        Assert.IsAssignableFrom<OperationCanceledException>(company.Rig.Failure(sending, within: 1));
        Assert.Equal(ChallengeState.Refused, host.Challenges.Single().State);
    }
}
