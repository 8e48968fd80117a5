using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.DailyMissionsV2;

/// <summary>How a rank's gift stands.</summary>
/// <param name="GiftOffset">From the stand to the gift.</param>
public sealed record GiftPositionData(Vector2 GiftOffset, Sprite GiftBaseSprite, Sprite Gift, Sprite FullGift);

/// <summary>The week's gift, which mission points fill. Once full, it can be opened, and the next rank takes its place.</summary>
public sealed class WeeklyChestContainer : Component
{
    const double SliderSeconds = 1.5;

    public TextLabel percentageText = null!;
    public Slider slider = null!;
    public RectTransform giftTransform = null!;
    public Ease hideGiftCurve = Ease.InBack;
    public SceneObject sliderPanel = null!, buttonPanel = null!;
    public Image giftBaseImage = null!;
    public MissionsManager manager = null!;
    public TimerController weekTimer = null!;

    /// <summary>The first is for rank 1.</summary>
    public GiftPositionData[] giftPositions = [];

    WeeklyMissionChestData? data;
    int shownRank;

    event Action? SliderFilled;

    /// <summary>The gift can be opened.</summary>
    public event Action? Filled;

    GiftPositionData Look => giftPositions[Math.Clamp(data!.WeeklyChestRank, 1, giftPositions.Length) - 1];

    public void Fill(WeeklyMissionChestData chest)
    {
        UnlinkFields();
        data = chest;
        PlaceGift();
        chest.WeeklyChestTargetScore.Link(ShowScore);
        chest.WeeklyChestCurrentScore.Link(ShowScore);
        weekTimer.CountDownTo(chest.EndDateTime);
    }

    /// <summary>For the button that opens the full gift.</summary>
    public void RedeemChest() => manager.RedeemChest(this, rewards =>
    {
        HideGift();
        var chest = new ChestDataConfig
        {
            league = Math.Max(0, shownRank - 1),
            animatorType = ChestBundleData.AnimatorType.Redeem,
            type = 0,
            containerType = ContainerType.Gift,
            materialName = "Base_Gift_Blue",
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(chest, new PrizeContainer(rewards)) { AfterRedeemDestSceneName = MissionsScene.SceneName });
    });

    protected override void OnEnable() => SliderFilled += CheckCompletion;

    protected override void OnDisable()
    {
        SliderFilled -= CheckCompletion;
        UnlinkFields();
    }

    void UnlinkFields()
    {
        data?.WeeklyChestTargetScore.UnLink(ShowScore);
        data?.WeeklyChestCurrentScore.UnLink(ShowScore);
    }

    /// <summary>The rank that is shown already stays as it is.</summary>
    void PlaceGift()
    {
        if (shownRank == data!.WeeklyChestRank)
            return;
        shownRank = data.WeeklyChestRank;
        (giftBaseImage.Sprite, giftTransform.GetComponent<Image>()!.Sprite) = (Look.GiftBaseSprite, Look.Gift);
        giftTransform.AnchoredPosition = giftBaseImage.RectTransform.AnchoredPosition + Look.GiftOffset;
        giftTransform.LocalScale = Vector3.One;
    }

    void ShowScore(int _)
    {
        var (score, target) = (data!.WeeklyChestCurrentScore.Value, data.WeeklyChestTargetScore.Value);
        percentageText.Text = $"{score} / {target}";
        sliderPanel.SetActive(true);
        buttonPanel.SetActive(false);
        // A new week begins with the same gift, which may still stand there full.
        if (!data.IsFull)
            giftTransform.GetComponent<Image>()!.Sprite = Look.Gift;
        slider.MaxValue = Math.Max(1, target);
        SliderFiller.Fill(slider, Math.Min(score, target), SliderSeconds, () => SliderFilled?.Invoke());
    }

    void CheckCompletion()
    {
        if (data is not { IsFull: true })
            return;
        sliderPanel.SetActive(false);
        buttonPanel.SetActive(true);
        giftTransform.GetComponent<Image>()!.Sprite = Look.FullGift;
        giftTransform.TweenPunchScale(new Vector3(0.12f, 0.12f, 0), 0.5, 3);
        Filled?.Invoke();
    }

    void HideGift() => giftTransform.TweenScale(0, 0.2).SetEase(hideGiftCurve);
}
