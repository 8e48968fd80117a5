using System.Globalization;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Zivazo;

/// <summary>One rung of the ladder: its number, the way to the next, and the chests of the three tracks.</summary>
public sealed class MonthlyPassStep : Component
{
    public const float Height = 204, Gap = 20, RailWidth = 112;

    const float ShineSeconds = 0.7f;

    public Image stepIndexImage = null!, barOver = null!, shine = null!;
    public TextLabel stepLevel = null!;
    public RectTransform rightSide = null!;
    public MonthlyPassNoAdsEnabler noAds = null!;

    public MonthlyPassChest FreeChest { get; private set; } = null!;
    public MonthlyPassChest GoldChest { get; private set; } = null!;
    public MonthlyPassChest ExtraChest { get; private set; } = null!;

    public MonthlyPassStepClientData MonthlyPassStepClientData { get; private set; } = null!;

    public RectTransform StepRect => RectTransform;

    public RectTransform RightSide => rightSide;

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public static Element Build() => Driven<MonthlyPassStep>(step => Area(
        // From the middle of this number to that of the next.
        Kit.Fill(Theme.Teal.WithAlpha(0.45f)).Size(16, Height + Gap).At(new Vector2(0, 0.5f), 46, 0, new Vector2(0.5f, 1)).Named("way"),
        Kit.Fill(Theme.Mint).Size(16, 0).At(new Vector2(0, 0.5f), 46, 0, new Vector2(0.5f, 1)).Out<Image>(bar => step.barOver = bar),
        Area(
            Picture("ui/step-later").Size(84, 88).At(new Vector2(0.5f), pivot: new Vector2(0.5f))
                .Out<Image>(ground => step.stepIndexImage = ground),
            WhiteText("", 36).Out<TextLabel>(number => step.stepLevel = number)
        ).Size(88, 88).At(new Vector2(0, 0.5f), 46).Pressable(step.OnStepIndexClicked).Named("number"),
        MonthlyPassNoAdsEnabler.Build().At(new Vector2(0, 0), 46, 34).Out<MonthlyPassNoAdsEnabler>(sign => step.noAds = sign),
        Area(
            MonthlyPassChest.Build(MonthlyPassChestType.Free).Part(Axis.Horizontal, 0, 3, 18)
                .Out<MonthlyPassChest>(chest => step.FreeChest = chest),
            MonthlyPassChest.Build(MonthlyPassChestType.Paid).Part(Axis.Horizontal, 1, 3, 18)
                .Out<MonthlyPassChest>(chest => step.GoldChest = chest),
            MonthlyPassChest.Build(MonthlyPassChestType.Extra).Part(Axis.Horizontal, 2, 3, 18)
                .Out<MonthlyPassChest>(chest => step.ExtraChest = chest),
            Window(Kit.Fill(Color.White.WithAlpha(0.22f)).Size(90, 0).At(new Vector2(0, 0.5f)).Hidden().Out<Image>(ray => step.shine = ray))
        ).Fill(RailWidth).Do(built => step.rightSide = built.RectTransform!))).Layout(height: Height);

    /// <param name="onImage">Shows what a chest holds.</param>
    /// <param name="onUnblock">The video that opens a lock has been watched.</param>
    /// <param name="wayOn">What else stands between this step and the next.</param>
    public void Fill(MonthlyPassStepClientData step, Action<MonthlyPassChest> onImage, Action<MonthlyPassChest> onUnblock, float wayOn = 0)
    {
        MonthlyPassStepClientData = step;
        var (isCompleted, next) = (step.Is(MonthlyPassStepStatus.Completed), Pass.NextStep(step.StepIndex + 1));
        var isCollected = step.FreeStepIs(MonthlyPassChestStatus.Redeemed);
        stepIndexImage.Sprite = Sprites.Get(isCollected ? "ui/step-done" : isCompleted ? "ui/step-current" : "ui/step-later");
        stepLevel.Text = isCollected ? "" : (step.StepIndex + 1).ToString(CultureInfo.CurrentCulture);
        stepLevel.Color = isCompleted ? Theme.OnSun : Color.White;
        stepLevel.Shadow = isCompleted ? null : stepLevel.Shadow;
        var share = next is null || next.PointsRequired == 0 ? 0 : (float)next.Progress / next.PointsRequired;
        var (way, length) = (SceneObject.Find("way")!, Height + Gap + wayOn);
        way.RectTransform!.SizeDelta = new Vector2(16, length);
        barOver.RectTransform.SizeDelta = new Vector2(16, length * share);
        way.SetActive(next is not null);
        noAds.SceneObject.SetActive(
            Array.Exists(step.PaidRewards, static reward => reward.id.StartsWith("noAds.", StringComparison.Ordinal)));
        FreeChest.Fill(step.FreeRewards, step, Redeem, onImage, onUnblock);
        GoldChest.Fill(step.PaidRewards, step, Redeem, onImage, onUnblock);
        ExtraChest.Fill(step.ExtraRewards, step, Redeem, onImage, onUnblock);
    }

    public void OnFreeChestClicked() => Redeem(FreeChest);

    public void OnPaidChestClicked() => Redeem(GoldChest);

    public void OnExtraChestClicked() => Redeem(ExtraChest);

    /// <summary>Tells how much is missing to a step that isn't reached.</summary>
    public void OnStepIndexClicked()
    {
        var step = MonthlyPassStepClientData;
        if (step.Progress < step.PointsRequired)
            ToastManager.Show(
                "required_pass_points_toast".GetLocalization(step.TotalPointsRequired - Pass.MonthPoints), ToastType.Key, 3.5f);
    }

    public void ShineStep()
    {
        shine.SceneObject.SetActive(true);
        var ray = shine.RectTransform;
        ray.SizeDelta = new Vector2(90, Height);
        ray.AnchoredPosition = new Vector2(-60, 0);
        ray.TweenAnchorPositionX(rightSide.Width + 60, ShineSeconds).OnComplete(() => shine.SceneObject.SetActive(false));
    }

    void Redeem(MonthlyPassChest chest)
    {
        BalloonSystem.BalloonManager.Hide();
        var tier = chest.GetChestIndex();
        PrizeClaim.Run(chest, () => Pass.RedeemChest(MonthlyPassStepClientData.StepIndex, chest.ChestType),
            rewards => NavigateToClubChest(rewards, tier));
    }

    /// <summary>The prizes are the player's already. The chest panel leads back to the pass.</summary>
    public static void NavigateToClubChest(List<RewardAmount> rewards, int tier)
    {
        var chest = new ChestDataConfig
        {
            league = tier, animatorType = ChestBundleData.AnimatorType.Redeem,
            type = ChestBundleData.ChestType.Club, containerType = ContainerType.Chest,
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(chest, new PrizeContainer(rewards)) { AfterRedeemDestSceneName = MonthlyPassSceneController.SceneName });
    }
}
