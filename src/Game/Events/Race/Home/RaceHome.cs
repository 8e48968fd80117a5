using Harbinet.Club;
using Harbinet.FTUE;
using Harbinet.Home;
using Harbinet.Notifications;
using R3;

namespace Harbinet.Events;

/// <summary>The race's tile on the home, and the hay event.</summary>
sealed class RaceHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddResident<HorseRaceSpecialIngredientEvent>();
        home.AddTile(30, HomeLook.Tile("green", "home/tile-race", "race_tile".GetLocalization(), "", null,
                Pill("dark", IconAndText("glyphs/clock", 28, Theme.Sun, WhiteText("", 27, color: Theme.Sun), gap: 10)).Fill().Named("timer")
                    .With<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers))
            .Named("race")
            .With<HorseRaceBlocker>(static race => race.featureId = nameof(FeatureBlockList.horseRace))
            .With<HorseRaceButtonDisabledController>(static button => button.horseRaceBlocker = button.GetComponent<HorseRaceBlocker>()!)
            .With<HorseRaceButtonController>(static button =>
            {
                var face = button.Transform.Find("Face")!;
                button.raceIconSocket = face.Find("tile-race")!.SceneObject.RectTransform!;
                button.allPieces = [button.raceIconSocket.GetComponent<Image>()!];
                button.timerController = button.GetComponentInChildren<TimerController>(includeInactive: true)!;
                button.timerBackground = button.timerController.GetComponent<Image>()!;
                button.timerText = button.timerController.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                face.Build(HorseRaceHayHomeBalloonController.Build().In(new(0, 1, 216, -18, 0.8f), new(0.5f, 1, 96, -20)));
            })
            .With<RaceTile>(static tile => (tile.subtitle, tile.button) =
                (tile.SceneObject.Find("Subtitle")!.GetComponent<TextLabel>()!, tile.GetComponent<HorseRaceButtonController>()!))
            .WithBadge(Vector2.One, -16, -10));
    }
}

/// <summary>Shows which of the race's two buttons the tile is now, and keeps the race up in a window that stays open.</summary>
sealed class RaceTile : Component
{
    public TextLabel subtitle = null!;
    public HorseRaceButtonController button = null!;

    FTUEManager? firstSteps;
    IDisposable? opening;
    (bool IsOpen, string? Club)? shown;

    bool IsOpen => GetComponent<HorseRaceBlocker>()!.IsFeatureEnabled;

    protected override void OnWakeUp() => GetComponent<Button>()!.OnClick.AddListener(Open);

    protected override void OnEnable()
    {
        firstSteps = ServiceLocator.ftueManager;
        firstSteps?.tutorialElementChanged += Show;
        opening = ServiceLocator.FeatureBlockModel.ObserveFeatureEnabled(nameof(FeatureBlockList.horseRace)).Subscribe(_ => Show());
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, OnClubReload);
        ListenWhileEnabled(button.timerController.OnEndTimer, Renew);
        Show();
    }

    protected override void OnDisable()
    {
        firstSteps?.tutorialElementChanged -= Show;
        opening?.Dispose();
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
    }

    void OnActiveSceneChanged(Scene? from, Scene to) => Show();

    /// <summary>A club may let the player in, or put them out, while the home is open.</summary>
    void OnClubReload(ClubReloadEvent.Type type)
    {
        if (type == ClubReloadEvent.Type.ClubStatus)
            Show();
    }

    void Open()
    {
        if (IsOpen)
            button.OnButtonClick();
        else
            GetComponent<HorseRaceButtonDisabledController>()!.OnButtonPressed();
    }

    void Show()
    {
        // New players have enough to look at.
        GetComponent<HomeSlot>()!.IsShown = firstSteps is not { completed: false } || IsOpen;
        subtitle.Text =
            (!IsOpen ? "race_tile_closed" : ServiceLocator.RuzuraDeze is { IsInClub: true } ? "race_tile_feed" : "race_tile_no_club")
                .GetLocalization();
        button.SetStatus();
        if (!IsOpen)
            button.HideTimer();
        var now = (IsOpen, ServiceLocator.RuzuraDeze?.MyClub.id);
        var isNew = shown is not null && shown != now;
        shown = now;
        if (isNew && IsOpen)
            Renew();
    }

    /// <summary>Asks the server how the race stands: it has ended, is open to the player only now, or is another club's.</summary>
    void Renew() => ServiceLocator.RaceManager.Refresh(() =>
    {
        if (this.IsPresent())
            Show();
    }).Forget();
}
