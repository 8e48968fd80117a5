using Harbinet.Engine;

namespace Harbinet.Tests;

/// <summary>Collects the errors that go to the log while it lives.</summary>
sealed class LoggedErrors : IDisposable
{
    public LoggedErrors() => Log.MessageReceived += Take;

    public List<string> Texts { get; } = [];

    public void Dispose() => Log.MessageReceived -= Take;

    void Take(LogMessage message)
    {
        if (message.Level is LogLevel.Error or LogLevel.Exception)
            Texts.Add(message.Text);
    }
}
