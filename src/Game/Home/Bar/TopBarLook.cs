using Harbinet.Economy;
using Harbinet.NewHome;
using Harbinet.Notifications;
using Harbinet.Players;
using Harbinet.Support;
using R3;

namespace Harbinet.Home;

/// <summary>The top bar as it is seen: portrait or back button at the left, counters at the right, strips under them.</summary>
public static class TopBarLook
{
    public const float Height = 160;

    const float StripStep = 116;

    public static SceneObject Build(int order)
    {
        var layer = ScreenScene.BuildCanvas("Top bar", order, Area());
        layer.AddComponent<UserInfoBarComponent>(bar =>
        {
            bar.hideableCanvas = layer.AddComponent<HideableCanvas>(it => it._canvas = layer.GetComponent<Canvas>()!);
            layer.Transform.Build(
                Area(
                    Picture("home/bar-shade", Color.White.WithAlpha(0)).Top(200).Out<Image>(shade => bar.backgroundImage = shade)
                        // Across, the game's name stands in the bar.
                        .Shaped(static (shade, isWide) => shade.LocalScale = isWide ? Vector3.Zero : Vector3.One),
                    Profile(bar).At(new Vector2(0, 0.5f), 100, -6).Do(built => bar.profileButton = built),
                    RoundButton("cream", "glyphs/back", static () => ServiceLocator.NavigationSystem.NavigateBackImmediate(), 96)
                        .At(new Vector2(0, 0.5f), 84, -2).Do(built => bar.backButton = built),
                    Driven<SettingsCorner>(corner => Area(
                        Counters(bar)
                            .Do(built => bar.currencyPanelTransform = corner.counters = built.RectTransform!),
                        RoundButton("cream", "glyphs/gear", bar.OnSettingsClick, 88).At(new Vector2(1, 0.5f), -80, -2).Named("bar-settings")
                            .With<HelpDeskNews>().WithBadge(Vector2.One, -12, -12)
                            .Do(built => corner.button = built))).Out<SettingsCorner>(corner => bar.settingsCorner = corner)
                ).Top(Height).Named("bar").Do(built => bar.objectToAnimate = built.RectTransform!),
                Area(Strips(bar)).Fill(top: Height));
        });
        return layer;
    }

    /// <summary>In a narrow window the name gives way to the third counter.</summary>
    static Element Profile(UserInfoBarComponent bar) => Area(Area(
            Picture("ui/pill-dark").Size(270, 84).At(new Vector2(0.5f), 20, 0, new Vector2(0, 0.5f))
                .Named("own-name").Blocking().Containing(
                    WhiteText("", 28, FontWeight.Bold, TextAlignment.CapitalLeft).Verbatim().Top(36, 8).Fill(64, 40, 20, 8),
                    WhiteText("", Theme.SmallestText, FontWeight.Bold, TextAlignment.CapitalLeft, Theme.Sun).Fill(64, 10, 20, 44))
                .With<OwnNamePlate>(),
            PlayerParts.MyPortrait(96)).Named("Face"))
        .Size(128, 128).Named("profile").Pressable(bar.OnProfileClick);

    static Element Counters(UserInfoBarComponent bar) => Row(36,
            Counter(CurrencyType.Coins, 278, bar.OnBuyCoinsClick, it => (bar.coinsCurrencyPanel, bar.buttonCoin) = (it, it.button!)),
            Counter(CurrencyType.Tokens, 214, bar.OnBuyTokensClick, it => (bar.tokensCurrencyPanel, bar.buttonTokens) = (it, it.button!)),
            Counter(CurrencyType.SeasonalCoupons, 200, bar.OnBuySeasonalCouponsClick,
                it => (bar.seasonalCouponsCurrencyPanel, bar.buttonSeasonalCoupon, bar.couponsIcon) = (it, it.button!, it.icon))
                .With<ThirdCounter>(it => bar.thirdCounter = it))
        .Size(0, 84).Out<LayoutGroup>(static row => row.Padding = new Padding(26, 0, 0, 0))
        .With<ContentSizeFitter>(static fitter => fitter.HorizontalFit = FitMode.PreferredSize)
        .At(new Vector2(1, 0.5f), -Theme.Margin, 0, new Vector2(1, 0.5f))
        .With<FeatureBlocker>(it =>
            (it.featureId, it.gameObjectsForEnabled) = (nameof(FeatureBlockList.coupons), [bar.seasonalCouponsCurrencyPanel.SceneObject]));

    static Element Counter(CurrencyType currency, float width, Action topUp, Action<UserCurrencyPanel> take) =>
        UserCurrencyPanel.Counter(currency, topUp).Layout(width, 68).Out(take);

