using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Tests;

/// <summary>Runs promises as the game does: their blocks wait for the tick of each frame. Also keeps what is logged.</summary>
[Collection("process-wide settings")]
public abstract class QueuedRunnerTests : IDisposable
{
    // Loggers keep the destination of their first line, so there is one for all tests.
    static readonly Log Logged = new();

    readonly AsyncPromiseCallbackRunner runner = new();

    protected QueuedRunnerTests()
    {
        PromiseCallbackRunner.DefaultRunner = runner;
        LogManager.SetProvider(Logged);
        Logged.Lines = Seen;
    }

    /// <summary>What happened, in order.</summary>
    protected List<string> Seen { get; } = [];

    protected void Tick() => runner.Tick();

    protected void Outcome<T>(Promise<T> promise, string name) =>
        promise.Then(_ => Seen.Add($"{name} done")).Catch(error => Seen.Add($"{name} {error.Message}"));

    protected void AssertSeen(params string[] expected)
    {
        Assert.Equal(expected, Seen);
        Seen.Clear();
    }

    public void Dispose()
    {
        PromiseCallbackRunner.DefaultRunner = new SyncPromiseCallbackRunner();
        LogManager.SetProvider(null);
    }

    sealed class Log : ILoggerProvider, ILogger
    {
        public List<string> Lines { get; set; } = [];

        public ILogger GetLogger(string name) => this;
        public void LogFormat(LogType level, string format, params object?[] args) { }
        public void LogException(Exception exception) => Lines.Add($"logged {exception.Message}");
    }
}
