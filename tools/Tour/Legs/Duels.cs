using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Social;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>A duel with a friend, from both ends of the invitation, in a happy hour.</summary>
sealed class Duels : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Now = new(2027, 3, 11, 19, 46, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 70);
            player.Wallet.Add("tokens", 86, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var friends = People.Befriend(rig, ("Milo", "curls", "Ready"), ("Ines", "bun", "Ready"), ("Amara", "braids", "Ready"),
            ("Tomas", "cap", "Playing"), ("Colette", "glasses", null), ("MAXIMILIENNE W.", "bob", null));
        you.See("home-with-duels", after: 3).Tap("events").Reach("EventsPanel").See("events").Tap("event-Duels");
        you.Reach(DuelsInfoPopupSceneController.SceneName).See("how-duels-work", after: 3).Back();
        you.Reach(DuelsSceneController.SceneName).See("duels", after: 3);

        rig.Open(DuelsInviteToPlaySceneController.SceneName,
            new DuelsInviteToPlaySceneContext(People.ProfileOf(friends[0], "Milo", "curls"), 2));
        you.Reach(DuelsInviteToPlaySceneController.SceneName).See("invite").Tap("send").Spot("cancel-invitation").See("waiting", after: 8);
        you.Tap("cancel-invitation").Spot("send").Back().Reach(DuelsSceneController.SceneName);

        Challenge(friends[1], rig.UserId);
        you.Reach(DuelsInviteReceivedSceneController.SceneName).See("invited", after: 6)
            .Tap("higher").Tap("refuse").Reach(DuelsSceneController.SceneName);
    }

    public static void Challenge(Robot from, string userId)
    {
        var party = from.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 });
        from.Call(ChallengeCalls.Create, new CreateChallengeRequest
        {
            partyId = party.Id,
            playerData = [new() { userId = userId, index = 2 }],
            matchCode = MatchCode.Of("Zivazo", "duels"),
            customData = new()
            {
                ["tableShortCode"] = "DUEL_ZIVAZO_2",
                ["matchType"] = (int)global::Zivazo.MatchType.DUEL,
                ["eventId"] = "contributable"
            },
        });
    }
}

/// <summary>Robots who are the player's friends.</summary>
static class People
{
    /// <param name="people">Names, portraits, and the presence of those who are there.</param>
    public static Robot[] Befriend(GameRig rig, params (string Name, string Portrait, string? Status)[] people)
    {
        var friends = Array.ConvertAll(people, person =>
        {
            var robot = rig.Server.NewRobot();
            rig.Server.Run(core =>
            {
                var player = core.Player(robot.Id);
                player.Name = person.Name;
                player.Data.Set(PlayerKeys.Avatar, person.Portrait);
                player.Data.Set(PlayerKeys.TableUnlockPoints, 30);
                player.Data.Set(PlayerKeys.League, person.Name.Length % 5);
            });
            if (person.Status is { } status)
                robot.Call(PresenceOps.Publish, new StatusUpdate(status));
            return robot;
        });
        foreach (var friend in friends)
            rig.Server.Befriend(rig.UserId, friend.Id);
        return friends;
    }

    public static RuzuraDeze ProfileOf(Robot robot, string name, string portrait) =>
        new() { UserId = robot.Id, Username = name, AvatarId = portrait, Grade = 2 };
}

/// <summary>The popups for those who bring their friends along.</summary>
sealed class Inviting : Leg
{
    public override RigOptions Start => new() { Player = static player => player.Data.Set("tableUnlockPoints", 30) };

    public override void Walk(Tourist you, GameRig rig)
    {
        var friends = People.Befriend(rig, ("Milo", "curls", "Ready"));
        you.Open(DuelsInfoPopupSceneController.V2SceneName).See("how-duels-work-v2").Back();
        you.Open("GalleryInviteToInstallPopup").See("what-a-friend-brings").Back();
        rig.Open("YourInvitedAcceptedPopup", new YourInviteToInstallPopupParameters([friends[0].Id]));
        you.Reach("YourInvitedAcceptedPopup").See("a-friend-has-come").Tap("collect");
    }
}
