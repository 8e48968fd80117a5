using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Shows a part of the world: orthographic, upright, with its object in the middle of the view.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> Active = [];

    float orthographicSize = 5;
    float depth;
    Rect rect = new(0, 0, 1, 1);
    Color? backgroundColor = Color.Black;
    RenderTexture? targetTexture;

    /// <summary>Raised for each camera that has drawn, once the frame is complete.</summary>
    public static event Action<Camera>? Rendered;

    /// <summary>The first active camera whose object is tagged "MainCamera"; else the first active one.</summary>
    public static Camera? Main => Active.Find(static camera => camera.SceneObject.Tag == "MainCamera") ?? Active.FirstOrDefault();

    /// <summary>Those that draw, by depth.</summary>
    public static IReadOnlyList<Camera> All => Active;

    /// <summary>Half the height of the view in world units.</summary>
    public float OrthographicSize { get => orthographicSize; set => Set(ref orthographicSize, value); }

    /// <summary>Cameras of a higher depth draw over those of a lower one.</summary>
    public float Depth
    {
        get => depth;
        set
        {
            if (!Set(ref depth, value))
                return;
            Active.Sort(static (a, b) => a.depth.CompareTo(b.depth));
            World.OrderChanged();
        }
    }

    /// <summary>The camera's part of the screen, as shares of it from the lower left.</summary>
    public Rect Rect { get => rect; set => Set(ref rect, value); }

    /// <summary>Null keeps what the cameras before it have drawn.</summary>
    public Color? BackgroundColor { get => backgroundColor; set => Set(ref backgroundColor, value); }

    /// <summary>Draws into this texture instead of onto the screen.</summary>
    public RenderTexture? TargetTexture { get => targetTexture; set => Set(ref targetTexture, value); }

    /// <summary>Real pixels across and up.</summary>
    public int PixelWidth => targetTexture.IsPresent() ? targetTexture.Width : (int)MathF.Round(Screen.Width * rect.Width);

    public int PixelHeight => targetTexture.IsPresent() ? targetTexture.Height : (int)MathF.Round(Screen.Height * rect.Height);

    /// <summary>Width over height of what it draws on.</summary>
    public float Aspect => PixelWidth / (float)Math.Max(1, PixelHeight);

    /// <summary>A point from 0 to 1 across the view.</summary>
    public Vector3 WorldToViewportPoint(Vector3 world)
    {
        var at = Transform.Position;
        var height = 2 * orthographicSize;
        return new Vector3((world.X - at.X) / (height * Aspect) + 0.5f, (world.Y - at.Y) / height + 0.5f, world.Z - at.Z);
    }

    public Vector3 ViewportToWorldPoint(Vector3 viewport)
    {
        var at = Transform.Position;
        var height = 2 * orthographicSize;
        return new Vector3((viewport.X - 0.5f) * height * Aspect + at.X, (viewport.Y - 0.5f) * height + at.Y, viewport.Z + at.Z);
    }

    /// <summary>In real pixels from the screen's lower left corner.</summary>
    public Vector3 WorldToScreenPoint(Vector3 world)
    {
        var share = WorldToViewportPoint(world);
        return new Vector3(rect.X * Screen.Width + share.X * PixelWidth, rect.Y * Screen.Height + share.Y * PixelHeight, share.Z);
    }

    public Vector3 ScreenToWorldPoint(Vector3 screen) => ViewportToWorldPoint(new Vector3(
        (screen.X - rect.X * Screen.Width) / PixelWidth, (screen.Y - rect.Y * Screen.Height) / PixelHeight, screen.Z));

    public Vector2 ScreenToWorldPoint(Vector2 screen)
    {
        var world = ScreenToWorldPoint(new Vector3(screen, 0));
        return new Vector2(world.X, world.Y);
    }

    protected override void OnEnable()
    {
        Active.Add(this);
        Active.Sort(static (a, b) => a.depth.CompareTo(b.depth));
    }

    protected override void OnDisable() => Active.Remove(this);

    internal void RaiseRendered() => Listeners.Tell(Rendered, this, "After drawing");

    protected override void OnSettingChanged() => World.NeedsDrawing();
}
