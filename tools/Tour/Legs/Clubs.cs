using Harbinet.Club;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>Founds a club, runs it, and leaves it to somebody else.</summary>
sealed class Clubs : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 70);
            player.Wallet.Add("tokens", 86, "test");
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "clubs", true);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("club").Reach("ClubPanel").See("no-club-anywhere", after: 2).Tap("found a club").Reach("CreateClubPopup").See("found");
        rig.Type("club name", "Lantern Aces");
        rig.Type("club description", "We play every evening.");
        you.Tap("edit crest").Reach("CreateClubIconPopup").See("crest", after: 1)
            .Tap("any crest").See("any-crest", after: 1).Tap("save crest");
        you.Reach("CreateClubPopup").See("ready-to-found", after: 1).Tap("save club").Reach("ClubPanel").See("club-of-one", after: 3);

        var club = rig.OnServer(static player => player.Data.Text("club.id"));
        People.Befriend(rig, ("Milo", "curls", "Ready"), ("Ines", "bun", "Ready"), ("Amara", "braids", null));
        var crowd = Enumerable.Range(0, 49).Select(i => rig.Server.NewClubRobot($"Player {i}", i % 2 == 0 ? "cap" : "scarf")).ToArray();
        foreach (var robot in crowd)
            robot.JoinClub(club);
        _ = ServiceLocator.UserManager!.GetFriends(forceReload: true);
        you.Wait(1).Tap("my club").Reach("ClubInfoPopup").See("my-club", after: 2)
            .Tap("Player 1").See("member-menu", after: 1).Tap("club_info_upgrade_member_title");
        you.See("promoted", after: 2).Tap("Player 1").Tap("to_profile").Reach("OtherProfilePopup").See("a-members-profile", after: 1).Back()
            .Reach("ClubInfoPopup").Tap("share club").Reach("ShareClubPopup").See("share", after: 1)
            .Tap("share").See("shared", after: 1).Back();
        you.Reach("ClubInfoPopup").Tap("edit club").Reach("CreateClubPopup").See("edit", after: 1)
            .Tap("save club").Reach("ClubInfoPopup").Wait(2);
        FoundOtherClubs(rig);
        you.Tap("leave club").Reach("ChangeClubOwnershipPopup").See("hand-over", after: 1).Tap("choose").Reach("ClubPanel");

        you.See("clubs", after: 3);
        rig.Type("club search", "nobody at all");
        you.Tap("search clubs").See("no-such-club", after: 1).Tap("clear").Wait(1);
        rig.Type("club search", "pepper");
        you.Tap("search clubs").Wait(1).Tap("Salt and Pepper").Reach("ClubInfoPopup").See("private-club", after: 2);
        you.Tap("ask club").See("asked", after: 1).Back().Reach("ClubPanel").Back().Reach("HomePanel").See("home-without-club");
    }

    static void FoundOtherClubs(GameRig rig)
    {
        var names = new[] { "Salt and Pepper", "Les Capots", "Night Owls", "Trèfle d’or", "WWWWWWWWWWWWWWWWWWWW" };
        for (var i = 0; i < names.Length; i++)
            rig.Server.NewClubRobot($"Leader {i}", "bob")
                .FoundClub(names[i], "Slow cards, good company.", open: i > 0, logo: new ClubLogoData(i * 2, i, i * 3));
    }
}
