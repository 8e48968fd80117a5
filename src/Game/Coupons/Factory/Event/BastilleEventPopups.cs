using Harbinet.Ads;
using Harbinet.Events;
using Harbinet.Home;

namespace Zivazo;

/// <param name="recipeAskingVideo">The press that is to be faster.</param>
public sealed record BastilleEventVideoContext(ConversionSystemRecipe recipeAskingVideo) : ISceneContext;

/// <summary>A video takes off half the time that a press needs.</summary>
public sealed class BastilleEventVideoSceneController : PopupSceneController
{
    public const string SceneName = "BastilleEventVideoPopup";

    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;

    ConversionSystemRecipe? recipe;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not BastilleEventVideoContext { recipeAskingVideo: var asking })
            return;
        recipe = asking;
        var (ready, closing) = (asking.TimeForRedeem, couponFactoryDataGetter.PlayabilityInterval.To);
        LeaveAt(ready < closing ? ready : closing);
    }

    /// <summary>After the video.</summary>
    public void OnVideoButtonPressed()
    {
        if (recipe is { recipeId.Length: > 0 })
            couponFactoryDataGetter.WatchVideo(recipe.recipeId, _ => ServiceLocator.NavigationSystem.EnqueueNavigationBack());
    }
}

[Scene(BastilleEventVideoSceneController.SceneName)]
sealed class BastilleEventVideoScene : PopupScene<BastilleEventVideoSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(BastilleEventVideoSceneController popup) => NoticePanel(
        Picture("factory/press-medium-working").Scaled(0.94f).At(new Vector2(0.5f, 1), 0, -436),
        "coupon_factory_faster_title".GetLocalization(), popup.Close,
        NoticeText("coupon_factory_faster_text".GetLocalization()),
        SunButton("watch_video".GetLocalization(), icon: ExpressTicketDataModel.videoIcon)
            .WithVideo(VideoType.CouponFactoryReduceTime, popup.OnVideoButtonPressed, static () => { }).Named("watch"));
}

/// <summary>The event is over: what is left of its items becomes coins.</summary>
public sealed class BastilleEventConcludedSceneController : PopupSceneController
{
    public const string SceneName = "BastilleEventConcludedPopup";

    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;
    public Transform balloon = null!, backgroundContainer = null!, foxSocket = null!;
    public TextLabel[] ingredientTexts = [];
    public Image[] ingredientImages = [];
    public TextLabel coinText = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        var look = CouponFactory.Current;
        foreach (var (index, item) in couponFactoryDataGetter.ItemInventory.Take(ingredientTexts.Length).Index())
        {
            ingredientTexts[index].Text = $"{item.Quantity}";
            ingredientImages[index].Sprite = look?.PictureOf(item.imageId);
        }

        ShowWorth();
        // What is known of it may be from before the last match.
        couponFactoryDataGetter.ReloadData(_ => ShowWorth(), showBlackOverlay: false);
        Tweens.Kill(balloon);
        balloon.SceneObject.SetActive(true);
        balloon.LocalScale = Vector3.One;
        balloon.TweenPunchScale(new Vector3(0.15f), 0.2, 0, 0).SetDelay(1).SetEase(Ease.OutBack);
        if (backgroundContainer.ChildCount > 0 || look is null)
            return;
        look.concluded?.Build(backgroundContainer);
        look.foxTemplate?.Build(foxSocket);
    }

    public void OnRedeemButtonPressed() => PrizeClaim.Run(this, couponFactoryDataGetter.RedeemRemaining,
        static _ => ServiceLocator.NavigationSystem.EnqueueNavigation(HomePanelController.SceneName));

    void ShowWorth()
    {
        if (this.IsPresent())
            coinText.Text = CoreEngineFormatter.FormatNumber(couponFactoryDataGetter.CoinValueOfItems);
    }
}

[Scene(BastilleEventConcludedSceneController.SceneName)]
sealed class BastilleEventConcludedScene : PopupScene<BastilleEventConcludedSceneController>
{
    const int Items = 4;

    protected override PopupShape? Shape => PopupShape.OfHeight(1180);

    protected override Element Content(BastilleEventConcludedSceneController popup) =>
        PopupPanel("coupon_factory_over_title".GetLocalization(), popup.Close, false,
            Area(
                Area().Do(built => popup.backgroundContainer = built.Transform),
                Window(Point().Scaled(0.82f).At(new Vector2(0.5f, 0), -230).Do(built => popup.foxSocket = built.Transform)).Inset(6),
                Balloon("left", hot: false, Text("coupon_factory_over_text".GetLocalization(), 32, wrap: true).Inset(10))
                    .Size(430, 230).At(new Vector2(1, 0.5f), -246, 40).Do(built => popup.balloon = built.Transform)).Top(540, 92, 54),
            Area([.. Enumerable.Range(0, Items).Select(index => Item(popup).Part(Axis.Horizontal, index, Items, 16))]).Top(190, 656, 54),
            IconAndText("icons/coin", 74, null, Text("", 60, weight: FontWeight.ExtraBold).Out<TextLabel>(label => popup.coinText = label))
                .Top(90, 872, 54),
            SunButton("event_collect".GetLocalization(), popup.OnRedeemButtonPressed, size: Theme.MainButtonText).Named("collect")
                .Bottom(130, 56, 160));

    static Element Item(BastilleEventConcludedSceneController popup) => Well(
        Picture("factory/paper").Size(104, 104).At(new Vector2(0.5f, 1), 0, -70)
            .Out<Image>(image => popup.ingredientImages = [.. popup.ingredientImages, image]),
        Text("", 36, weight: FontWeight.ExtraBold).Bottom(50, 12, 8)
            .Out<TextLabel>(label => popup.ingredientTexts = [.. popup.ingredientTexts, label]));
}
