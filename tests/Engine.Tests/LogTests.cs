using System.Text;

namespace Harbinet.Tests;

public sealed class LogTests : IDisposable
{
    readonly TextWriter former = Console.Error;

    public void Dispose()
    {
        Log.Echo = false;
        Console.SetError(former);
    }

    [Fact]
    public void ATerminalThatStandsStillStopsNobodyAndGathersNoEndlessPile()
    {
        using var terminal = new StandingTerminal();
        Console.SetError(terminal);
        Log.Echo = true;
        for (var i = 0; i < 2000; i++)
            Log.Warning($"{i}");
        terminal.GoesOn.Set();
        SpinWait.SpinUntil(() => terminal.Lines.Count >= 500, TimeSpan.FromSeconds(10));
        Assert.Equal(Enumerable.Range(0, 500).Select(i => $"{i}"), terminal.Lines.Take(500));
        Assert.InRange(terminal.Lines.Count, 500, 501);
    }

    [Fact]
    public void ATerminalGetsNothingThatItWouldObey()
    {
        const string shown = "Said ]52;c;ZXZpbA==2J by a server\n\tat home";
        using var terminal = new StandingTerminal();
        terminal.GoesOn.Set();
        Console.SetError(terminal);
        Log.Echo = true;
        Log.Warning("Said \e]52;c;ZXZpbA==\a\u009b2J by a server\n\tat home");
        SpinWait.SpinUntil(() => terminal.Lines.Contains(shown), TimeSpan.FromSeconds(10));
        Assert.Contains(shown, terminal.Lines);
    }

    [Fact]
    public void AnEndlessLogKeepsItsLastPart()
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-log-");
        Log.KeepIn(Path.Combine(folder.FullName, "log.txt"));
        for (var i = 0; i < 400; i++)
            Log.Info(new string('x', 1 << 20));
        Assert.Equal([32, 6], folder.GetFiles().OrderBy(static file => file.Name).Select(static file => file.Length >> 20));
        folder.Delete(recursive: true);
    }

    sealed class StandingTerminal : TextWriter
    {
        public ManualResetEventSlim GoesOn { get; } = new();

        public System.Collections.Concurrent.ConcurrentQueue<string> Lines { get; } = [];

        public override Encoding Encoding => Encoding.UTF8;

        public override void WriteLine(string? value)
        {
            GoesOn.Wait();
            Lines.Enqueue(value!);
        }
    }
}
