using System.Diagnostics;
using System.Numerics;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.MiniGames;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>How somebody in front of a window gets a scratch ticket, and what becomes of it.</summary>
static class TicketPlayer
{
    const float Slow = 1.5f, Fast = 8;

    /// <summary>The server wouldn't believe a match that is over sooner.</summary>
    static readonly TimeSpan SlowAtFirst = TimeSpan.FromSeconds(25);

    /// <summary>What is held, and the bars of a match's result.</summary>
    public static string Sight
    {
        get
        {
            var bars = SceneManager.FindObject("progress-bars")?.GetComponentsInChildren<TextLabel>()
                .Select(static label => label.Text) ?? [];
            return $"coins={ServiceLocator.RuzuraDeze!.Coins} tickets={ScratchTicketHelper.Instance.GetOwnedVG()} "
                + $"pieces={Balances.Of(Consts.CurrencyPartialScratchTicketLow)} result={string.Join('|', bars)} "
                + $"panel={SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true }} late={IsLate}";
        }
    }

    /// <summary>The result says that the server hasn't taken it yet.</summary>
    static bool IsLate => SceneManager.FindObject("subtitle")?.GetComponent<TextLabel>()?.Text is { } text
        && (text == "match_prize_late".GetLocalization() || text == "match_result_late".GetLocalization());

    /// <summary>Until the result's bars have filled.</summary>
    public static async Task PlayMatch(string table)
    {
        MatchRoad.ShowModeOf(table);
        ServiceLocator.NavigationSystem.EnqueueNavigation("ChooseTablePanel", new ChooseTableSceneContext(table));
        await Frames.RealDelay(2);
        // Now and then a video would double the prize.
        if (SceneManager.ActiveScene.Name == DoublePrizeSceneController.SceneName)
        {
            SceneManager.FindComponent<DoublePrizeSceneController>()!.Close();
            await Frames.RealDelay(1);
        }

        MatchRoad.PressCardOf(table);
        await PlayOn();
    }

    /// <summary>From wherever the table is to the result.</summary>
    public static async Task PlayOn()
    {
        var person = new TablePerson(Environment.ProcessId) { LongestThought = 0.3 };
        await Frames.Until(static () => SceneManager.FindComponent<CardsOwner>() is { Hand.Count: > 0 });
        var watch = Stopwatch.StartNew();
        await Frames.Until(() =>
        {
            Time.Scale = watch.Elapsed < SlowAtFirst ? Slow : Fast;
            person.Act();
            return SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true };
        });
        Time.Scale = 1;
        await Frames.RealDelay(8);
    }

    /// <summary>By whatever way the result offers.</summary>
    public static async Task Leave()
    {
        var person = new TablePerson(0);
        while (SceneManager.ActiveScene.Name == MatchSceneController.SceneName)
        {
            if (!person.PressNamed("lobby"))
                person.PressNamed("continue");
            await Frames.RealDelay(1);
        }
    }

    /// <summary>Scratches the ticket in the middle, with the pointer.</summary>
    public static async Task Scratch()
    {
        var ticket = SceneManager.FindObject("ticket 2")!;
        for (var press = 0; press < 2; press++)
        {
            await Move(ticket.RectTransform!, new Vector2(0.5f));
            PointerInput.Press();
            PointerInput.Release();
            await Frames.RealDelay(1);
        }

        var foil = ticket.GetComponentInChildren<ScratchExtended>()!;
        await Move(foil.RectTransform, new Vector2(0.05f, 0.95f));
        PointerInput.Press();
        for (var stroke = 1; foil.CalculateProgress() < foil.completedThreshold; stroke++)
            for (var step = 0; step <= 10; step++)
                await Move(foil.RectTransform,
                    new Vector2(stroke % 2 == 0 ? 0.95f - step * 0.09f : 0.05f + step * 0.09f, 0.95f - stroke % 12 * 0.08f));
        PointerInput.Release();
        await Frames.RealDelay(2);
    }

    static Task Move(RectTransform part, Vector2 share)
    {
        var at = part.TransformPoint(part.Rect.Min + part.Rect.Size * share);
        PointerInput.Move(at.X / Screen.Density, (Screen.Height - at.Y) / Screen.Density);
        return Frames.RealDelay(0.02f);
    }
}
