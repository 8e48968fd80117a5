using System.Collections;
using System.Diagnostics;
using System.Numerics;
using System.Text.Json.Nodes;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.MiniGames;
using Harbinet.Server.Home;
using Harbinet.Server.Tables;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using Zivazo.StoreV2;
using ZivazoV2;
using static Harbinet.Bench.WindowScript;

namespace Harbinet.Bench;

/// <summary>
/// `window [full] [lobby] [restaurant] [adventure] [games] [table]`: what waiting and celebrating cost in the real window at 1920 x 1080.
/// For each place it tells the process's share of one core, second by second from the click that leads there. The server runs in the same
/// process. `full` is the home of a player who has everything, on an evening when everything is on.
/// </summary>
[Bench("window")]
static class WindowBench
{
    const string Table = "ZIVAZO_1";
    const string LiveTable = "COINCHE_1";
    static readonly DateTime Monday = new(2027, 3, 8, 9, 0, 0, DateTimeKind.Utc);
    static readonly DateTime FullEvening = new(2027, 3, 13, 18, 30, 0, DateTimeKind.Utc);

    public static void Run(string[] args)
    {
        var isFull = args.Contains("full");
        using var rig = new GameRig(new()
        {
            Start = false,
            Coins = 50_000,
            Server = ForAVisitor,
            Now = isFull ? FullEvening : Monday,
            Player = isFull ? static player => player.Data.Set(UnlockPoints.Key, 3000) : null,
        });
        Play(_ =>
        {
            Preferences.SetString(Store.OfferTool.Display.AssetBundleSpecialOfferAuthority.LastTimeShownKey, $"{rig.Server.Now:O}");
            rig.Launch(wait: false);
        }, Visit(rig, args), hasOwnServer: true);
    }

    static void ForAVisitor(Robots.LocalServer server)
    {
        // The wheel turns on neither of the two days.
        server.Catalogue.Edit(Server.Calendar.File, static calendar => calendar["wheel"]!["lasts"] = "1w");
        server.Catalogue.Edit("tables", OneDealMatches);
    }

    static void OneDealMatches(JsonNode file)
    {
        // The bench plays them faster than a person could.
        file["botTimings"]!["botMinWaitPlay"] = 0;
        foreach (var table in file["tables"]!.AsArray().Where(static table => (string?)table!["shortCode"] is Table or LiveTable))
        {
            table!["targetScore"] = 50;
            // Nor is a video offered on the way to it.
            table["tags"] = new JsonArray("HideInterstitials", "HideBanner");
        }
    }

    static IEnumerator Visit(GameRig rig, string[] parts)
    {
        Resize(1920, 1080);
        yield return Until(() => rig.IsLoaded);
        yield return Watch("home", 12);
        if (parts.Contains("full"))
        {
            yield return Home(rig);
            yield return Watch("full home", 20);
        }

        if (parts is [] || parts.Contains("lobby"))
            yield return Lobby(rig);
        if (parts is [] || parts.Contains("restaurant"))
            yield return Restaurant(rig);
        if (parts is [] || parts.Contains("adventure"))
            yield return Adventure(rig);
        if (parts is [] || parts.Contains("games"))
            yield return Games(rig);
        if (parts is [] || parts.Contains("table"))
            yield return Matches(rig);
        // Last, as computers soon fill the table.
        yield return Choose(LiveTable, Wait(4));
        yield return Watch("waiting room", 3);
        Console.WriteLine($"at most {Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB");
    }

    static IEnumerator Lobby(GameRig rig)
    {
        yield return Tap("store_menu_button");
        yield return Watch("store", 12);
        yield return Tap("open chest");
        yield return Watch("chest", 8);
        yield return Until(() => rig.Shows("Continue"), static () => Click("Tap to continue"));
        yield return Watch("chest, all prizes", 6);
        // It may have closed by itself.
        Click("Continue");
        yield return Home(rig);

        foreach (var button in (string[])["television", "offer1", "offer2", "super-table", "profile"])
        {
            yield return Tap(button);
            yield return Watch(button, 8);
            yield return Home(rig);
        }

        foreach (var button in (string[])["profile", "emoji", "arrange", "fox_209", "use"])
        {
            yield return Wait(1);
            yield return Tap(button);
        }

        yield return Watch("placing an emoji", 6);
        yield return Home(rig);

        // The first is sold on Sundays and Mondays.
        foreach (var offer in new[] { "upsellOffer", "tableVideoOffer" }.Select(Services.Get<ISorvelPurchasing>().GetContainerCached)
            .OfType<ContainerInstance>())
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation("HomeOfferPopup", new HomeOfferSceneContext(offer, null, null));
            yield return Watch(offer.Id, 8);
            yield return Home(rig);
        }

