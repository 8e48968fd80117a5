namespace Harbinet.Engine;

/// <summary>The object that has the keyboard, and what keys mean to it.</summary>
static class KeyboardFocus
{
    const string ChangedNews = "Handing the keyboard on";

    static readonly List<Selectable> Stops = [];
    static readonly LastPress LastSubmit = new();
    static SceneObject? selected;

    public static event Action<SceneObject?>? Changed;
    public static event Action? BackPressed;

    public static SceneObject? Selected => selected is { IsDestroyed: false, ActiveInHierarchy: true } ? selected : null;

    public static void Select(SceneObject? target)
    {
        var former = selected;
        if (former == target.OrNull())
            return;
        selected = target.OrNull();
        Dispatch.Send<IDeselectHandler, SceneObject?>(former, null, static (handler, _) => handler.OnDeselect());
        // The former object may have handed the keyboard on by itself.
        if (selected != target.OrNull())
            return;
        Dispatch.Send<ISelectHandler, SceneObject?>(selected, null, static (handler, _) => handler.OnSelect());
        Listeners.Tell(Changed, selected, ChangedNews);
    }

    /// <summary>An object that goes can't be told any more; true when it had the keyboard.</summary>
    public static bool Drop(SceneObject target)
    {
        if (selected != target)
            return false;
        selected = null;
        Listeners.Tell(Changed, null, ChangedNews);
        return true;
    }

    public static void Type(string text)
    {
        if (EventSystem.Enabled)
            Dispatch.Send<IKeyHandler, string>(Selected, text, static (handler, text) => handler.OnText(text));
    }

    public static void Press(Key key, bool repeated)
    {
        if (!EventSystem.Enabled)
            return;
        if (IsTakenBySelected(key))
        {
            // Whoever writes between two Enters, as a password manager does at once, means both.
            LastSubmit.Note(null);
            return;
        }

        switch (key)
        {
            case Key.Tab:
                MoveOn(Keyboard.Shift ? -1 : 1);
                break;
            case Key.Enter or Key.Space when !repeated:
                // What the first Enter has brought may have taken the keyboard: the sheet for a purchase does.
                var target = Selected is { } own && Dispatch.Handles<ISubmitHandler>(own) ? own
                    : key == Key.Enter ? MainAction.Find()?.SceneObject
                    : null;
                if (target is not null && !LastSubmit.Swallows(target))
                    Submit(target);
                break;
            case Key.Escape when !repeated:
                if (!Dispatch.Send<ICancelHandler, SceneObject?>(Selected, null, static (handler, _) => handler.OnCancel()))
                    Listeners.Tell(BackPressed, "Going back");
                break;
        }
    }

    public static void Reset()
    {
        selected = null;
        LastSubmit.Note(null);
    }

    static void Submit(SceneObject target)
    {
        if (Dispatch.Send<ISubmitHandler, SceneObject?>(target, null, static (handler, _) => handler.OnSubmit()))
            LastSubmit.Note(target);
    }

    static bool IsTakenBySelected(Key key)
    {
        if (Selected is not { } target)
            return false;
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IKeyHandler handler && components[i].IsActiveAndEnabled && handler.OnKey(key))
                return true;
        return false;
    }

    /// <summary>To the next tab stop of the same canvas, in the order of the hierarchy and around its end.</summary>
    static void MoveOn(int step)
    {
        if (Selected is not { } from)
            return;
        from.GetComponentInParent<Canvas>()?.RootCanvas.SceneObject.Collect(Stops);
        Stops.RemoveAll(stop => stop.SceneObject != from && !(stop.IsTabStop && stop.IsInteractable));
        var at = Stops.FindIndex(stop => stop.SceneObject == from);
        if (at >= 0)
        {
            Select(Stops[(at + step + Stops.Count) % Stops.Count].SceneObject);
            // Whoever has gone on to something means it.
            LastSubmit.Note(null);
        }

        Stops.Clear();
    }
}
