namespace Zivazo;

/// <summary>Drives a screen that lies over the blurred panel.</summary>
public class PopupSceneController : BaseSceneController
{
    static readonly Dictionary<BackgroundType, BackgroundTypeData> backgroundTypeDictionary = new()
    {
        [BackgroundType.InfoPopup] = new(0.286f, 0.315f),
        [BackgroundType.WindowPopup] = new(0.286f, 0.315f),
    };

    /// <summary>A click beside the popup does what the back key does. Not where that would cost what is typed.</summary>
    public bool backgroundBackButton = true;

    public BackgroundType backgroundType;

    protected override void OnEnable()
    {
        base.OnEnable();
        PopupCamera.SetBackgroundData(backgroundTypeDictionary[backgroundType], backgroundBackButton);
    }
}

public enum BackgroundType
{
    InfoPopup = 0,
    WindowPopup = 1,
}

/// <param name="ColorChannelAmount">What is left of the screen's brightness.</param>
/// <param name="GrayAmount">How much of the night's colour lies over it.</param>
public readonly record struct BackgroundTypeData(float ColorChannelAmount, float GrayAmount);