        rig.OnServer(static player =>
        {
            var table = player.Server.Feature<TableCatalogue>().Find("SUPER_ZIVAZO_1")!;
            for (var match = 0; match < 3; match++)
                player.Server.Raise(new MatchEnded(player, table, new(), new() { result = MatchResult.Won }, []));
        });
        ServiceLocator.SuperTableDataGetter.SetDataDirty();
        yield return Tap("super-table");
        yield return Watch("super-table, a step reached", 10);
        yield return Home(rig);
        yield return Watch("home again", 12);
    }

    static IEnumerator Restaurant(GameRig rig)
    {
        foreach (var (kitchen, cooking) in ((string, double?)[])[("three cooks asleep", null), ("three cooks at work", 5)])
        {
            rig.OnServer(player =>
                player.OpenRestaurant(new() { Cooking = cooking }, new() { Cooking = cooking }, new() { Cooking = cooking }));
            ServiceLocator.FoodPalaceManager.StartLoadFoodPalace();
            yield return Wait(1);
            yield return Tap("restaurant_menu");
            // Cooks without work stand for a while before they sleep.
            yield return Watch(kitchen, 24);
            yield return Home(rig);
        }
    }

    static IEnumerator Adventure(GameRig rig)
    {
        rig.OnServer(static player => player.Data.Set("tableUnlockPoints", 30));
        yield return Wait(1);
        ServiceLocator.AdventureDataGetter.ReloadData(static () => { });
        yield return Until(static () => ServiceLocator.AdventureDataGetter.IsReady);
        ServiceLocator.NavigationSystem.EnqueueNavigation("AdventurePanel");
        yield return Wait(2);
        yield return Tap("ok");
        yield return Watch("adventure", 14);
        yield return Home(rig);
    }

    /// <summary>A spin, a drop and a scratch should cost a frame at most twice what a deal costs it.</summary>
    static IEnumerator Games(GameRig rig)
    {
        rig.OnServer(static player =>
        {
            player.Data.Set("tableUnlockPoints", 60);
            player.Data.Set(FirstSteps.Key, "[]");
            player.Wallet.Add("plinkoPlay", 3, "bench");
            player.Wallet.Add("ScratchTicketLow", 3, "bench");
        });
        ServiceLocator.PlinkoDataModel.SetTutorialDoneRpc();
        yield return Until(static () => Services.Get<ISorvelPurchasing>().GetContainerCached("luckyWheel")?.IsOnSale() == true);
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            "HomeOfferPopup", new HomeOfferSceneContext(Services.Get<ISorvelPurchasing>().GetContainerCached("luckyWheel")));
        yield return Watch("lucky wheel at rest", 6);
        yield return Tap("buy freeSpin");
        yield return Wait(1);
        yield return Measure("spin", 4);
        yield return Wait(8);
        yield return Home(rig);

        ServiceLocator.NavigationSystem.EnqueueNavigation(NewPlinkoPanelViewController.SceneName);
        yield return Watch("plinko at rest", 8);
        yield return Tap("start 3");
        yield return Measure("drop", 3);
        yield return Wait(6);
        yield return Home(rig);

        ServiceLocator.NavigationSystem.EnqueueNavigation(SwitchCanvasController.SceneName);
        yield return Watch("tickets at rest", 8);
        for (var press = 0; press < 2; press++)
        {
            yield return Tap("ticket 2");
            yield return Wait(1);
        }

        // A ticket that is out holds the player until it is scratched.
        var foil = rig.Active<ScratchExtended>().First(static surface => surface.Enabled);
        var begin = Time.RealtimeSinceStartup;
        Rub();
        PointerInput.Press();
        yield return Measure("scratch", 3, Rub);
        yield return Until(() => foil.CalculateProgress() > foil.completedThreshold, Rub);
        PointerInput.Release();
        yield return Wait(8);
        yield return Home(rig);

        // To and fro, and slowly down.
        void Rub()
        {
            var time = Time.RealtimeSinceStartup - begin;
            var (across, down) = (Math.Abs(time * 2.8 % 2 - 1), time * 0.25 % 1);
            var part = foil.RectTransform;
            var at = part.TransformPoint(
                part.Rect.Min + part.Rect.Size * (new Vector2(0.04f) + 0.92f * new Vector2((float)across, 1 - (float)down)));
            PointerInput.Move(at.X / Screen.Density, (Screen.Height - at.Y) / Screen.Density);
        }
    }

    static IEnumerator Matches(GameRig rig)
    {
        yield return DragCorner(720, 680, steps: 20);
        yield return DragCorner(1920, 1080, steps: 20);
        var person = new TablePerson(1) { LongestThought = 0.3 };
        HashSet<string> results = [];
        for (var match = 1; match <= 3 || results.Count < 2; match++)
        {
            yield return Choose(Table, match == 1 ? Watch("chooser", 10) : Wait(4));
            if (match == 1)
            {
                yield return Watch("match found", 3);
                yield return Until(static () => SceneManager.FindComponent<CardsOwner>() is { Hand.Count: > 0 });
                yield return Measure("deal", 2);
            }

            yield return Until(static () => SceneManager.FindComponent<HandView>() is { IsAsking: true }, person.Act);
            if (match == 1)
                yield return Watch("waiting for the player's card", 9);

            Time.Scale = 10;
            yield return Until(static () => SceneManager.FindComponent<CardsOwner>() is { Hand.Count: 0 }, person.Act);
            Time.Scale = 1;
            yield return Until(static () => SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true }, person.Act);
            var result = SceneManager.FindObject("cheer") is null ? "defeat" : "victory";
            yield return results.Add(result) ? Watch(result, 10) : Wait(4);
            yield return Until(() => person.PressNamed("lobby") || person.PressNamed("continue"));
            yield return Until(() => rig.Scene != MatchSceneController.SceneName);
            yield return Wait(2);
        }
    }

    static IEnumerator Choose(string table, IEnumerator meanwhile)
    {
        MatchRoad.ShowModeOf(table);
        ServiceLocator.NavigationSystem.EnqueueNavigation("ChooseTableBundlePanel", new ChooseTableSceneContext(table));
        yield return meanwhile;
        MatchRoad.PressCardOf(table);
    }

    static IEnumerator Tap(string name)
    {
        while (!Click(name))
            yield return Wait(0.3);
    }

    static IEnumerator Home(GameRig rig)
    {
        yield return Wait(1);
        while (rig.Scene != "HomePanel")
        {
            GoBack();
            yield return Wait(2);
        }
    }

    static IEnumerator Measure(string what, double seconds, Action? meanwhile = null)
    {
        var (frames, used) = (Time.FrameCount, Environment.CpuUsage.TotalTime);
        yield return Wait(seconds, meanwhile);
        frames = Time.FrameCount - frames;
        Console.WriteLine($"{what,-30} {(Environment.CpuUsage.TotalTime - used).TotalMilliseconds / frames:0.0} ms a frame, {frames / seconds:0} frames a second");
    }

    static IEnumerator Watch(string what, int seconds)
    {
        // Nothing shall be lit up by the pointer.
        PointerInput.Move(0, 0);
        var shares = "";
        for (var second = 0; second < seconds; second++)
        {
            var (start, used) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
            yield return Wait(1);
            shares += $"{100 * (Environment.CpuUsage.TotalTime - used) / Stopwatch.GetElapsedTime(start),4:0}";
        }

        Console.WriteLine($"{what,-30} {Environment.WorkingSet >> 20} MB, % of a core:{shares}");
    }
}
