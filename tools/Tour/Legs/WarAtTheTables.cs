using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>
/// Where the club war shows outside its own screens: among the events, on the tables, with the chooser's fox, and in a ranking.
/// </summary>
sealed class WarAtTheTables : Leg
{
    static readonly DateTime Thursday = new(2027, 3, 25, 0, 0, 0, DateTimeKind.Utc);

    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Now = Thursday.AddMinutes(-30),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 140);
            player.Wallet.Add("tokens", 86, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var ines = rig.Server.NewClubRobot("Ines", "bun");
        ServiceLocator.ClubManager.CreateJoinRequest(
            ines.FoundClub("Lantern Aces").id, static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true));
        you.Wait(2);
        you.Tap("events").Reach("EventsPanel").See("announced", after: 2)
            .Tap("event-ClubWar").See("not-yet", after: 1).Back().Reach("HomePanel");
        rig.Skip(TimeSpan.FromHours(2));
        you.Wait(3).See("home", after: 3).Tap("play").Spot("ZIVAZO_3").See("fox", after: 3.5).FindTable("ZIVAZO_3").See("table", after: 1);
        you.Tap("reward-ClubWar").Reach("ClubWarInfoSwordsPopup").See("swords").Back();
    }
}
