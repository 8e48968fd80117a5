using Harbinet.Foundation;

namespace Harbinet.Tests;

[Collection("process-wide settings")]
public sealed class LoggingTests : IDisposable
{
    public void Dispose() => LogManager.SetProvider(null);

    [Fact]
    public void LoggerTakenBeforeTheProviderWritesThroughIt()
    {
        var early = LogManager.GetLogger<LoggingTests>();
        var used = LogManager.GetLogger("used");
        used.Info("lost");

        var sink = new Sink();
        LogManager.SetProvider(sink);
        early.Info("{0} of {1}", 1, 2);
        early.Warning("a {brace} and {0}");
        used.Info("still silent");

        Assert.Equal(["LoggingTests/ Info 1 of 2", "LoggingTests/ Warning a {brace} and {0}"], sink.Lines);
    }

    [Fact]
    public void LoggingNeverDisturbsTheCaller()
    {
        var sink = new Sink();
        LogManager.SetProvider(sink);
        var logger = LogManager.GetLogger("x");

        logger.Error("{0} {1}", "one argument only");
        logger.Error("{0}", new LazyPrint(() => throw new InvalidOperationException("no text")));
        logger.Error("{0}", new LazyPrint(() => null, "nothing"));

        Assert.Equal(2, sink.Lines.Count);
        Assert.Contains("no text", sink.Lines[0]);
        Assert.Equal("x Error nothing", sink.Lines[1]);
    }

    sealed class Sink : ILoggerProvider
    {
        public List<string> Lines { get; } = [];
        public ILogger GetLogger(string name) => new Logger(name, Lines);

        sealed class Logger(string name, List<string> lines) : ILogger
        {
            public void LogFormat(LogType level, string format, params object?[] args) =>
                lines.Add($"{name} {level} {string.Format(format, args)}");

            public void LogException(Exception exception) => lines.Add($"{name} {exception.Message}");
        }
    }
}
