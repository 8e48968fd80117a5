namespace Zivazo;

/// <summary>Lets all cameras that the scene starts with see more of the world upright than across.</summary>
public sealed class CameraSizeSwitchOnOrientationChanged : OrientationFollower
{
    public int cameraSizePortrait = 7;
    public int cameraSizeLandscape = 4;

    /// <summary>What the cameras get when this is disabled.</summary>
    public int cameraRestoreSizeValue = 640;

    Camera[] cameras = [];

    /// <summary>At first the cameras are found at the start; once they are known, they are set whenever this is enabled again.</summary>
    protected override bool AppliesOnEnable => cameras.Length > 0;

    protected override void OnStart()
    {
        cameras = [.. Camera.All];
        if (cameras.Length == 0)
            throw new ArgumentException("Camera not found");
        Apply(Screen.Height < Screen.Width ? DisplayOrientation.LandscapeLeft : DisplayOrientation.Portrait);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        SetSize(cameraRestoreSizeValue);
    }

    protected override void Apply(DisplayOrientation orientation) =>
        SetSize(orientation == DisplayOrientation.LandscapeLeft ? cameraSizeLandscape : cameraSizePortrait);

    void SetSize(int size)
    {
        foreach (var camera in cameras)
            if (camera.IsPresent())
                camera.OrthographicSize = size;
    }
}
