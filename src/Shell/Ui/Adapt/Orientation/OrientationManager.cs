namespace Harbinet.FoundationEngine;

/// <summary>Only <see cref="Unknown"/>, <see cref="Portrait"/> and <see cref="LandscapeLeft"/> are ever current.</summary>
public enum DisplayOrientation
{
    /// <summary>Nothing was measured yet.</summary>
    Unknown = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
}

public class OrientationChangedEventArgs : EventArgs
{
    public DisplayOrientation newOrientation;

    /// <summary>
    /// <see cref="DisplayOrientation.Unknown"/> for the first measurement, and when a component applies the current state.
    /// </summary>
    public DisplayOrientation oldOrientation;
}

/// <summary>
/// Says whether the screen stands upright or lies across. What it knows is shared by the whole game and outlives the
/// component, of which one is enough.
/// </summary>
public class OrientationManager : Component
{
    static DisplayOrientation? raiseEventNextFrame;
    static DisplayOrientation currentOrientation;
    static OrientationManager? Instance;
    static (int Width, int Height) lastSize;

    /// <summary>
    /// Raised when a change is measured, before it is stored: subscribers read the new orientation from the arguments.
    /// </summary>
    public static event EventHandler<OrientationChangedEventArgs>? OrientationChanged;

    /// <summary>Raised in the late update after that, when the first subscribers have rearranged themselves.</summary>
    public static event EventHandler<OrientationChangedEventArgs>? OrientationChangedOneFrameAgo;

    static OrientationManager() => World.Emptied += Forget;

    public static DisplayOrientation CurrentOrientation
    {
        get => currentOrientation;
        private set
        {
            if (value == currentOrientation)
                return;
            var former = currentOrientation;
            Raise(OrientationChanged, value, former);
            raiseEventNextFrame = former;
            currentOrientation = value;
        }
    }

    public static bool IsCurrentOrientationPortrait =>
        currentOrientation is DisplayOrientation.Portrait or DisplayOrientation.PortraitUpsideDown;

    /// <summary>Whether the screen may lie across.</summary>
    public static bool LandscapeAllowed
    {
        get => Screen.AutorotateToLandscapeLeft || Screen.AutorotateToLandscapeRight;
        set => Screen.AutorotateToLandscapeLeft = Screen.AutorotateToLandscapeRight = value;
    }

    /// <summary>Whether the screen may stand upright.</summary>
    public static bool PortraitAllowed
    {
        get => Screen.AutorotateToPortrait || Screen.AutorotateToPortraitUpsideDown;
        set => Screen.AutorotateToPortrait = Screen.AutorotateToPortraitUpsideDown = value;
    }

    protected override void OnWakeUp()
    {
        if (Instance.IsPresent())
            Destroy(this);
        else
            Instance = this;
    }

    protected override void OnStart() => SetOrientation();

    protected override void OnLateUpdate()
    {
        if (raiseEventNextFrame is { } former)
        {
            raiseEventNextFrame = null;
            Raise(OrientationChangedOneFrameAgo, currentOrientation, former);
        }

        if (lastSize != (Screen.Width, Screen.Height))
            SetOrientation();
    }

    static void SetOrientation()
    {
        lastSize = (Screen.Width, Screen.Height);
        CurrentOrientation = MapOrientation(lastSize);
    }

    static DisplayOrientation MapOrientation((int Width, int Height) size) =>
        size.Width > size.Height ? DisplayOrientation.LandscapeLeft : DisplayOrientation.Portrait;

    /// <summary>A subscriber that fails ends this round of calls, but the change itself stands.</summary>
    static void Raise(EventHandler<OrientationChangedEventArgs>? handlers, DisplayOrientation current, DisplayOrientation former) =>
        ExceptionHandler.Guard(() =>
            handlers?.Invoke(Instance, new OrientationChangedEventArgs { newOrientation = current, oldOrientation = former }));

    static void Forget()
    {
        raiseEventNextFrame = null;
        currentOrientation = DisplayOrientation.Unknown;
        Instance = null;
        lastSize = default;
        (OrientationChanged, OrientationChangedOneFrameAgo) = (null, null);
    }
}
