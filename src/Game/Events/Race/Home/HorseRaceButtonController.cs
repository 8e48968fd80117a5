using Harbinet.Competition;
using Harbinet.Home;
using Harbinet.Notifications;

namespace Harbinet.Events;

/// <summary>The way to the race: counts down to the end of the week's race, and counts what the player can collect there.</summary>
public sealed class HorseRaceButtonController : MenuButton
{
    const string FirstStep = "playMatchForRace";

    public RectTransform raceIconSocket = null!;
    public Image timerBackground = null!;
    public TimerController timerController = null!;
    public TextLabel timerText = null!;
    public List<Image> allPieces = [];
    public Material greyMaterial = Material.Grey;

    /// <summary>Colours, whatever their names say.</summary>
    public Color blueSprite = Color.White, orangeSprite = Color.Hex("FFC23D");

    public PersonalGoalsDataGetter personalMissionDataGetter = ServiceLocator.HorseRaceGoalsDataGetter;

    public override event NotificationChanged? OnNotificationChanged;

    public override string SceneName => RacePanelControllerV2.SceneName;

    public override NotificationType NotificationType => NotificationType.Count;

    /// <summary>One for the goals' gifts and one for the last race. Whoever has left the club has got them.</summary>
    public override long NotificationCount => ServiceLocator.RuzuraDeze is not { IsInClub: true } ? 0
        : (personalMissionDataGetter.AvailablePrizesCount > 0 ? 1 : 0) + (Race.GetPreviousRace() is { CanRedeem: true } ? 1 : 0);

    static RaceManager Race => ServiceLocator.RaceManager;

    public void OnButtonClick() => ServiceLocator.NavigationSystem.EnqueueNavigation(SceneName, null);

    /// <summary>The first steps still lead to the race.</summary>
    public static bool FTUELocked() => FunSection.IsAhead(FirstStep);

    public void SetStatus() => SetStatus(null, SceneManager.ActiveScene);

    public void SetStatus(Scene? oldScene, Scene newScene)
    {
        var isShown = !FTUELocked() && ServiceLocator.RuzuraDeze is { IsInClub: true };
        timerController.SceneObject.SetActive(isShown);
        SetBadge();
        if (!isShown || Race.GetCurrentRace() is not { } race)
            return;
        timerController.Initialize(race.GetEndDate(), reset: true);
        timerController.StartTimer(timerText);
    }

    public void SetBadge()
    {
        if (!FTUELocked())
            CheckNotification(null, SceneManager.ActiveScene);
    }

    public void CheckNotification(Scene? oldScene, Scene newScene) => OnNotificationChanged?.Invoke(NotificationType, NotificationCount);

    public void HideTimer() => timerController.SceneObject.SetActive(false);

    public void GreyIcon(bool grey)
    {
        foreach (var piece in allPieces)
            piece.Material = grey ? greyMaterial : null;
    }

    public override void Enlage()
    {
        base.Enlage();
        timerBackground.Color = blueSprite;
        Tweens.Kill(raceIconSocket);
        raceIconSocket.TweenPunchPosition(new Vector3(0, 90, 0), 0.7, vibrations: 0, elasticity: 0);
    }

    public override void Normalize()
    {
        base.Normalize();
        ColorTimer();
        Tweens.Kill(raceIconSocket);
        raceIconSocket.AnchoredPosition = Vector2.Zero;
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += CheckNotification;
        SceneManager.ActiveSceneChanged += SetStatus;
        ColorTimer();
        SetStatus();
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= CheckNotification;
        SceneManager.ActiveSceneChanged -= SetStatus;
    }

    void ColorTimer() => timerBackground.Color = NotificationCount < 1 ? blueSprite : orangeSprite;
}

/// <summary>Says why the race is closed.</summary>
public sealed class HorseRaceButtonDisabledController : Component
{
    public FeatureBlocker horseRaceBlocker = null!;

    public void OnButtonPressed()
    {
        if (!ServiceLocator.RaceManager.hrConfig.IsRaceStarted)
            ToastManager.ShowLocalized("feature_temporary_blocked", ToastType.Info, 3.5f);
        else if (MigrationBlocker.IsFeatureBlocked(BlockType.General))
            MigrationBlocker.BlockFeature();
        else
            horseRaceBlocker.ShowToast();
    }
}
