using System.Globalization;
using Harbinet.Club;
using Harbinet.Tournament;

namespace Harbinet.Events;

/// <summary>
/// The upper part of the race's screen: the horse in its yard, and what there is to do. While the race runs the player feeds the horse
/// here. All that is given during a hold, and during those that follow at once, is sent to the server together.
/// </summary>
public sealed partial class HeaderFiller : Component
{
    const double FadeTime = 0.15, BalloonTime = 0.3;

    public CanvasGroup canvasGroup = null!, speechBalloon = null!;
    public TimerController raceTimer = null!, waitTimer = null!;
    public TextLabel raceTimerText = null!, waitTimerText = null!, stateText = null!, stateButtonText = null!, specialDurationText = null!,
        arriveFirstText = null!;
    public RectTransform horseSocket = null!;
    public Button stateButton = null!;
    public SceneObject genericContainer = null!, inProgressContainer = null!, canDonateContainer = null!, waitContainer = null!,
        woodContainer = null!;
    public SceneObject forkAndKnife = null!, prize = null!, giftGround = null!, normalLeftPanel = null!, specialLeftPanel = null!;
    public WeeklyPrizeContainer[] weeklyPrizes = [];
    public TextLabel[] weeklyPrizeTexts = [];

    /// <summary>What takes the race's skin.</summary>
    public Image headerBackground = null!, ownedFoodBackground = null!, goalsPanelBackground = null!, goalsMaskLeft = null!,
        goalsMaskRight = null!;
    public Image timerBackground = null!, ingredientSelectionButton = null!;
    public Transform rightContainerParent = null!, shelfParent = null!;

    RaceHeaderData? data;
    ActivableObject[] stateObjects = [];
    HorseTemplateController? horse;
    Transform? foodTarget;
    PlayerViewCell? playerCell;
    RaceConfig? dressedFor;

    static RaceManager Race => ServiceLocator.RaceManager;

    /// <summary>A player who has fed another club this week waits for the next race, and so does everybody between two of them.</summary>
    public bool MemberCanDonate => Race.CanDonateRace <= ServiceLocator.NowProvider.UtcNow;

    public bool HasDonatedEnoughIngredients => data is { } shown && shown.DonatedAmount + _totalDonation >= shown.MinDonationAmount;

    RaceState State => data?.RaceState ?? RaceState.NoRace;

    public void SetData(RaceHeaderData shown)
    {
        canvasGroup.BlocksRaycasts = true;
        canvasGroup.TweenFade(1, FadeTime).SetEase(Ease.OutCubic);
        StopIdleAnimation();
        // What has been given and not been sent stays with the same food. Otherwise it would be forgotten.
        if (!shown.AllowedIngredients.Contains(ingredient))
            SendWaiting();
        data = shown;
        _totalDonation = _compulsiveDonation;
        Dress();
        UpdateDonationPanel();
        ShowPrizes();

        Log.Info($"race state {State}");
        ChooseIngredient();
        _startingFood = OwnedFood;
        UpdateQuantity(shown.ShowAnyIngredientsTutorial);
        _canNavigate = _startingFood == 0;

        normalLeftPanel.SetActive(!Race.IsRaceSpecialEvent);
        specialLeftPanel.SetActive(Race.IsRaceSpecialEvent);
        woodContainer.SetActive(true);
        if (State == RaceState.PersonalGoalsRedeem)
            speechBalloon.SceneObject.SetActive(false);
        ShowState();
        ShowStoredMultiplier();
        Log.Info($"MinDonationAmount: {shown.MinDonationAmount} DonatedAmount: {shown.DonatedAmount}");
        UpdateMinPrizeInfo(HasDonatedEnoughIngredients, animated: false);
        OnPrizeClick();
        if (State == RaceState.InProgress
            && shown is { AllowedIngredients.Length: > 1, ShowAnyIngredientsTutorial: true } && MemberCanDonate)
            StartTutorial();
    }

    /// <summary>The list has made the own club's row, or uses it again.</summary>
    public void SetPlayerViewCell(PlayerViewCell cell) => playerCell = cell;

    protected override void OnWakeUp()
    {
        // The yard fades in when there is something to say.
        (canvasGroup.Alpha, canvasGroup.BlocksRaycasts) = (0, false);
        speechBalloon.Transform.LocalScale = new Vector3(0.01f, 0.01f, 1);
        var userId = ServiceLocator.RuzuraDeze?.UserId ?? "";
        selectedIngredient = new($"[{userId}] Last HR SelectedIngredient", "");
        allowedIngredients = new($"[{userId}] Last HR AllowedIngredients", "");
        stateObjects =
        [
            Shown(giftGround, null, RaceState.ConcludedWon, RaceState.InProgress, RaceState.AllOff, RaceState.NotInClub, RaceState.NoRace),
            Shown(forkAndKnife, null, RaceState.InProgress, RaceState.AllOff, RaceState.NotInClub, RaceState.NoRace),
            Shown(prize, null, RaceState.ConcludedWon),
            Shown(inProgressContainer, _ => ShowFeeding(), RaceState.InProgress),
            Shown(raceTimer.SceneObject, null, RaceState.InProgress),
            Shown(genericContainer, ShowStateText, RaceState.ConcludedWon, RaceState.NotInClub, RaceState.NoRace,
                RaceState.PersonalGoalsRedeem),
        ];

        static ActivableObject Shown(SceneObject target, Action<RaceState>? activation, params RaceState[] states) =>
            new(target, static _ => true, activation ?? (static _ => { }), states);
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        horse?.horseAnimator.SetTrigger("Banner");
        specialDurationText.SceneObject.SetActive(Race.IsRaceSpecialEvent);
        specialDurationText.Text = "special_race_duration".GetLocalization(
            Race.SpecialRaceEndEvent.ToString("dd/MM/yyyy", CultureInfo.CurrentCulture));
        Dress();
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        SendWaiting();
        EndHold();
    }

