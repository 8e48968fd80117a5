using Harbinet.Robots;
using Harbinet.Server.Tables;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>An evening on which everything is on at once, for a player who has everything: the home, and what a won match brings.</summary>
sealed class FullHouse : Leg
{
    // A Saturday of fever, fire and war, in the happy hour.
    static readonly DateTime Evening = new(2027, 3, 13, 18, 30, 0, DateTimeKind.Utc),
        BeforeTheWar = new(2027, 3, 10, 23, 30, 0, DateTimeKind.Utc);

    const int OneWinToTheNextTable = 347;

    public override RigOptions Start => new()
    {
        Coins = 1_234_500,
        Now = BeforeTheWar,
        Player = static player =>
        {
            player.Data.Set(UnlockPoints.Key, OneWinToTheNextTable);
            player.Wallet.Add("tokens", 8600, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var ines = rig.Server.NewClubRobot("Ines", "bun");
        ServiceLocator.ClubManager.CreateJoinRequest(
            ines.FoundClub("Lantern Aces").id, static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true));
        you.Wait(2);
        rig.Relaunch(() => rig.Server.Advance(Evening - rig.Server.Now));
        you.Wait(4);
        while (rig.Scene != "HomePanel")
            you.Back().Wait(2);
        you.See("home", after: 3).Tap("play").Reach("ChooseTableBundlePanel").See("chooser");
        you.FindTable("ZIVAZO_6").Tap("ZIVAZO_6").Reach("ChooseMultiplierPopup").See("stakes").Tap("stake-Low");
        // Only a victory fills every bar.
        rig.WaitForCards();
        MatchRoad.LeadBy(700);
        rig.PlayToTheEnd();
        you.See("result", after: 6);
        if (rig.Shows("continue"))
            you.Tap("continue").See("result-2", after: 5);
    }
}
