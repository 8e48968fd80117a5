using System.Numerics;
using System.Runtime.CompilerServices;

namespace Harbinet.Engine;

/// <summary>Runs the world without a window, for tests and tools: frames are stepped, objects found by name, pictures saved.</summary>
public class HeadlessStage : IDisposable
{
    /// <summary>
    /// The engine's parts join the frame when they are first used. Their order must not depend on what ran before in the process.
    /// </summary>
    static HeadlessStage()
    {
        Type[] parts =
        [
            typeof(World), typeof(SceneManager), typeof(Canvas), typeof(Frames), typeof(EventSystem), typeof(LayoutRebuilder),
            typeof(Tweens), typeof(Animator), typeof(ParticleSystem), typeof(AudioOutput),
        ];
        foreach (var part in parts)
            RuntimeHelpers.RunClassConstructor(part.TypeHandle);
    }

    /// <summary>An empty world on a screen of that size.</summary>
    public HeadlessStage(int width = 1080, int height = 1920, float density = 1)
    {
        World.Reset();
        MainThread.Claim();
        Resize(width, height, density);
    }

    /// <summary>The topmost objects of all scenes, and those that outlast them.</summary>
    public IEnumerable<SceneObject> Roots => SceneManager.All.SelectMany(static scene => scene.Roots);

    /// <summary>The size in real pixels.</summary>
    public void Resize(int width, int height, float density = 1) => Screen.Resize(width, height, density);

    /// <summary>One frame.</summary>
    public void Step(double seconds = 1 / 60.0) => Run(seconds, seconds);

    public virtual void Run(double seconds, double frame = 1 / 60.0) => World.Run(seconds, frame);

    /// <summary>The object of that name, an active one before others; throws when there is none.</summary>
    public SceneObject Find(string name) => Roots
        .Select(root => FindActive(root, name)).FirstOrDefault(static found => found is not null)
        ?? SceneManager.FindObject(name)
        ?? throw new ArgumentException($"No object is called '{name}'.", nameof(name));

    /// <summary>The components of that type on the active objects of all scenes.</summary>
    public IEnumerable<T> Active<T>() where T : class =>
        SceneManager.All.SelectMany(static scene => scene.Roots).Where(static root => root.ActiveInHierarchy)
            .SelectMany(static root => root.GetComponentsInChildren<T>());

    /// <summary>Whether the middle of the object is on the screen, with nothing over it that takes the pointer.</summary>
    public bool CanClick(SceneObject target)
    {
        var at = ScreenPointOf(target);
        return at.X >= 0 && at.Y >= 0 && at.X < Screen.Width && at.Y < Screen.Height && EventSystem.Raycast(at) is { } hit
            && (hit.Transform.IsChildOf(target.Transform) || target.Transform.IsChildOf(hit.Transform));
    }

    /// <summary>Presses and releases the pointer on the middle of the object, as a player would.</summary>
    public void Click(string name) => Click(Find(name));

    /// <inheritdoc cref="Click(string)"/>
    public void Click(SceneObject target)
    {
        Hold(target, 0);
        if (PauseToSecondClick is not { } pause)
            return;
        Run(pause());
        PointerInput.Press();
        Step();
        PointerInput.Release();
        Step();
    }

    /// <summary>For a player who double-clicks everything: how many seconds lie between the halves.</summary>
    public Func<double>? PauseToSecondClick { get; set; }

    /// <summary>The same, with that much time before the release.</summary>
    public void Hold(SceneObject target, double seconds)
    {
        var at = ScreenPointOf(target);
        var hit = EventSystem.Raycast(at);
        if (hit is null || !(hit.Transform.IsChildOf(target.Transform) || target.Transform.IsChildOf(hit.Transform)))
            throw new InvalidOperationException(
                $"'{target.Name}' can't be clicked at {at}: {(hit is null ? "nothing there takes the pointer" : $"'{hit.Name}' lies over it")}.");
        MoveTo(at);
        Step();
        PointerInput.Press();
        Step();
        if (seconds > 0)
            Run(seconds);
        PointerInput.Release();
        Step();
    }

    /// <summary>Drags from the middle of the object by that many screen pixels, y up.</summary>
    public void Drag(string name, Vector2 by, double seconds = 0.2)
    {
        const int steps = 10;
        var from = ScreenPointOf(Find(name));
        MoveTo(from);
        Step();
        PointerInput.Press();
        for (var i = 1; i <= steps; i++)
        {
            MoveTo(from + by * i / steps);
            Step(seconds / steps);
        }

        PointerInput.Release();
        Step();
    }

    /// <summary>The text on the object or below it.</summary>
    public string TextOf(string name) => Find(name).GetComponentInChildren<IText>()?.Text
        ?? throw new ArgumentException($"'{name}' shows no text.", nameof(name));

    /// <summary>What the screen shows now.</summary>
    public Texture Picture()
    {
        Canvas.ForceUpdate();
        var picture = new RenderTexture(Screen.Width, Screen.Height);
        var inBackground = PictureWork.InBackground;
        PictureWork.InBackground = false;
        try
        {
            FrameRenderer.Draw(picture.Canvas, Screen.Width, Screen.Height);
            // What had moved lies exactly on its pixels the second time.
            if (FrameRenderer.IsMoving)
                FrameRenderer.Draw(picture.Canvas, Screen.Width, Screen.Height);
        }
        finally
        {
            PictureWork.InBackground = inBackground;
        }

        return picture;
    }

    public void SavePng(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        File.WriteAllBytes(path, Picture().ToPng());
    }

    public virtual void Dispose() => World.Reset();

    static void MoveTo(Vector2 screenPoint) =>
        PointerInput.Move(screenPoint.X / Screen.Density, (Screen.Height - screenPoint.Y) / Screen.Density);

    /// <summary>The middle of the object in real pixels from the lower left.</summary>
    public static Vector2 ScreenPointOf(SceneObject target)
    {
        var local = target.RectTransform?.Rect.Center ?? target.GetComponentInChildren<Renderer>()?.LocalBounds.Center ?? Vector2.Zero;
        var world = target.Transform.TransformPoint(local);
        var canvas = target.GetComponentInParent<Canvas>(includeInactive: true)?.RootCanvas;
        var camera = canvas is null or { RenderMode: CanvasRenderMode.WorldSpace } ? Camera.Main : canvas.Camera;
        if (camera is null)
            return world;
        var point = camera.WorldToScreenPoint(new Vector3(world, 0));
        return new Vector2(point.X, point.Y);
    }

    static SceneObject? FindActive(SceneObject at, string name)
    {
        if (!at.ActiveInHierarchy)
            return null;
        if (at.Name == name)
            return at;
        foreach (var child in at.Transform.Children)
            if (FindActive(child.SceneObject, name) is { } found)
                return found;
        return null;
    }
}
