namespace Harbinet.Engine;

/// <summary>Finds the handlers of an event and calls them. A handler that fails doesn't keep the others from hearing.</summary>
static class Dispatch
{
    /// <summary>The nearest object from <paramref name="start"/> upwards that handles the event.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? start) where T : class
    {
        for (var at = start.OrNull()?.Transform; at is not null; at = at.Parent)
            if (Handles<T>(at.SceneObject))
                return at.SceneObject;
        return null;
    }

    public static bool Handles<T>(SceneObject target) where T : class
    {
        if (!target.ActiveInHierarchy)
            return false;
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T && components[i].IsActiveAndEnabled)
                return true;
        return false;
    }

    /// <summary>Calls every handler on that one object.</summary>
    public static bool Send<T, TArgument>(SceneObject? target, TArgument argument, Action<T, TArgument> call) where T : class
    {
        if (!target.IsPresent() || !target.ActiveInHierarchy)
            return false;
        var sent = false;
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not T handler || !components[i].IsActiveAndEnabled)
                continue;
            sent = true;
            try
            {
                call(handler, argument);
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{handler.GetType().Name} on '{target.Name}', told of {typeof(T).Name}");
            }
        }

        return sent;
    }

    /// <summary>Calls the nearest handler from <paramref name="start"/> upwards and returns its object.</summary>
    public static SceneObject? SendUp<T>(SceneObject? start, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        var target = FindHandler<T>(start);
        if (target is not null)
            Send(target, e, call);
        return target;
    }
}
