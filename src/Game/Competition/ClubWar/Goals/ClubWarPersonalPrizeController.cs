using System.Globalization;
using BalloonSystem;
using Harbinet.Competition;
using Harbinet.Economy;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

public enum PrizeState
{
    NotRedeemable = 0,
    Redeemed = 1,
    Redeemable = 2,
}

/// <summary>The gift of one personal goal, on the step that it stands on. A tap tells what is in it, or collects it.</summary>
public sealed class ClubWarPersonalPrizeController : Component
{
    const float Faded = 0.4f;

    /// <summary>The gifts' sizes by the steps' ids; all others are small.</summary>
    static readonly Dictionary<string, string> Gifts = new() { ["intermedio"] = "medium", ["avanzato"] = "big" };

    static readonly Dictionary<string, string> Materials =
        new() { ["base"] = "Base_Gift_Blue", ["intermedio"] = "Base_Gift_Red", ["avanzato"] = "Superior_GiftPack" };

    public Image prizeImage = null!, stepSign = null!;
    public SceneObject prizeRaysObj = null!;
    public TextLabel prizeScoreText = null!;
    public TextLabel? levelText;
    public RectTransform balloonTransform = null!;

    TowerClubWarPersonalGoalStep? _goalsStep;
    RewardAmount[] rewardAmounts = [];
    bool isNext;

    public IClubWarDataModel DataModel { get; private set; } = null!;

    /// <summary>Where a lesson points.</summary>
    public RectTransform TutorialBalloonPosition => balloonTransform;

    public PrizeState PrizeState
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>The player is on the way to it.</summary>
    public bool IsNext
    {
        get => isNext;
        set
        {
            isNext = value;
            Show();
        }
    }

    /// <summary>The step lies on the slider, the gift above it.</summary>
    public static Element Build() => Driven<ClubWarPersonalPrizeController>(static prize => Area(
            Area(
                Picture("ui/glow").Size(260, 260).At(new Vector2(0.5f)).Do(rays => prize.prizeRaysObj = rays),
                Icon("chests/gift-small", 170).At(new Vector2(0.5f)).Named("Face").Out<Image>(image => prize.prizeImage = image)
            ).Size(170, 150).At(new Vector2(0.5f), 0, 96).Do(built => prize.balloonTransform = built.RectTransform!).Named("goal")
                .Pressable(prize.OnClick).AsGround().OnlyByClick(),
            Picture("ui/step-later").At(new Vector2(0.5f)).Out<Image>(image => prize.stepSign = image).Containing(
                WhiteText("", 32).Fill(8, 6, 8, 0).Out<TextLabel>(text => prize.prizeScoreText = text))))
        .Size(0, 0);

    public void Initialize(IClubWarDataModel dataModel, PrizeState state, TowerClubWarPersonalGoalStep step, RewardAmount[] rewards)
    {
        (DataModel, _goalsStep, rewardAmounts) = (dataModel, step, rewards);
        ShowGift(Gifts.GetValueOrDefault(step.SpriteId ?? "", "small"));
        prizeScoreText.Text = step.ScoreThreshold.ToString(CultureInfo.InvariantCulture);
        var level = Array.FindIndex(dataModel.PersonalGoalsRuntime?.goals ?? [], goal => goal.thresholdScore == step.ScoreThreshold);
        if (level >= 0)
            levelText?.Text = $"{"Lev".GetLocalization()} {level + 1}";
        PrizeState = state;
    }

    /// <param name="size">Small, medium, big or grand.</param>
    public void ShowGift(string size) => prizeImage.Sprite = Sprites.Get($"chests/gift-{size}");

    /// <summary>The slider has arrived.</summary>
    public void CheckFinalStatus(int currentScore)
    {
        if (_goalsStep is { } step && !DataModel.HasRedeemedPrize(step))
            PrizeState = currentScore < step.ScoreThreshold ? PrizeState.NotRedeemable : PrizeState.Redeemable;
    }

    public void OnClick()
    {
        if (PrizeState == PrizeState.Redeemable)
            Redeem();
        else if (PrizeState == PrizeState.NotRedeemable)
            ShowBalloon();
    }

    /// <summary>There is one balloon at a time, so it takes away the one of another prize.</summary>
    public void ShowBalloon() => BalloonManager.Show(new BalloonParams(balloonTransform, new PrizeContainer(rewardAmounts))
    {
        Orientation = Orientation.Left, ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
    });

    public void HideParticles() => prizeRaysObj.SetActive(false);

    protected override void OnEnable() => ClubWarPersonalGoalsController.onSliderUpdated += CheckFinalStatus;

    protected override void OnDisable() => ClubWarPersonalGoalsController.onSliderUpdated -= CheckFinalStatus;

    /// <summary>Only the older war leaves that to the player.</summary>
    void Redeem()
    {
        if (DataModel is not ClubWarDataGetter getter)
            return;
        PrizeClaim.Run(this, () =>
        {
            var answer = new TaskCompletionSource<RedeemPersonalGoalPrizeResponse>();
            getter.RedeemGoalPrize(_goalsStep, (response, _) => GoalGifts.End(answer, response));
            return answer.Task;
        }, prize =>
        {
            if (prize.Successful)
                GoalGifts.Open(prize.Rewards, Materials.GetValueOrDefault(_goalsStep!.SpriteId ?? "", ""));
        });
    }

    void Show()
    {
        var isRedeemed = PrizeState == PrizeState.Redeemed;
        prizeImage.Color = Color.White.WithAlpha(isRedeemed ? Faded : 1);
        prizeRaysObj.SetActive(PrizeState == PrizeState.Redeemable || isNext);
        stepSign.Sprite =
            Sprites.Get(isRedeemed ? "ui/step-done" : isNext || PrizeState == PrizeState.Redeemable ? "ui/step-current" : "ui/step-later");
        prizeScoreText.Color = isNext || PrizeState == PrizeState.Redeemable ? Theme.OnSun : Color.White;
        // The tick stands in its place.
        prizeScoreText.SceneObject.SetActive(!isRedeemed);
    }
}
