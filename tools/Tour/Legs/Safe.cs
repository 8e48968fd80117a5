using Harbinet.Server.Tables;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>Matches fill the safe, and it is bought.</summary>
sealed class SafeOfTheHome : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Player = static player =>
        {
            player.Wallet.Add("tokens", 86, "test");
            player.Data.Set(UnlockPoints.Key, 42);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("home-with-a-safe").Tap("safe").Reach(SafePanelControllerV2.SceneName).See("safe-empty", after: 3).Back();
        you.FindTable("ZIVAZO_3").Tap("ZIVAZO_3").Reach("ChooseMultiplierPopup").Tap("stake-High").See("match-adds-to-it", after: 2);
        rig.PlayToTheEnd();
        you.Tap(rig.Shows("lobby") ? "lobby" : "continue").Reach("ChooseTableBundlePanel")
            .Wait(4).Open("HomePanel").See("home-with-tokens-in-the-safe", after: 2);
        you.Tap("safe").Reach(SafePanelControllerV2.SceneName).See("safe", after: 3);
        you.Tap("buy").Tap("confirm").See("safe-opens", after: 2.5).See("safe-gives", after: 1.5).See("safe-bought", after: 4.5);
    }
}