    static Element[] Strips(UserInfoBarComponent bar) =>
    [
        Strip(0, 170,
            Text("", 64).Fill(right: 30).Out<TextLabel>(icon => bar.otherCurrencyIcon = icon),
            Sign("icons/race-donation").Out<Image>(icon => bar.otherCurrencyImage = icon),
            Point().At(new Vector2(0, 0.5f), -30).Do(built => bar.multiplierTagSocket = built.RectTransform!)
        ).Do(built => bar.otherCurrencyContainer = built.RectTransform!),
        Strip(1, 170, Sign("icons/sticker").Do(built => bar.stickersImageTransform = built.RectTransform!))
            .Do(built => bar.stickersContainer = built.RectTransform!),
        Strip(2, 320, UserCurrencyPanel.Counter(CurrencyType.ExpressTicket).Size(220, 68).At(new Vector2(0, 0.5f), 160))
            .Hidden(false).Do(built => bar.expressTicketCurrencyContainer = built.RectTransform!),
        Strip(3, 480,
            Text("", 64).Size(90, 90).At(new Vector2(0, 0.5f), 66).Out<TextLabel>(icon => bar.progressBarIcon = icon), Filler(bar))
            .Do(built => bar.progressBarContainer = built.RectTransform!)
            // Across, the club's requests with their buttons stand there.
            .Shaped(static (strip, isWide) => strip.AnchoredPosition = strip.AnchoredPosition with { Y = isWide ? 0 : -3 * StripStep }),
        Strip(4, 480,
            Sign("icons/pass-point")
                .Containing(WhiteText("", 30, shadow: Theme.Night).Out<TextLabel>(step => bar.monthlyPassStepIndexText = step)),
            Points(points => (bar.monthlyPassSlider, bar.monthlyPassPointsText) = (points.slider, points.text))
        ).Do(built => bar.monthlyPassContainer = built.RectTransform!),
        Strip(5, 480,
            Sign("icons/chest-teal"),
            Points(points => (bar.chestClubSlider, bar.chestClubPointsText) = (points.slider, points.text)),
            Badge("").Size(70, 48).At(new Vector2(0, 1), 14, -6).Out<TextLabel>(text => bar.clubChestEventTagText = text)
                .With<CanvasGroup>(group => bar.tagCanvasGroup = group)
        ).Do(built => bar.clubChestContainer = built.RectTransform!),
    ];

    /// <summary>Its right end lies beyond the window's edge.</summary>
    static Element Strip(int row, float width, params Element[] content) =>
        Area(Picture("ui/plate-dark").Fill(right: -20), Area(content))
            .Size(width - 30, 104).At(Vector2.One, 0, -row * StripStep, Vector2.One)
            .Do(static strip =>
                strip.RectTransform!.AnchoredPosition += new Vector2(UserInfoBarComponent.Off(strip.RectTransform), 0)).Hidden();

    static Element Sign(string icon) => Icon(icon, 80).At(new Vector2(0, 0.5f), 66);

    static Element Points(Action<ScoreBar> take) => ScoreBar.Build().Size(300, 44).At(new Vector2(0, 0.5f), 272).Out(take);

    static Element Filler(UserInfoBarComponent bar) => Picture("ui/progress-track-dark").Size(300, 44).At(new Vector2(0, 0.5f), 272)
        .With<BarFiller>(filler => (bar.progressBarFiller = filler).Transform.Build(
            Window(Picture("ui/progress-mint", Theme.MintUnderWhite).Size(292, 36).At(new Vector2(0, 0.5f), 0, 0, new Vector2(0, 0.5f))
                .Do(built => filler.bar = built.RectTransform)).Inset(4),
            WhiteText("", 26).Out<TextLabel>(text => filler.text = text)));
}

/// <summary>The bar's right end: the counters move aside for the settings button on the screens that have none of their own.</summary>
public sealed class SettingsCorner : WindowFollower
{
    public RectTransform counters = null!;
    public SceneObject button = null!;

    public bool IsShown
    {
        get;
        set
        {
            field = value;
            FindPlace();
        }
    }

    public override void FindPlace()
    {
        button.SetActive(IsShown);
        counters.AnchoredPosition = new Vector2(IsShown ? -144 : -Theme.Margin, 0);
        counters.LocalScale = new Vector3(IsShown || ScreenShape.IsLandscape ? 0.88f : 1);
    }
}

/// <summary>In a narrow window the last counter gives way to the name of a screen, which stands beside the back button.</summary>
public sealed class ThirdCounter : WindowFollower
{
    public bool HasTitleBeside
    {
        get;
        set
        {
            field = value;
            FindPlace();
        }
    }

    public override void FindPlace()
    {
        var isShown = !HasTitleBeside || ScreenShape.HasRoomyBar;
        SceneObject.GetOrAdd<LayoutElement>().IgnoreLayout = !isShown;
        Transform.LocalScale = isShown ? Vector3.One : Vector3.Zero;
    }
}

/// <summary>The player's name and grade beside the portrait, for as long as the counters leave room.</summary>
sealed class OwnNamePlate : WindowFollower
{
    RuzuraDeze? user;
    IDisposable? coupons;
    bool hasCoupons;

    public override void FindPlace() => Transform.LocalScale = hasCoupons && !ScreenShape.HasRoomyBar ? Vector3.Zero : Vector3.One;

    protected override void OnEnable()
    {
        base.OnEnable();
        user = ServiceLocator.RuzuraDeze;
        user?.OnUserDeserialized += Write;
        Write(this, EventArgs.Empty);
        coupons = ServiceLocator.FeatureBlockModel.ObserveFeatureEnabled(nameof(FeatureBlockList.coupons)).Subscribe(isOn =>
        {
            hasCoupons = isOn;
            FindPlace();
        });
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        user?.OnUserDeserialized -= Write;
        coupons?.Dispose();
    }

    void Write(object? sender, EventArgs change)
    {
        if (user is null)
            return;
        var lines = GetComponentsInChildren<TextLabel>(includeInactive: true);
        lines[0].ShowName(user);
        lines[1].Text = PlayerParts.GradeName(user.Grade);
    }
}
