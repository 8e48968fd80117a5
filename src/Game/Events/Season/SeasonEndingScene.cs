using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>Counts down to the end of the season, dressed by its content pack.</summary>
public sealed class SeasonEndingSceneController : PopupSceneController
{
    public const string SceneName = "SeasonEndingPopup";

    public TimerController timer = null!;
    public TextLabel timerText = null!, topText = null!, botText = null!, couponsText = null!;

    /// <summary>The ribbon's two ends, which can be one picture.</summary>
    public Image ribbonSx = null!, ribbonDx = null!;

    public Image background = null!, dateBox = null!;

    /// <summary>What the season hangs on the popup's top edge.</summary>
    public SceneObject decorationTemplate = null!;

    SeasonEndingContext? _seasonEndingContext;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not SeasonEndingContext season)
            return;
        _seasonEndingContext = season;
        timer.Initialize(season.seasonEnd, reset: true);
        timer.StartTimer(timerText);
        LeaveAt(season.seasonEnd);
        season.ppKey.Value = true;
        couponsText.Text = CoreEngineFormatter.FormatNumber(ServiceLocator.RuzuraDeze?.SeasonalCoupons ?? 0);
        Dress(ServiceLocator.SeasonBundle);
    }

    /// <summary>Where the coupons can still be spent.</summary>
    public void SpendCoupons() => ServiceLocator.NavigationSystem.EnqueueNavigation(EventsPanelController.SceneName);

    void Dress(SeasonBundleDownloader season)
    {
        if (season.BundleConfig?.seasonBundlePopup is not { } look)
            return;
        background.ImageType = season.IsServerBundle ? ImageType.Simple : ImageType.Sliced;
        (background.Sprite, ribbonSx.Sprite, ribbonDx.Sprite, dateBox.Sprite) = (look.background, look.ribbon, look.ribbon, look.dateBox);
        (topText.Color, botText.Color) = (look.topTextColor, look.bottomTextColor);
        if (look.topTemplate is not { } decoration)
            return;
        var holder = decorationTemplate.Transform.Parent!;
        Destroy(decorationTemplate);
        decorationTemplate = decoration.Build(holder);
        decorationTemplate.Transform.SetAsFirstSibling();
        var rect = decorationTemplate.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.UnitY, Vector2.One);
        (rect.SizeDelta, rect.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
    }
}

[Scene(SeasonEndingSceneController.SceneName)]
sealed class SeasonEndingScene : PopupScene<SeasonEndingSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(1000, 150);

    protected override void SetUp(SeasonEndingSceneController popup) => popup.sceneBundles = [BundleGroup.Season];

    protected override Element Content(SeasonEndingSceneController popup) => Area(
        PaperPanel(
            Ribbon("season_ending_title".GetLocalization(), size: 50).Size(680, 130).At(new Vector2(0.5f, 1), 0, -146)
                .Out<Image>(ribbon => popup.ribbonSx = popup.ribbonDx = ribbon),
            Area(
                Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(
                    Picture("ui/stage-teal").Fill().Out<Image>(ground => popup.background = ground),
                    Area(Area().Do(built => popup.decorationTemplate = built)),
                    Picture("ui/glow").Size(560, 420).At(new Vector2(0.5f), 0, 30),
                    Icon("icons/coupon-season", 220).At(new Vector2(0.5f), -70, 40, new Vector2(0.5f)),
                    WhiteText("", 84, align: TextAlignment.CapitalLeft).Size(200, 100).At(new Vector2(0.5f), 160, 40).Named("coupons")
                        .Out<TextLabel>(text => popup.couponsText = text),
                    WhiteText("season_ending_left".GetLocalization(), 30, FontWeight.Bold)
                        .Bottom(44, 92, 20).Out<TextLabel>(text => popup.topText = text),
                    Picture("ui/pill-dark").Size(330, 62).At(new Vector2(0.5f, 0), 0, 54).Out<Image>(box => popup.dateBox = box)
                        .Containing(IconAndText("glyphs/clock", 32, Theme.Sun,
                            WhiteText("", 32).Out<TextLabel>(text => popup.botText = popup.timerText = text)))
                        .With<TimerController>(it => (popup.timer, it.timeFormat) = (it, TimeFormatType.Adaptive4Numbers))),
                Picture("ui/picture-frame").Fill()
            ).Fill(Theme.PanelPadding, 320, Theme.PanelPadding, 230),
            NoticeText("season_ending_text".GetLocalization()).Bottom(100, 196, 70),
            SunButton("season_ending_button".GetLocalization(), popup.SpendCoupons).Named("spend-coupons").Bottom(126, 48, 48)
        ),
        // The paper's top edge runs through the picture's pivot.
        Picture($"events/season-{ServiceLocator.SeasonBundle.CurrentSeasonString}").At(new Vector2(0.5f, 1)).Named("season"),
        RoundButton("coral", "glyphs/close", popup.Close, 92).At(Vector2.One, -20, -12).Named("close"));
}

sealed class SeasonHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddCheck<SeasonEndingAuthority>(CheckPlace.Home, static it =>
        it.loadBundleSceneButton = it.SceneObject.AddComponent<LoadBundleSceneButton>(static button =>
        {
            (button.SceneName, button.BundleGroupType) = (SeasonEndingSceneController.SceneName, BundleGroup.Info);
            button.ShowWaiting = button.PreloadSceneOnEnable = button.UnloadSceneOnDisable = false;
            button.UseContext = true;
        }));
}
