namespace Harbinet.App;

/// <summary>Brings actions from any thread to the main one. Those that still wait when the game restarts are dropped.</summary>
public sealed class Dispatcher : Component
{
    readonly Lock gate = new();
    volatile bool _queued;
    List<Action> _backlog = [];
    List<Action> _actions = [];

    public void RunOnMainThread(Action action)
    {
        lock (gate)
        {
            _backlog.Add(action);
            _queued = true;
        }
    }

    protected override void OnUpdate()
    {
        if (!_queued)
            return;
        lock (gate)
        {
            (_backlog, _actions) = (_actions, _backlog);
            _queued = false;
        }

        foreach (var action in _actions)
            ExceptionHandler.Guard(action);
        _actions.Clear();
    }
}

/// <summary>The way to the main thread for code that doesn't know whether the game has started.</summary>
public static class Threader
{
    public static void RunOnUIThread(Action action) => MainThread.Post(() => ExceptionHandler.Guard(action));

    /// <summary>An action for any thread that has the function run on the main one.</summary>
    public static Action Threaderize(Action function) => () => RunOnUIThread(function);
}
