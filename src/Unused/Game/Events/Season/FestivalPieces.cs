namespace Harbinet.Events;

/// <summary>What a festival's content pack brings for the events.</summary>
public sealed class FestivalBundleConfig : BaseBundleConfig
{
    public SceneTemplate? festivalEventSection;
    public SceneTemplate? podiumObject;

    public SceneTemplate? FestivalEventSection => festivalEventSection;
    public SceneTemplate? PodiumObject => podiumObject;
}

/// <summary>The festival's place among the events, with the time that it has left.</summary>
public sealed class FestivalEventSection : Component
{
    public TimerController timerController = null!;
    public TextLabel timerText = null!;

    public static Element Build() => Area(
            Picture("events/podium").At(new Vector2(0.5f), pivot: new(0.5f)),
            TimerPill(300).At(new Vector2(0.5f), 0, -220))
        .With<FestivalEventSection>(static it =>
            (it.timerController, it.timerText) = (it.GetComponentInChildren<TimerController>(includeInactive: true)!,
                it.GetComponentInChildren<TextLabel>(includeInactive: true)!));

    /// <summary>Leaves the section as it is once the festival is over.</summary>
    public void Fill(DateTime endEventTime)
    {
        if (endEventTime <= ServiceLocator.NowProvider.UtcNow)
            return;
        timerController.Initialize(endEventTime, reset: true);
        timerController.StartTimer(timerText);
    }
}

/// <summary>Tells of the festival's race, before the podium.</summary>
public sealed class FestivalRaceInfoPopupSceneController : PopupSceneController
{
    public Transform podiumTransform = null!;
}

public sealed class FestivalRacePopupSceneController : PopupSceneController
{
    public TextLabel? preEventToast;
}
