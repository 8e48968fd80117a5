using com.Harbinet.Layout;
using Harbinet.FoundationEngine;
using Harbinet.FTUE;
using Harbinet.NewHome;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Home;
using Harbinet.Server.Store;
using Harbinet.Tools;

namespace Harbinet.Tests.Home;

static class HomeRig
{
    public const string Hub = "HomePanel";
    public const string Chooser = "ChooseTableBundlePanel";

    /// <summary>At the top of every screen.</summary>
    public static string CoinCounter => UserInfoBarComponent.Instance!.CoinsCurrencyPanel.value.Text;

    public static long ServerCoins(this GameRig rig) => rig.OnServer(player => player.Wallet.Balance("coins"));

    public static void AssertCounterShowsTheServersCoins(this GameRig rig) =>
        Assert.Equal(CoreEngineFormatter.FormatNumber(rig.ServerCoins()), CoinCounter);

    public static void OpenTheChest(this GameRig rig)
    {
        rig.WaitFor("ChestV3Panel");
        rig.RunUntil(() => rig.Shows("Continue"), eachFrame: () => rig.Click("Tap to continue"));
        rig.Tap("Continue");
    }

    /// <summary>The short code of the card that has come to rest in the chooser's middle.</summary>
    public static string Centred(this GameRig rig)
    {
        rig.WaitFor(Chooser);
        rig.Run(1);
        return SceneManager.ActiveScene.FindComponent<SnappedScroll>()!.LastCenteredObject!.Name;
    }

    public static void OpenTableChests(Caller player, int upTo)
    {
        for (var table = 1; table <= upTo; table++)
            player.Record<PurchaseCounts>().counts[$"tableChest{table}"] = new(1, null, null);
    }

    /// <summary>The player's first steps, of which so many are done.</summary>
    public static void SetFirstSteps(Caller player, int done, params string[] ids) =>
        player.Data.Set(FirstSteps.Key, ids.Select((id, i) => new FTUEProgression
        {
            id = id, target = 1, completed = i < done, type = id switch { "PlayMatch" => "match", "FinalPrize" => "consume", _ => "view" },
        }).ToArray());

    /// <summary>No other event opens, so that a test knows what to expect of the tile.</summary>
    public static void KeepOnlyTheAdventure(LocalServer server) => server.Catalogue.Edit(Calendar.File, static calendar =>
    {
        foreach (var (name, entry) in calendar.AsObject())
            if (name != "adventure" && (entry!["switch"] ?? entry["opensAt"]) is not null)
                entry["opensAt"] = 1_000_000;
    });
}
