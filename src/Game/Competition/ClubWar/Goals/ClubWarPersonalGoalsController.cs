using System.Globalization;
using Harbinet.Events;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>
/// The player's own goals in a war: a slider along which the prizes stand. Here it lies on a panel that a tab at the window's edge
/// opens; <see cref="ClubWarPersonalGoalsControllerV2"/> keeps it in sight.
/// </summary>
public partial class ClubWarPersonalGoalsController : Component, IClubWarPersonalGoalsController
{
    /// <summary>The slider has reached a score.</summary>
    public static event Action<int>? onSliderUpdated;

    public RectTransform? canvasTransform, openContainerRect;
    public RectTransform mainContainerRect = null!;
    public float mainContainerShowPosition, mainContainerDuration = 0.35f;
    public float openContainerHidePosition = -220, openContainerShowPosition, openContainerDuration = 0.2f;
    public Button? closeButton;
    public Slider slider = null!;
    public Transform? gift;
    public CanvasGroup panelCanvasGroup = null!;
    public Element prizeTemplate = ClubWarPersonalPrizeController.Build();
    public RectTransform prizeContainer = null!;
    public TextLabel balloonScoreText = null!;
    public RectTransform? mainChest;
    public SceneObject? scoreBalloon, goalsInProgress, goalsConcluded, goalsCongratulations, timerContainer;
    public float sliderUpdateDuration = 1;
    public TimerController? timerController;
    public TextLabel? timerText;
    /// <summary>What the war's prize is made of, in its balloon.</summary>
    public List<PersonalGoalCurrency> personalGoalCurrencies = [];

    public RectTransform? balloonTransform;

    protected readonly List<ClubWarPersonalPrizeController> prizesList = [];

    public bool IsButtonShown { get; protected set; }

    public bool IsPanelShown { get; protected set; }

    /// <summary>Neither the tab nor the panel is there.</summary>
    public bool IsDisabled { get; protected set; } = true;

    public IClubWarDataModel DataModel { get; private set; } = null!;

    public RectTransform? LastPrizeTransform => prizesList.LastOrDefault()?.TutorialBalloonPosition;

    public bool AllGoalsRedeemed => DataModel.PersonalGoalsSteps.All(DataModel.HasRedeemedPrize);

    public bool AnyRedeemableGift => prizesList.Exists(static prize => prize.PrizeState == PrizeState.Redeemable);

    float MainContainerHidePosition => (canvasTransform?.Width ?? 1080) + 200;

    public virtual void Init(IClubWarDataModel dataModel)
    {
        DataModel = dataModel;
        if (dataModel.PersonalGoalsSteps is null)
            return;
        InstantiatePrizes();
        slider.MaxValue = GetSliderMax();
        SetGoalsStatus(newStatus: true, 0);
        ShowButton();
        SetTimer();
        CheckGiftButtonStatus();
        goalsInProgress?.SetActive(!AllGoalsRedeemed);
        goalsCongratulations?.SetActive(AllGoalsRedeemed);
        goalsConcluded?.SetActive(AllGoalsRedeemed);
        ShowWarPrize();
        balloonTransform?.SceneObject.SetActive(false);
    }

    /// <param name="newStatus">False shows how it was before the last swords.</param>
    public virtual void SetGoalsStatus(bool newStatus, int obtainedSword)
    {
        var score = DataModel.CurrentScore - (newStatus ? 0 : obtainedSword);
        slider.Value = GetSliderValue(score);
        FillPrizes(score);
        balloonScoreText.Text = score.ToString(CultureInfo.InvariantCulture);
        // It rides up to the last goal, though the server has paid that already.
        scoreBalloon?.SetActive(newStatus ? !AllGoalsRedeemed : DataModel.PersonalGoalsSteps.Any(step => score < step.unlockPoints));
    }

    public void FillPrizes(int currentScore)
    {
        var steps = DataModel.PersonalGoalsSteps;
        var goals = DataModel.PersonalGoalsRuntime?.goals ?? [];
        for (var i = 0; i < Math.Min(prizesList.Count, Math.Min(steps.Count, goals.Length)); i++)
        {
            // The server pays at once, the slider gets there a little later.
            var isReached = currentScore >= steps[i].unlockPoints;
            var state =
                !isReached ? PrizeState.NotRedeemable : DataModel.HasRedeemedPrize(steps[i]) ? PrizeState.Redeemed : PrizeState.Redeemable;
            InitializePrize(prizesList[i], state, steps[i], goals[i].rewards);
            prizesList[i].IsNext = !isReached && (i == 0 || currentScore >= steps[i - 1].unlockPoints);
        }
    }

