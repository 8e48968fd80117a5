namespace Harbinet.Foundation;

/// <summary>
/// Raising an event that may have no subscribers. What a subscriber throws reaches the caller.
/// </summary>
public static class EventExtension
{
    public static void SafeInvoke(this EventHandler? handlers, object? sender) =>
        handlers?.Invoke(sender, EventArgs.Empty);

    public static void SafeInvoke<TEventArgs>(this EventHandler<TEventArgs>? handlers, object? sender, TEventArgs data) =>
        handlers?.Invoke(sender, data);
}
