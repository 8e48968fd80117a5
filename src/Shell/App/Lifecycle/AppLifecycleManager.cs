/*
 * Keeps one pair of callbacks per owner and passes the engine's focus and pause messages on to it.
 * Both registering methods reach the pair through Of, which makes it on first use, so a second
 * registration for the same message replaces the first. Both messages go out through Tell.
 */
using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>Hands pauses and changes of focus on to plain objects. Both mean that the window was minimised or hidden, or is back.</summary>
public sealed class AppLifecycleManager : Component, IAppLifecycleManager
{
    sealed class Callbacks
    {
        public Action<bool>? OnApplicationFocus;
        public Action<bool>? OnApplicationPause;
    }

    readonly Dictionary<object, Callbacks> callbacks = [];

    public void OnApplicationFocus(object owner, Action<bool> callback) => Of(owner).OnApplicationFocus = callback;

    public void OnApplicationPause(object owner, Action<bool> callback) => Of(owner).OnApplicationPause = callback;

    public void Remove(object owner) => callbacks.Remove(owner);

    protected override void OnFocus(bool focused) => Tell(owner => owner.OnApplicationFocus?.Invoke(focused));

    protected override void OnPause(bool paused) => Tell(owner => owner.OnApplicationPause?.Invoke(paused));

    Callbacks Of(object owner) => callbacks.TryGetValue(owner, out var known) ? known : callbacks[owner] = new();

    void Tell(Action<Callbacks> call)
    {
        // Goes over a copy, since a callback may register or remove owners while the loop runs. An
        // owner that an earlier callback removed is skipped; a new one waits for the next message.
        foreach (var (owner, its) in callbacks.ToArray())
            if (callbacks.ContainsKey(owner))
                ExceptionHandler.Guard(() => call(its));
    }
}
