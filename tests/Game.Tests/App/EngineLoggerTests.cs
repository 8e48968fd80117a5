using Harbinet.Engine;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class EngineLoggerTests : IDisposable
{
    readonly List<LogMessage> lines = [];

    public EngineLoggerTests()
    {
        Log.Echo = false;
        Log.MessageReceived += lines.Add;
        new SceneObject("logging").AddComponent<EngineLoggerBehaviour>();
    }

    public void Dispose()
    {
        Log.MessageReceived -= lines.Add;
        LogManager.SetProvider(null);
        World.Reset();
    }

    [Theory]
    [InlineData(LogType.Fatal, LogLevel.Error)]
    [InlineData(LogType.Warning, LogLevel.Warning)]
    [InlineData(LogType.Verbose, LogLevel.Info)]
    public void NamedLoggersWriteToTheEnginesLog(LogType type, LogLevel level)
    {
        LogManager.GetLogger("Match").LogFormat(type, "{0} points {{sic}}", 162);
        LogManager.GetLogger<EngineLoggerTests>("tag").LogFormat(type, "{0} of {1}", 1);
        Assert.Equal([level, level], lines.Select(line => line.Level));
        Assert.Matches($@"^\[{type}/Match \d{{4}}-\d\d-\d\d \d\d:\d\d:\d\dZ\] 162 points {{sic}}$", lines[0].Text);
        Assert.EndsWith("] {0} of {1} (1)", lines[1].Text);
    }
}
