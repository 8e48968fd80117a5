namespace Harbinet.Engine;

/// <summary>
/// Controls for developers, written where they are used: <see cref="Drawing"/> is raised in each frame, and what its
/// handlers call appears from top to bottom over everything else. Lengths are real pixels; 0 leaves them to the content.
/// </summary>
public static class DeveloperPanel
{
    static readonly Stack<PanelGroup> Groups = new();
    static readonly Scope EndOfGroup = new();
    static SceneObject? canvas;
    static PanelGroup? root;

    sealed class Scope : IDisposable
    {
        public void Dispose() => Groups.Pop().Finish();
    }

    static DeveloperPanel() => World.Motion += Draw;

    public static event Action? Drawing;

    /// <summary>Whether what is called from now on can be used. True again in each frame.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>How many times as large as usual the texts are.</summary>
    public static float Zoom { get; set; } = 1;

    /// <summary>How the texts of boxes stand; labels stand on the left.</summary>
    public static TextAlignment BoxAlignment { get; set; } = TextAlignment.MiddleCenter;

    public static void Label(string text, float width = 0, float height = 0) =>
        Next(PanelPartKind.Label, width, height).Show(text, TextAlignment.MiddleLeft);

    public static void Box(string text, float width = 0, float height = 0) =>
        Next(PanelPartKind.Box, width, height).Show(text, BoxAlignment);

    /// <summary>True once for each click.</summary>
    public static bool Button(string text, float width = 0, float height = 0) => Button(text, width, height, isSwitch: false);

    /// <summary>The value after the player's clicks.</summary>
    public static bool Toggle(string text, bool value, float width = 0, float height = 0) =>
        Button($"{(value ? "[x]" : "[  ]")} {text}", width, height, isSwitch: true) ? !value : value;

    /// <summary>The text as the player has left it.</summary>
    public static string TextField(string text, float width = 0, float height = 0) =>
        Next(PanelPartKind.TextField, width, height).Edit(text);

    /// <summary>The value as the player has left it.</summary>
    public static float Slider(float value, float least, float most) =>
        least + Next(PanelPartKind.Slider, 0, 0).Slide(Math.Clamp((value - least) / (most - least), 0, 1)) * (most - least);

    /// <summary>What follows stands side by side until the row is disposed.</summary>
    public static IDisposable Row() => Open(Next(PanelPartKind.Row, 0, 0));

    /// <summary>What follows stands in that part of the screen, measured from its lower left corner.</summary>
    public static IDisposable Area(Rect area)
    {
        var part = Next(PanelPartKind.Area, 0, 0);
        part.Place(area);
        return Open(part);
    }

    /// <summary>What follows can be scrolled, within the height given. The position is in pixels from the start.</summary>
    public static IDisposable Scroll(ref float position, float height)
    {
        var part = Next(PanelPartKind.Scroll, 0, height);
        part.ScrollTo(ref position);
        return Open(part);
    }

    static bool Button(string text, float width, float height, bool isSwitch)
    {
        var part = Next(PanelPartKind.Button, width, height);
        part.Show(text, TextAlignment.MiddleCenter);
        return part.TakeClick(isSwitch);
    }

    static IDisposable Open(PanelPart part)
    {
        Groups.Push(part.Inner!);
        part.Inner!.Begin();
        return EndOfGroup;
    }

    static PanelPart Next(PanelPartKind kind, float width, float height)
    {
        if (Groups.Count == 0)
            throw new InvalidOperationException("The developer panel's controls are called from its Drawing event.");
        var part = Groups.Peek().Next(kind);
        part.Resize(width, height);
        part.SetEnabled(Enabled);
        return part;
    }

    static void Draw()
    {
        if (Drawing is null)
        {
            canvas.OrNull()?.SetActive(false);
            return;
        }

        if (!canvas.IsPresent())
            MakeCanvas();
        canvas!.SetActive(true);
        Enabled = true;
        Groups.Push(root!);
        root!.Begin();
        try
        {
            Drawing();
        }
        catch (Exception error)
        {
            Log.Exception(error, "The developer panel");
        }

        while (Groups.TryPop(out var left))
            left.Finish();
    }

    static void MakeCanvas()
    {
        canvas = SceneObject.Rect("Developer Panel");
        SceneManager.KeepAcrossScenes(canvas);
        canvas.AddComponent<Canvas>(own => own.SortingOrder = int.MaxValue);
        canvas.AddComponent<GraphicRaycaster>();
        var content = SceneObject.Rect("Content", canvas.Transform);
        content.RectTransform!.Stretch();
        root = new PanelGroup(content, isRow: false);
    }
}
