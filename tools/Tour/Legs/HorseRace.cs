using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>A club's horse is fed, passes others, and hears on Monday what that has brought.</summary>
sealed class HorseRace : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 80);
            player.Wallet.Add("tokens", 86, "test");
            player.Stock(40, "eggs", "butter", "tomato");
            player.Stock(3, "cheese");
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "horseRace", true);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Open("HorseRacePanel").See("race-without-club", after: 2).Back();
        rig.Relaunch(() => rig.NewTwin().FoundClub("The Lanterns", logo: new(4, 0, 8)));
        rig.Open("HorseRacePanel");
        you.Reach("RaceInfoPopup").See("race-explained", after: 1).Tap("understood").Reach("HorseRacePanel");
        you.See("race-tutorial", after: 3).Tap("ingredient").Reach("HorseRaceIngredientsPopup").See("race-menu", after: 1).Tap("currency.ingredient.eggs");
        you.Reach("HorseRacePanel").See("race", after: 2).Hold("feed", 2.2).See("race-fed", after: 0.2).See("race-later", after: 5);
        you.Tap("gift-10").EmptyTheChest().See("race-gift", after: 1).Tap("Continue").Reach("HorseRacePanel").See("race-goals", after: 3);

        rig.Skip(TimeSpan.FromDays(7));
        rig.Relaunch();
        rig.Open("HorseRacePanel");
        you.See("race-gifts-first", after: 3);
    }
}