    protected override void OnQuit() => SendWaiting();

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now != SceneObject.Scene)
            SendWaiting();
        else
            horse?.horseAnimator.SetTrigger("Banner");
    }

    /// <summary>Puts on the race's skin, which a hay event changes.</summary>
    void Dress()
    {
        if ((data?.RaceConfig ?? Race.BundleConfig) is not { } skin || skin == dressedFor)
            return;
        dressedFor = skin;
        headerBackground.Sprite = skin.HeaderBackground;
        ownedFoodBackground.Sprite = skin.OwnedFoodBackground;
        goalsPanelBackground.Sprite = skin.PersonalMissionPanelBackground;
        goalsMaskLeft.Sprite = goalsMaskRight.Sprite = skin.PersonalMissionMaskDecoration;
        timerBackground.Sprite = skin.TimerBackground;
        ingredientSelectionButton.Sprite = skin.IngredientSelectionButton;
        rightContainerParent.Clear();
        skin.BackgroundRightContainer?.Build(rightContainerParent);
        shelfParent.Clear();
        skin.ShelfTemplate?.Build(shelfParent);
    }

    void ShowState()
    {
        foreach (var part in stateObjects)
            part.UpdateState(State);
        CreateHorse();
        horse?.horseAnimator.SetTrigger(State switch
        {
            RaceState.NotInClub => "Banner",
            RaceState.ConcludedWon => HasDonatedEnoughIngredients && data!.CanRedeemForTime ? "Win" : "Lost",
            RaceState.AllOff => "Lost",
            _ => "Idle",
        });
    }

    void CreateHorse()
    {
        horseSocket.Clear();
        if (data?.RaceConfig?.HorseTemplate is not { } template)
            return;
        horse = template.Build(horseSocket).GetComponent<HorseTemplateController>()!;
        horse.Color = ServiceLocator.ClubManager.clubData is { logo: { } logo } ? ClubColors.Of(logo) : data.RaceConfig.BannerColor;
        foodTarget = horse.GetComponentInChildren<VehicleFoodTarget>(includeInactive: true)?.Transform ?? horse.Transform;
        if (!Race.IsRaceSpecialEvent && State is not (RaceState.NotInClub or RaceState.ConcludedWon or RaceState.PersonalGoalsRedeem))
            BalloonIn();
        else
            speechBalloon.SceneObject.SetActive(false);
    }

    void BalloonIn()
    {
        arriveFirstText.Text = WordsOfHorse();
        speechBalloon.SceneObject.SetActive(true);
        ScaleBalloon(1);
    }

    string WordsOfHorse()
    {
        if (!MemberCanDonate)
            return (Race.HasFedAnotherClub ? "race_must_wait" : "horse_race_no_race_available").GetLocalization();
        if (Race.IsRaceSpecialEvent)
            return "race_normal_arrive_first".GetLocalization();
        var ownClub = State == RaceState.InProgress ? data?.OwnClub?.Invoke() : null;
        return ownClub switch
        {
            { UnitsToNext: { } units and < 1000 } => "race_next_place".GetLocalization(units),
            { UnitsToNext: null, Score: > 0 } => "race_stay_first".GetLocalization(),
            _ => "race_arrive_first".GetLocalization(),
        };
    }

    void BalloonOut() => ScaleBalloon(0);

    void ScaleBalloon(float size)
    {
        Tweens.Kill(speechBalloon);
        Tweens.Kill(speechBalloon.Transform);
        speechBalloon.Transform.TweenScale(new Vector3(size, size, 1), BalloonTime).SetEase(size > 0 ? Ease.OutBack : Ease.InCubic);
        speechBalloon.TweenFade(size, BalloonTime);
    }

    void ShowStateText(RaceState state)
    {
        var (text, button, action) = state switch
        {
            RaceState.NotInClub => ("race_subscribe_to_a_club", "horse_race_go_to_club", static () =>
                ServiceLocator.NavigationSystem.NavigateImmediate(ClubScene.SceneName)),
            RaceState.PersonalGoalsRedeem => ("horse_race_redeem_goals_before", "", null),
            RaceState.ConcludedWon => (
                "race_you_arrive",
                data!.CanRedeemForTime && HasDonatedEnoughIngredients ? "daily_mission_redeem_button" : "continue",
                () => data?.NavigateToWonPopup?.Invoke(HasDonatedEnoughIngredients)),
            _ => ("horse_race_no_race_available", "", (Action?)null),
        };
        stateText.Text = text.GetLocalization();
        stateButton.OnClick.RemoveAllListeners();
        stateButton.SceneObject.SetActive(action is not null);
        stateText.RectTransform.OffsetMax = stateText.RectTransform.OffsetMax with { X = action is null ? -14 : -400 };
        if (action is null)
            return;
        stateButtonText.Text = button.GetLocalization();
        stateButton.OnClick.AddListener(action);
    }
}
