using Harbinet.Events;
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
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("race").Reach("HorseRacePanel").See("race-without-club", after: 2).Back();
        you.FindTable("MONTHLY_ZIVAZO").See("table-for-the-race", after: 2)
            .Tap("race ingredient").Reach("RaceIngredientExtractionInfoPopup").See("race-today", after: 1);
        you.Back().Reach("ChooseTableBundlePanel").Back();
        rig.Relaunch(() => rig.NewTwin().FoundClub("The Lanterns", logo: new(4, 0, 8)));
        you.Reach("HomePanel").Tap("race").Reach("RaceInfoPopup").See("race-explained", after: 1).Tap("understood").Reach("HorseRacePanel");
        you.See("race-tutorial", after: 3).Tap("ingredient").Reach("HorseRaceIngredientsPopup").See("race-menu", after: 1)
            .Tap("currency.ingredient.eggs");
        you.Reach("HorseRacePanel").See("race", after: 2).Hold("feed", 2.2).See("race-fed", after: 0.2).See("race-later", after: 5);
        you.Tap("gift-10").EmptyTheChest().See("race-gift", after: 1).Tap("Continue").Reach("HorseRacePanel").See("race-goals", after: 3);
        you.Tap("members").Reach("RaceMembersPopup").See("race-members", after: 2).Back();

        rig.Skip(TimeSpan.FromDays(7));
        rig.Relaunch();
        rig.Open("HorseRacePanel");
        you.See("race-gifts-first", after: 3).Tap("gift-25").EmptyTheChest()
            .Tap("Continue").Reach(RaceLostPopup.SceneName).See("race-tied", after: 6);
        you.Tap("continue").Reach("HorseRacePanel").See("next-race", after: 3);

        rig.OnServer(static player => player.Stock(90, "butter"));
        you.Tap("ingredient").Reach("HorseRaceIngredientsPopup").Tap("currency.ingredient.butter").Reach("HorseRacePanel").Wait(2);
        you.Tap("step-10").Hold("feed", 5).Wait(3);
        rig.Skip(TimeSpan.FromDays(7));
        rig.Relaunch(() =>
        {
            var twin = rig.NewTwin();
            foreach (var goal in (int[])[10, 25, 50, 100])
                twin.Call("XR_RedeemPersonalGoal", new { scoreThreshold = goal });
        });
        rig.Open("HorseRacePanel");
        you.See("race-won", after: 3).Tap("state").EmptyTheChest()
            .Tap("Continue").Reach(RaceLostPopup.SceneName).See("race-promoted", after: 6);
        you.Tap("continue").Reach("HorseRacePanel").See("race-in-a-higher-league", after: 3);
        you.Open("RacePersonalGoalsPopup").See("race-goals-reached").Tap("continue");
        rig.Open("HorseRaceWonPopup", new HorseRaceWonSceneContext(1, 3));
        you.See("race-star", after: 3).Wait(8);

        var hay = rig.OnServer(static player => player.Server.Feature<Server.Calendar>().At("hay"));
        rig.Skip(hay.Start > rig.Server.Now ? hay.Start.AddHours(30) - rig.Server.Now : default);
        rig.OnServer(static player =>
            player.Wallet.Grant([new RewardAmount { id = "items.horseRaceIngredient", amount = 12 }], because: "test"));
        rig.Relaunch();
        rig.Open("HorseRacePanel");
        you.Reach(RaceLostPopup.SceneName).See("race-relegated", after: 6)
            .Tap("continue").Reach("HorseRacePanel").See("race-in-the-hay", after: 4);
    }
}
