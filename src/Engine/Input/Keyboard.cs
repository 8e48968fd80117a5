namespace Harbinet.Engine;

/// <summary>
/// The keys. The window or a test reports them; they act at the start of the next frame, in the order of their coming.
/// </summary>
public static class Keyboard
{
    readonly record struct Stroke(Key Key, bool Down, string? Text);

    static readonly List<Stroke> Waiting = [];
    static readonly HashSet<Key> Held = [];

    static Keyboard() => EventSystem.Start();

    /// <summary>True while something selected takes text: the window then asks the desktop for it.</summary>
    public static bool IsTextWanted => KeyboardFocus.Selected is { } selected && Dispatch.Handles<IKeyHandler>(selected);

    /// <summary>Called again for a held key, this is its repetition.</summary>
    public static void Press(Key key) => Waiting.Add(new Stroke(key, true, null));

    public static void Release(Key key) => Waiting.Add(new Stroke(key, false, null));

    /// <summary>Text as the keyboard layout makes it.</summary>
    public static void Type(string text) => Waiting.Add(new Stroke(Key.Unknown, false, text));

    /// <summary>Lets go of every key: the window has lost the keyboard and won't hear of releases.</summary>
    public static void ReleaseAll()
    {
        foreach (var key in Held)
            Release(key);
    }

    public static bool IsHeld(Key key) => Held.Contains(key);

    public static bool Shift => IsHeld(Key.Shift);

    /// <summary>
    /// The key that shortcuts are made with: Control, on a Mac Command. Control with Alt is how some keyboards write
    /// further letters.
    /// </summary>
    public static bool Shortcut => OperatingSystem.IsMacOS() ? IsHeld(Key.Command) : IsHeld(Key.Control) && !IsHeld(Key.Alt);

    internal static void Process()
    {
        for (var i = 0; i < Waiting.Count; i++)
        {
            var (key, down, text) = Waiting[i];
            if (text is not null)
                KeyboardFocus.Type(text);
            else if (!down)
                Held.Remove(key);
            else
                KeyboardFocus.Press(key, repeated: !Held.Add(key));
        }

        Waiting.Clear();
    }

    internal static void Reset()
    {
        Waiting.Clear();
        Held.Clear();
    }
}
