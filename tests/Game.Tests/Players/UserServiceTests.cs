using Harbinet.Account;
using Harbinet.Analytics.Events;
using Harbinet.Players;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Sorvel.Friends;
using Harbinet.Tests.Match;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Players;

/// <summary>The user service of the whole game, against the real server.</summary>
public sealed class UserServiceTests
{
    static IUserManager Users => ServiceLocator.UserManager!;

    static GameRig NewRig() => new(new() { Size = (540, 960), Coins = 1000 });

    /// <summary>The payloads of the calls of that name that the game sends from now on.</summary>
    static List<string> Watch(GameRig rig, string call)
    {
        var sent = new List<string>();
        rig.Line.Copies = message =>
        {
            if (message.Name == call && message.Kind is not (EnvelopeKind.Answer or EnvelopeKind.Failure))
                sent.Add(message.Payload);
            return 1;
        };
        return sent;
    }

    [Fact]
    public void TheOneRecordFollowsTheServer()
    {
        using var rig = NewRig();
        var user = Users.CurrentUser;
        var changes = new List<(int, int, int)>();
        user.divisionHasChanged += (now, before, direction) => changes.Add((now, before, direction));

        rig.OnServer(player =>
        {
            player.Wallet.Add("coins", 2250, "test");
            player.Data.Set("stat.total.gLost", 2);
            player.Data.Set("purchasing.moneySpent", 4.99m);
            player.Data.Set("noAdsDate", player.Now.AddHours(2).AddSeconds(30));
        });
        rig.Run(0.5);

        Assert.Same(user, ServiceLocator.RuzuraDeze);
        Assert.Equal((3250, 0, 2, 4.99f, 1), (user.Coins, user.Tokens, user.Statistics.Total.GameLeft, user.MoneySpent, user.OpenCount));
        Assert.Equal(120, user.GetUserCtx().no_ads_minutes);
        Assert.Equal([(3, 1, 1)], changes);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ProfilesAreFetchedOnceAnHourAndAFailureIsToldOnce()
    {
        using var rig = NewRig();
        var (a, b, c) = (rig.Server.NewRobot().Id, rig.Server.NewRobot().Id, rig.Server.NewRobot().Id);
        var calls = Watch(rig, "User_GetUsersProfiles");
        IEnumerable<string> Get(params List<string> ids)
        {
            List<RuzuraDeze>? found = null;
            Users.GetUsersProfiles(ids, profiles => found = profiles);
            rig.RunUntil(() => found is not null);
            return found!.Select(static profile => profile.UserId);
        }

        Get(a, b);
        rig.Skip(TimeSpan.FromSeconds(3590));
        Assert.Equal([a, b, c], Get(c, a, b));
        Assert.DoesNotContain(a, calls[1]);
        rig.Skip(TimeSpan.FromSeconds(11));
        Assert.Equal([c, a], Get(a, c));
        Assert.Equal(3, calls.Count);

        var failures = 0;
        Users.GetUserProfile("nobody", static _ => Assert.Fail("There is no such player."), _ => failures++);
        rig.Run(1);
        rig.Line.Copies = static message => message.Name == "User_GetUsersProfiles" ? 0 : 1;
        Users.GetUserProfile("anybody", static _ => Assert.Fail("The call is lost."), _ => failures++);
        rig.Run(35, frame: 0.25);
        Assert.Equal(2, failures);
    }

    [Fact]
    public void PresenceIsFollowedInBatchesAndAcrossALostConnection()
    {
        using var rig = NewRig();
        var friend = rig.Server.NewRobot();
        friend.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        var requests = Watch(rig, PresenceOps.Follow);
        var following = Users.SubscribeUsersStatus([.. Enumerable.Range(0, 80).Select(static i => $"absent-{i}"), friend.Id]);
        rig.RunUntil(() => following.IsCompleted);
        Assert.Equal((2, OnlineStatus.Playing, OnlineStatus.Offline), (requests.Count, StatusOf(friend.Id), StatusOf("absent-0")));

        // Another service follows the same player for a while.
        var socket = ((UserManager)Users).StatusSocket!;
        socket.FollowUsersAsync([friend.Id]);
        socket.UnfollowUsersAsync([friend.Id]);
        var heard = new List<OnlineStatus>();
        Users.SubscribeToStatusChanged(friend.Id, heard.Add, removeOthers: false);
        rig.Line.Cut();
        friend.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        rig.Run(3);
        friend.Leave();
        rig.Run(1);

        Assert.Equal([OnlineStatus.Ready, OnlineStatus.Offline], heard);
        Assert.Equal(OnlineStatus.Ready, Users.Status);

        static OnlineStatus StatusOf(string id) => Users.UserStatusDictionary[id].Status;
    }

    [Fact]
    public void TheLastStatusWinsEvenBeforeTheEchoOfTheOneBefore()
    {
        using var rig = NewRig();
        var watcher = rig.Server.NewRobot();
        string Seen()
        {
            rig.Run(0.5);
            return watcher.Call<FollowedStatus>(PresenceOps.Follow, new FollowRequest([rig.UserId])).Presences.SingleOrDefault()?.Status
                ?? "Offline";
        }

        Assert.Equal("Ready", Seen());
        (Users.Status, Users.Status) = (OnlineStatus.Playing, OnlineStatus.Ready);
        Assert.Equal("Ready", Seen());
        rig.Minimise();
        (Users.Status, Users.Status) = (OnlineStatus.Ready, OnlineStatus.Offline);
        Assert.Equal("Offline", Seen());
        // The line comes back and screens change by themselves; the player doesn't.
        rig.Line.Cut();
        rig.Run(10);
        Assert.Equal("Offline", Seen());
        rig.Open("ChooseTablePanel");
        Assert.Equal("Offline", Seen());
        rig.Minimise(false);
        Assert.Equal("Ready", Seen());
    }

    [Fact]
    public void ARejoinIsReportedAsARecoveryAndCostsNothing()
    {
        using var rig = NewRig();
        var sent = new SentEvents();
        ServiceLocator.Analytics = sent;
        var costs = new List<long>();
        Users.MatchStarted += (_, change) => costs.Add(change.deltaCoins);

        foreach (var rejoin in new RejoinData?[] { null, new(IsRejoin: true, SecondsFromLeave: 89.5) })
        {
            Users.StartMatch(rejoin, new() { matchConfigKey = "ZIVAZO_1", matchId = "m1" }, null, null, null);
            rig.Run(1);
        }

        Assert.Equal([-100, 0], costs);
        Assert.Single(sent.OfType<GameplayStartmatch>());
        Assert.Equal(90, Assert.Single(sent.OfType<GameplayRecovermatch>()).elapsed);
    }

    [Fact]
    public void ATableWhoseStartIsNeverAnsweredIsLeft()
    {
        using var rig = NewRig();
        rig.Line.Copies = message => message is { Kind: EnvelopeKind.Answer, Name: "Match_Start" } ? 0 : 1;
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor("MatchScene", within: 40);
        rig.RunUntil(() => rig.Scene != "MatchScene", within: 60);
    }

    [Fact]
    public void AnAcceptedInvitationIsPaidAtHomeThoughAnotherLinkWasRefusedSince()
    {
        using var rig = NewRig();
        var (inviter, rival) = (rig.Server.NewRobot(), rig.Server.NewRobot());
        rig.Open("MyProfile2Panel");
        foreach (var query in (string[])["x", $"referrer_id={inviter.Id}&broken", $"referrer_id={rival.Id}"])
            ServiceLocator.CloudDynamicLinkReceiver.DynamicLinkReceived(new($"zivazo://invite?{query}"));

        for (var visit = 0; visit < 2; visit++)
        {
            rig.Open("HomePanel");
            rig.Run(3);
            rig.Open("MyProfile2Panel");
        }

        Assert.Equal(1000 + rig.Server.Amount("referrals", "referree", "value"), Users.CurrentUser.Coins);
        Assert.Equal(inviter.Id, Engine.Preferences.GetString(RAFAuthority.ReferrerIdKey));
        Assert.Empty(rig.Errors);
    }

    /// <summary>Both are kept over a closed game.</summary>
    [Fact]
    public void AnInvitationWaitsForItsGiftAndOneThatCanNeverBeRightIsDropped()
    {
        using var rig = NewRig();
        var inviter = rig.Server.NewRobot();
        ReferralLinkChecker.Kept = $"zivazo://invite?referrer_id={new string('a', 300)}";
        rig.Relaunch();
        rig.Run(3);
        Assert.Equal(("", ""), (ReferralLinkChecker.Kept, string.Concat(rig.Errors)));

        var isRefused = true;
        rig.Server.Run(core => core.Events.Add<Server.Calling>(call =>
        {
            if (isRefused && call.Name == "Referral_Reward")
                throw new Server.CallFailed("Not now.");
        }, 0));
        ReferralLinkChecker.Kept = $"zivazo://invite?referrer_id={inviter.Id}";
        rig.Relaunch();
        rig.Run(3);
        Assert.Equal(1000, Users.CurrentUser.Coins);
        isRefused = false;
        rig.Relaunch();
        rig.Run(3);
        Assert.Equal((1000 + rig.Server.Amount("referrals", "referree", "value"), ""), (Users.CurrentUser.Coins, ReferralLinkChecker.Kept));
    }

    [Fact]
    public void TheServersListOfFriendsHoldsAndAFullListIsToldAsSuch()
    {
        using var rig = new GameRig(new()
        {
            Size = (540, 960), Server = static server => server.Catalogue.Edit("referrals", static file => file["maxTotalFriends"] = 1),
        });
        var (ines, other) = (rig.Server.NewRobot(), rig.Server.NewRobot());
        ines.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
        var (toasts, calls) = (new List<string>(), new List<string>());
        void Heard(string text, ToastType type, float seconds, Engine.Transform? anchor) => toasts.Add(text);
        ToastManager.OnShow += Heard;

        Users.AcceptFriendRequest(ines.Id, () => calls.Add("accepted"));
        rig.Run(0.5);
        Assert.Equal([ines.Id], Users.CurrentUser.Friends);
        Users.AddFriend(other.Id, () => calls.Add("added"), () => calls.Add("ended"));
        rig.Run(0.5);
        Assert.Equal(["Your list of friends is full, or theirs is."], toasts);
        Assert.Equal(["accepted", "ended"], calls);

        // A friend can end it without a word.
        ines.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        var friends = Users.GetFriends(forceReload: true);
        rig.Run(0.5);
        ToastManager.OnShow -= Heard;
        Assert.Empty(friends.Result!);
        Assert.Empty(Users.CurrentUser.Friends);
    }
}
