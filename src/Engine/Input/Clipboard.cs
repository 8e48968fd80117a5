namespace Harbinet.Engine;

/// <summary>The text that is copied and pasted. The window connects it with the desktop's; without one it stays here.</summary>
public static class Clipboard
{
    static string own = "";

    public static Func<string>? Read { get; set; }

    public static Action<string>? Write { get; set; }

    public static string Text
    {
        get => Read?.Invoke() ?? own;
        set
        {
            own = value;
            Write?.Invoke(value);
        }
    }
}
