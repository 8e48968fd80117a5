using System.Diagnostics;
using Harbinet.Server;
using Zivazo;

namespace Harbinet.Tools;

/// <summary>
/// What the coupon factory and the monthly pass pay, with a kill in each call: of Ann's game, or of the server that Ben's game waits for.
/// Either way it happens once, and the game shows it.
/// </summary>
sealed class PayoutsProof(string? pictures) : PeopleProof(pictures)
{
    /// <summary>The factory is open, and most steps of the pass are locked; the factory has closed; another month has begun.</summary>
    static readonly DateTime Begin = new(2026, 12, 2, 10, 0, 0), FactoryOver = new(2026, 12, 5, 10, 0, 0),
        MonthOver = new(2027, 1, 3, 10, 0, 0);

    static readonly string[] Items = ["paper", "ink", "glue", "stamp"];

    protected override void Play()
    {
        TurnClock(Begin);
        Arrive();
        foreach (var window in (int[])[Ann, Ben])
        {
            Tell(window, "take currency.passPoints=300");
            foreach (var item in Items)
                Tell(window, $"take items.couponFactory.{item}=3");
            Tell(window, "call MonthlyPass_SetTutorialDone");
            Reopen(window);
            TakeLesson(window);
            StartPress(window);
            OpenLock(window);
        }

        GoOn(FactoryOver);
        foreach (var window in (int[])[Ann, Ben])
            CollectLeftovers(window);
        GoOn(MonthOver);
        foreach (var window in (int[])[Ann, Ben])
            CollectMonth(window);
        CompareBooks();
    }

    void TakeLesson(int window)
    {
        OpenFactory(window, CouponsFactoryTutorialSceneController.SceneName);
        Thread.Sleep(TimeSpan.FromSeconds(4));
        Tell(window, "press continue");
        Thread.Sleep(TimeSpan.FromSeconds(4));
        Tell(window, "press press-Small");
        Thread.Sleep(TimeSpan.FromSeconds(14));
        Cut(window, "press press-Small");
        Tell(window, "home", "coupons=6");
        Say($"{NameOf(window)} has the lesson's coupon.", $"lesson-{window}");
    }

    void StartPress(int window)
    {
        OpenFactory(window, BastilleEventPanelController.SceneName);
        Cut(window, "press press-Small");
        Tell(window, "look", "items=8 presses=Running,Waiting,Waiting");
        OpenFactory(window, BastilleEventPanelController.SceneName);
        Say($"{NameOf(window)}'s press is at work.", $"press-{window}");
    }

    /// <summary>The kill comes between the video's end and what it pays for. Whoever comes back needn't watch another.</summary>
    void OpenLock(int window)
    {
        Tell(window, "home", "locked=21");
        Tell(window, "press monthly-pass", MonthlyPassSceneController.SceneName);
        Tell(window, "press unblock");
        using (var database = DatabaseFile.Open(server.DatabasePath))
            while (database.First<long>($"select count(*) from records where kind = 'VideoCredits' and json_extract(json, '$.validUntil.MPunlockreward') is not null") == 0)
                Thread.Sleep(1);
        Cut(window, "look");
        Say($"{NameOf(window)} has watched a video.", $"video-{window}");
        Tell(window, "home");
        Tell(window, "press monthly-pass", MonthlyPassSceneController.SceneName);
        if (heard.FindLast(line => line.Window == window && line.Word == "sees").Text.Contains("locked=21"))
            Tell(window, "press unblock");

        Tell(window, "look", "locked=20", within: TimeSpan.FromSeconds(8));
        Say($"{NameOf(window)}'s pass is a step further.", $"lock-{window}");
    }

    void CollectLeftovers(int window)
    {
        Tell(window, $"meet {BastilleEventConcludedSceneController.SceneName}", BastilleEventConcludedSceneController.SceneName);
        Say($"{NameOf(window)} has some items left.", $"leftovers-{window}");
        Cut(window, "press collect");
        Tell(window, "home", "items=0");
        Say($"{NameOf(window)} has coins for them.", $"coins-{window}");
    }

    void CollectMonth(int window)
    {
        Tell(window, "home", "HomePanel");
        Tell(window, "press monthly-pass", MonthlyPassFinalRedeemSceneController.SceneName);
        Say($"{NameOf(window)} has chests of the old month.", $"month-{window}");
        Cut(window, "press collect-all");
        // The new month's first chest.
        Tell(window, "look", "chests=1");
        Thread.Sleep(TimeSpan.FromSeconds(5));
        Say($"{NameOf(window)} has emptied them.", $"chests-{window}");
    }

    void OpenFactory(int window, string scene)
    {
        Tell(window, "home", "HomePanel");
        Tell(window, "press events", "EventsPanel");
        Tell(window, "press event-CouponFactory", scene);
    }

    /// <summary>The server holds its breath, so that the call is on its way when the kill comes.</summary>
    void Cut(int window, string order)
    {
        Signal("STOP");
        windows[window]!.StandardInput.WriteLine(order);
        Thread.Sleep(TimeSpan.FromSeconds(1));
        if (window == Ann)
        {
            CutOff(Ann);
            Signal("CONT");
            Thread.Sleep(TimeSpan.FromSeconds(1));
            Reopen(Ann);
        }
        else
        {
            server.Kill();
            Thread.Sleep(TimeSpan.FromSeconds(1));
            server.Start();
        }

        void Signal(string name) => Process.Start("sh", ["-c", $"kill -{name} {server.Process!.Id}"]).WaitForExit();
    }

    void Reopen(int window)
    {
        if (windows[window] is not null)
            CutOff(window);
        var before = heard.Count(static line => line.Word == "ready");
        Open(window);
        WaitFor("ready", before + 1);
    }

    void GoOn(DateTime date)
    {
        CutOff(Ann);
        CutOff(Ben);
        server.Kill();
        TurnClock(date);
        server.Start();
        Reopen(Ann);
        Reopen(Ben);
    }

    /// <summary>Turns the server's clock, by which the games set theirs.</summary>
    static void TurnClock(DateTime date)
    {
        Environment.SetEnvironmentVariable("LD_PRELOAD", "/usr/$LIB/faketime/libfaketimeMT.so.1");
        Environment.SetEnvironmentVariable("FAKETIME_FORCE_MONOTONIC_FIX", "0");
        Environment.SetEnvironmentVariable("FAKETIME", FormattableString.Invariant($"{(date - DateTime.UtcNow).TotalSeconds:+0;-0}"));
    }

    static string NameOf(int window) => window == Ann ? "Ann" : "Ben";

    void CompareBooks()
    {
        server.Kill();
        using var database = DatabaseFile.Open(server.DatabasePath);
        var twice = database.Query<string>(
            $"""
            select account || ' ' || reason || ' ' || currency from ledger where reason like 'monthlyPass:%' or reason like 'factory%'
            group by account, reason, currency having count(*) > 1
            """);
        Expect(twice is [], $"Paid twice: {string.Join(", ", twice)}");
        foreach (var line in database.Query<string>(
            $"""
            select reason || ' ' || currency || ' ' || group_concat(change) from ledger
            where reason like 'monthlyPass:%' or reason like 'factory%' group by reason, currency order by min(line)
            """))
            Say(line);
    }
}
