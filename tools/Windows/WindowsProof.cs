using System.Collections.Concurrent;
using System.Diagnostics;
using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Tools;

/// <summary>
/// Real windows play one live match to its end. The server is killed in the middle of a trick of the second deal, and a
/// window in the third. All must see the same cards, names and scores, and pay and be paid once.
/// </summary>
class WindowsProof : IDisposable
{
    /// <summary>Instead of a table: two friends play a duel.</summary>
    public const string Duel = "duel";

    const int Width = 400, Height = 700, TitleBar = 24;
    const long Purse = 50_000;

    readonly string table;
    readonly string? pictures;
    readonly string home = Directory.CreateTempSubdirectory("zivazo-windows-").FullName;
    protected readonly ServerProcess server = new() { Program = "zivazo-windows" };
    readonly BlockingCollection<(int Window, string Line)> lines = [];
    protected readonly List<(int Window, string Word, string Text)> heard = [];
    protected readonly Process?[] windows;
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly Process display;
    readonly string displayName;

    /// <summary>Games log errors while nothing works, as they should.</summary>
    protected bool ForgivesErrors { get; set; }

    protected WindowsProof(int count, string table, string? pictures)
    {
        (windows, this.table, this.pictures) = (new Process[count], table, pictures);
        // All windows close at times, and a display that begins anew after that may leave the next one waiting for ever.
        // Without room for a title bar, each window would be put in the middle, onto the others.
        string[] options = ["-displayfd", "1", "-screen", "0", $"{count * Width}x{Height + TitleBar}x24", "-nolisten", "tcp", "-noreset"];
        display = Process.Start(new ProcessStartInfo("Xvfb", options) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        display.BeginErrorReadLine();
        displayName = ":" + display.StandardOutput.ReadLine();
    }

    /// <summary>Every account is one that may sit at any table.</summary>
    public static Feature Newcomers() =>
        new RiggedPlayer(new() { Coins = Purse, Player = Equip })
        {
            IsGameStarting = static () => true,
        };

    static void Equip(Caller player)
    {
        player.Data.Set("tableUnlockPoints", 1000);
        player.Wallet.Add("tokens", 20, because: "proof");
        player.Wallet.Add("currency.ingredient.cheese", 5, because: "proof");
        Belongings.Endow(player);
    }

    /// <param name="isBrief">Both kills come in the first deal, and the match isn't played to its end.</param>
    public static int Run(int windows, string table, string? pictures, bool isBrief = false)
    {
        using var proof = new WindowsProof(windows, table, pictures);
        try
        {
            var isShort = isBrief || table == Duel;
            proof.PlayThroughKills(serverIn: isShort ? 1 : 2, windowIn: isShort ? 1 : 3);
            if (!isBrief)
                proof.PlayToTheEnd();
            proof.CompareSights();
            if (!isBrief)
                proof.CompareBooks();
            return 0;
        }
        catch (InvalidOperationException failure)
        {
            proof.Say($"FAILED: {failure.Message}", "failed");
            return 1;
        }
    }

    public void Dispose()
    {
        foreach (var process in windows.Append(display).OfType<Process>())
            Kill(process);
        var serverLog = Path.Combine(server.Folder, "log.txt");
        if (pictures is not null && File.Exists(serverLog))
            File.Copy(serverLog, Path.Combine(pictures, "server-log.txt"), overwrite: true);
        server.Dispose();
        if (pictures is not null)
            foreach (var log in Directory.EnumerateFiles(home, "log*.txt", SearchOption.AllDirectories))
                File.Copy(log, Path.Combine(pictures, $"{Directory.GetParent(log)!.Name}-{Path.GetFileName(log)}"), overwrite: true);
        Directory.Delete(home, recursive: true);
    }

    protected static void Kill(Process process)
    {
        process.Kill();
        process.WaitForExit();
    }

    protected static void Expect(bool holds, string what)
    {
        if (!holds)
            throw new InvalidOperationException(what);
    }

    void PlayThroughKills(int serverIn, int windowIn)
    {
        server.Start();
        for (var i = 0; i < windows.Length; i++)
            Open(i);
        WaitFor("ready", windows.Length);
        for (var i = 0; i < windows.Length; i++)
            windows[i]!.StandardInput.WriteLine(table == Duel ? $"{(i == 0 ? "invite" : "accept")} {IdOf(1 - i)}" : "sit down");
        WaitFor("names", windows.Length);

        WaitForTrick(serverIn);
        Say("The server is killed.", "before-kill");
        server.Kill();
        Thread.Sleep(TimeSpan.FromSeconds(2));
        Say("It is started again.", "no-server");
        server.Start();

        var turnsBefore = Texts("turn").Count();
        WaitFor("turn", turnsBefore + windows.Length + 1);
        WaitForTrick(windowIn);
        Say("The first window is killed, and started again.", "server-back");
        Kill(windows[0]!);
        Open(0);
        WaitFor("ready", windows.Length + 1);
        Thread.Sleep(TimeSpan.FromSeconds(2));
        Say("It takes the offer.", "offer");
        windows[0]!.StandardInput.WriteLine("rejoin");
        WaitFor("names", windows.Length + 1);
        var before = heard.Count;
        WaitUntil("the first window to be asked for a card", () => heard.Skip(before).Any(line => line is (0, "hand", _)));
        Say("It plays on with the right hand.", "rejoined");
    }

    void PlayToTheEnd()
    {
        WaitFor("coins", windows.Length, TimeSpan.FromMinutes(20));
        Say("The match is over.", "end");
    }

    void CompareSights()
    {
        foreach (var word in (string[])["names", "scores"])
            Expect(Texts(word).Distinct().Count() <= 1, $"The {word} differ:\n{string.Join('\n', Texts(word))}");
        var turns = Texts("turn").GroupBy(text => text.Split(' ')[0]).ToList();
        Expect(turns.TrueForAll(turn => turn.Distinct().Count() == 1), "The cards differ.");
        Say($"{windows.Length} windows saw the same names ({Texts("names").First()}), cards in {turns.Count} turns, and scores.");
    }

    void CompareBooks()
    {
        server.Kill();
        using var database = DatabaseFile.Open(server.DatabasePath);
        var winners = 0;
        foreach (var (window, _, userId) in heard.Where(line => line.Word == "ready").Distinct())
        {
            var changes = database.Query<long>(
                $"select change from ledger where account = {userId} and currency = 'coins' and reason like 'match:%.live'");
            var shown = long.Parse(heard.Single(line => line.Window == window && line.Word == "coins").Text);
            Expect(changes is [< 0] or [< 0, > 0] && shown == Purse + changes.Sum(),
                $"Window {window} shows {shown} coins after {string.Join(", ", changes)}.");
            Say($"Window {window}: {string.Join(", ", changes)}.");
            winners += changes.Count(static change => change > 0);
        }

        Expect(windows.Length < 4 || winners >= 2, $"{winners} of four were paid.");
        Say($"Each was charged once at most, and {winners} were paid once.");
    }

    protected void Open(int window)
    {
        var profile = $"window{window}";
        Preferences.Open(Directory.CreateDirectory(Path.Combine(home, "Zivazo", profile)).FullName);
        foreach (var (key, value) in new[] { ("Width", Width), ("Height", Height), ("X", window * Width), ("Y", TitleBar) })
            Preferences.SetInt($"Window.{key}", value);
        Preferences.Save();
        Preferences.UseMemory();

        string[] arguments = [typeof(WindowsProof).Assembly.Location, "window", table, "--profile", profile, "--server", server.Address];
        var start =
            new ProcessStartInfo("dotnet", arguments)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true
            };
        (start.Environment["HOME"], start.Environment["XDG_DATA_HOME"], start.Environment["DISPLAY"]) = (home, home, displayName);
        start.Environment.Remove("WAYLAND_DISPLAY");
        var process = windows[window] = Process.Start(start)!;
        process.OutputDataReceived += (_, said) => lines.Add((window, said.Data ?? ""));
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    protected string IdOf(int window) => heard.FindLast(line => line.Word == "ready" && line.Window == window).Text;

    /// <summary>One file that stands for an account on the server, taken to another profile.</summary>
    protected void CopyProfile(int from, int to, string file)
    {
        string FolderOf(int window) => Path.Combine(home, "Zivazo", $"window{window}");
        foreach (var known in Directory.EnumerateFiles(FolderOf(from), file, SearchOption.AllDirectories))
        {
            var copy = Path.Combine(FolderOf(to), Path.GetRelativePath(FolderOf(from), known));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(known, copy, overwrite: true);
        }
    }

    IEnumerable<string> Texts(string word) => heard.Where(line => line.Word == word).Select(line => line.Text);

    protected void WaitFor(string word, int times, TimeSpan? within = null) =>
        WaitUntil($"\"{word}\" {times} times", () => Texts(word).Count() >= times, within);

    /// <summary>Until some cards of an early trick lie on the table.</summary>
    void WaitForTrick(int deal) => WaitUntil(
        $"a trick of deal {deal}",
        () => Texts("turn").LastOrDefault()?.Split(' ') is [_, var played, var cards, _]
            && int.Parse(played) >= deal && int.Parse(cards) is < 28 and var left && left % 4 != 0);

    protected void WaitUntil(string what, Func<bool> done, TimeSpan? within = null)
    {
        for (var end = watch.Elapsed + (within ?? TimeSpan.FromMinutes(5)); !done();)
        {
            Expect(watch.Elapsed < end && Array.TrueForAll(windows, window => window is not { HasExited: true }),
                $"Waited in vain for {what}.");
            if (!lines.TryTake(out var said, 200) || said.Line.Split(' ', 2) is not [var word, var text])
                continue;
            Expect(word != "error" || ForgivesErrors, $"Window {said.Window}: {text}");
            heard.Add((said.Window, word, text));
        }
    }

    protected void Say(string text, string? picture = null)
    {
        Console.WriteLine($"{watch.Elapsed:mm\\:ss} {text}");
        if (pictures is not null && picture is not null)
            Process.Start("import", ["-display", displayName, "-window", "root", Path.Combine(pictures, picture + ".png")]).WaitForExit();
    }
}