    /// <summary>After a won battle: the panel opens on the old score, and the slider goes up.</summary>
    public async Task AfterGameWonAnimation(int obtainedSword)
    {
        try
        {
            closeButton?.Interactable = false;
            SetGoalsStatus(newStatus: false, obtainedSword);
            await Frames.Delay(0.2, this);
            ShowContainer();
            await Frames.Delay(1, this);
            await AnimateSlider(obtainedSword);
            CheckGiftButtonStatus();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
        finally
        {
            closeButton?.Interactable = true;
        }
    }

    public virtual async Task AnimateSlider(int obtainedSwords)
    {
        long score = DataModel.CurrentScore, shown = score - obtainedSwords;
        panelCanvasGroup.Interactable = false;
        Tweens.Kill(slider);
        slider.TweenValue(GetSliderValue((int)score), sliderUpdateDuration).SetEase(Ease.OutQuad)
            .OnComplete(() => onSliderUpdated?.Invoke(DataModel.CurrentScore));
        await Tweens.To(() => shown, value =>
        {
            shown = value;
            balloonScoreText.Text = value.ToString(CultureInfo.InvariantCulture);
        }, score, sliderUpdateDuration).SetEase(Ease.OutQuad).SetTarget(balloonScoreText).ToTask();
        if (!this.IsPresent())
            return;
        panelCanvasGroup.Interactable = true;
        scoreBalloon?.SetActive(!AllGoalsRedeemed);
    }

    /// <summary>Every step has an equal share of the slider, whatever the points between them.</summary>
    public int GetSliderMax()
    {
        var steps = DataModel.PersonalGoalsSteps;
        return steps.Count * steps.Zip(steps.Skip(1), static (step, next) => next.unlockPoints - step.unlockPoints).DefaultIfEmpty().Max();
    }

    public int GetSliderValue(int score)
    {
        var steps = DataModel.PersonalGoalsSteps;
        var (share, previous, value) = ((int)slider.MaxValue / Math.Max(1, steps.Count), 0, 0);
        foreach (var step in steps)
        {
            if (score < step.unlockPoints)
                return step.unlockPoints == previous ? value : value + share * (score - previous) / (step.unlockPoints - previous);
            (value, previous) = (value + share, step.unlockPoints);
        }

        return value;
    }

    protected virtual void InstantiatePrizes()
    {
        prizesList.Clear();
        prizeContainer.Clear();
        var count = DataModel.PersonalGoalsSteps.Count;
        for (var i = 1; i <= count; i++)
        {
            var prize = prizeTemplate(prizeContainer);
            prize.RectTransform!.AnchorMin = prize.RectTransform.AnchorMax = new Vector2((float)i / count, 0.5f);
            prizesList.Add(prize.GetComponent<ClubWarPersonalPrizeController>()!);
        }
    }

    protected virtual void InitializePrize(
        ClubWarPersonalPrizeController prize, PrizeState state, TowerClubWarPersonalGoalStep step, RewardAmount[] rewards) =>
        prize.Initialize(DataModel, state, step, rewards);

    protected override void OnEnable()
    {
        ClubWarPanelController.onTowerSelected += HideGoalsPanel;
        ClubWarPanelController.onTowerSelected += HideWarPrizeBalloon;
    }

    protected override void OnDisable()
    {
        ClubWarPanelController.onTowerSelected -= HideGoalsPanel;
        ClubWarPanelController.onTowerSelected -= HideWarPrizeBalloon;
    }

    void ShowWarPrize()
    {
        var prizes = DataModel.WarWonVgPrize;
        foreach (var (index, view) in personalGoalCurrencies.Index())
            view.Fill(prizes.ElementAtOrDefault(index)?.id ?? "", 0);
        balloonTransform?.SetSize(Axis.Horizontal, prizes.Length < 3 ? 240 : 360);
    }

    void HideGoalsPanel(ClubWarTower? tower) => HideGoalsPanel();

    void HideWarPrizeBalloon(ClubWarTower? tower) => HideWarPrizeBalloon(0);
}
