namespace Harbinet.Multiplayer.Transport;

/// <summary>Raises an event, and says so in the log when nobody hears it: a lost match message is hard to find otherwise.</summary>
public static class EventExtensions
{
    public static void InvokeNotifyIfLost(this Action? listeners, string? tag = null)
    {
        if (listeners is null)
            Lost(tag, "");
        listeners?.Invoke();
    }

    public static void InvokeNotifyIfLost<T>(this Action<T>? listeners, T arg, string? tag = null)
    {
        if (listeners is null)
            Lost(tag, $" Arg: {arg}");
        listeners?.Invoke(arg);
    }

    public static void InvokeNotifyIfLost<T1, T2>(this Action<T1, T2>? listeners, T1 arg1, T2 arg2, string? tag = null)
    {
        if (listeners is null)
            Lost(tag, $" Arg1: {arg1}, arg2: {arg2}");
        listeners?.Invoke(arg1, arg2);
    }

    public static void InvokeNotifyIfLost<T>(this EventHandler<T>? listeners, object sender, T arg, string? tag = null)
    {
        if (listeners is null)
            Lost(tag, $" Sender: {sender}, arg: {arg}");
        listeners?.Invoke(sender, arg);
    }

    public static void InvokeNotifyIfLost(this EventHandler? listeners, object sender, EventArgs arg, string? tag = null)
    {
        if (listeners is null)
            Lost(tag, $" Sender: {sender}, arg: {arg}");
        listeners?.Invoke(sender, arg);
    }

    static void Lost(string? tag, string what) =>
        Log.Warning($"{(tag is null ? "" : $"[{tag}]: ")}Event fired without any listeners.{what}");
}
