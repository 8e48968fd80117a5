using System.Diagnostics;
using System.Globalization;
using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Robots;
using Harbinet.Tools;
using Harbinet.Tools.RandomPlay;

namespace Harbinet.Bench;

/// <summary>
/// Visits to a server that means harm: `stranger [first seed] [visits]`, without figures a hundred. The random player spends a minute on a
/// server whose answers and pushes are changed by chance. After that the game must start at home with nothing changed, and on the same
/// server, honest again. While it lies, a server may refuse everything, but the game goes on, has something to press, and can be closed.
/// </summary>
[Bench("stranger")]
static class StrangerBench
{
    const string Home = "home", Stranger = "cards.example:7350";

    /// <summary>Where the player spends the visit; without one it strolls.</summary>
    static readonly string?[] Corners = [null, "clubs", "fair", "friends", "table", "town"];

    static readonly TimeSpan Stay = TimeSpan.FromMinutes(1), LongestFrame = TimeSpan.FromSeconds(20);

    const long MostMemory = 2L << 30;

    static long lastFrame = Stopwatch.GetTimestamp();
    static (int Seed, Lies Lies, GameRig Rig) visit;
    static int faults;

    public static void Run(string[] args)
    {
        var figures = Array.ConvertAll(args, static word => int.Parse(word, CultureInfo.InvariantCulture));
        var (first, count) = figures is [var chosen, .. var rest] ? (chosen, rest is [var given] ? given : 1) : (1, 100);
        World.FrameEnded += static () => lastFrame = Stopwatch.GetTimestamp();
        new Thread(Watch) { IsBackground = true }.Start();
        for (var seed = first; seed < first + count; seed++)
        {
            var watch = Stopwatch.StartNew();
            using var player = new RandomPlayer(seed, Corners[seed % Corners.Length]) { StepsToPicture = 10 };
            visit = (seed, new(new(seed * 7919)), player.Rig);
            Visit(player, player.Rig, visit.Lies);
            Console.WriteLine(
                $"[{watch.Elapsed.TotalSeconds:0} s] Seed {seed}: {visit.Lies.Told.Count} changes, {Environment.WorkingSet >> 20} MB");
        }

        Console.WriteLine(faults == 0 ? "No fault." : $"{faults} faults.");
        Environment.ExitCode = faults == 0 ? 0 : 1;
    }

    static void Visit(RandomPlayer player, GameRig rig, Lies lies)
    {
        rig.Launch();
        rig.OnServer(Belongings.Endow);
        rig.Run(1);
        var (belongings, day) = (ShownBelongings.Now, rig.Server.Now.Date);
        Try("a crash", () =>
        {
            Go(Stranger);
            // Some servers lie to those alone who are in.
            if (visit.Seed / 2 % 2 == 0)
                LetIn();
            lies.Begin(rig.Line);
            player.Wander(Stay);
        });
        Try("no way out", () => Leave(rig));
        Lies.End(rig.Line);
        Arrive(Home);
        Arrive(Stranger);

        void Arrive(string server) => Try($"kept out of {server}", () =>
        {
            Go(server);
            LetIn();
            rig.Run(3, 0.1);
            foreach (var fault in rig.Differences().Concat(rig.Errors).Concat(server == Home ? Changes() : []))
                Report($"at {server}, {fault}");
        });

        void Go(string server) => rig.Relaunch(() =>
        {
            (rig.Line.Key, rig.Line.IsLocal) = (server, server == Home);
            rig.ForgetErrors();
        }, wait: false);

        // A server asks at the first start what it may do.
        void LetIn() => rig.RunUntil(() => rig.IsLoaded, within: 40, frame: 0.1, eachFrame: static () =>
            Reach.Pressables().Find(static it => it.Name is "accept" or "save").Object?.GetComponent<Button>()?.OnClick.Invoke());

        // Another day resets balances and missions. The server counts the starts, and a club answers when it likes.
        IEnumerable<string> Changes() => rig.Server.Now.Date > day ? []
            : rig.OnServer(belongings.DifferencesFrom).Where(static it => !it.StartsWith(PlayerKeys.OpenCount) && !it.StartsWith("club."));
    }

    /// <summary>There is always something to press, and the window closes, at the third time at the latest.</summary>
    static void Leave(GameRig rig)
    {
        rig.RunUntil(static () => Application.IsQuitRequested || Reach.Pressables().Count > 0, frame: 0.1);
        for (var asked = 0; asked < 3 && !Application.IsQuitRequested; asked++)
        {
            Application.AskToQuit();
            rig.Run(2, 0.1);
        }

        if (!Application.IsQuitRequested)
            Report($"the window doesn't close on {rig.Scene}");
    }

    static void Try(string otherwise, Action part)
    {
        try
        {
            part();
        }
        catch (Exception error)
        {
            Report($"{otherwise}: {error}");
        }
    }

    static void Report(string fault)
    {
        faults++;
        var path = Path.Combine(Directory.CreateTempSubdirectory("zivazo-stranger").FullName, $"{visit.Seed}.txt");
        lock (visit.Rig.Logged)
            File.WriteAllLines(path, [fault, "", .. visit.Lies.Told, "", .. visit.Rig.Logged.TakeLast(1000)]);
        Console.WriteLine(
            $"Seed {visit.Seed}: {fault.Split('\n')[0]}. Changed last: {string.Join("; ", visit.Lies.Told.TakeLast(5))}. See {path}");
    }

    /// <summary>Without what is only waiting to be collected.</summary>
    static long MemoryInUse()
    {
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        return Environment.WorkingSet;
    }

    /// <summary>A frame that never ends, or takes all memory, can be told of by another thread alone.</summary>
    static void Watch()
    {
        while (true)
        {
            Thread.Sleep(500);
            var fault = Stopwatch.GetElapsedTime(Interlocked.Read(ref lastFrame)) > LongestFrame ? "frozen"
                : Environment.WorkingSet > MostMemory && MemoryInUse() > MostMemory ? $"{Environment.WorkingSet >> 20} MB" : null;
            if (fault is null)
                continue;
            Report(fault);
            Environment.Exit(1);
        }
    }
}
