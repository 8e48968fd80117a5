namespace Harbinet.Server;

/// <summary>Where the server says what happened. Payloads never go here: they may hold secrets.</summary>
public sealed class ServerLog(Action<ServerLog.Level, string> write)
{
    public enum Level { Info, Notice, Warning, Error }

    public void Info(string text) => write(Level.Info, text);

    /// <summary>For the eyes of whoever runs the server: something waits for them.</summary>
    public void Notice(string text) => write(Level.Notice, text.ForTerminal());

    public void Warning(string text) => write(Level.Warning, text);

    public void Error(string text, Exception? cause = null) => write(Level.Error, cause is null ? text : $"{text}: {cause}");

    /// <summary>Runs something whose failure must not stop what comes after it.</summary>
    internal void Guard(string name, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Error($"{name} broke", error);
        }
    }
}
