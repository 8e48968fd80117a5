using Harbinet.Home;

namespace Harbinet.Restaurant;

/// <summary>The ways from the tower to the market, the pantry and the explanation, and to the tower's other end.</summary>
public sealed class TowerHeader : Component
{
    SceneObject newGoods = null!, noNewGoods = null!;
    TimerController marketTimer = null!;
    BarFillerV2 pantryBar = null!, fullPantryBar = null!;
    TextLabel pantryAmount = null!;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public static Element Build(FoodPalacePanelController screen) => Driven<TowerHeader>(header => Area(
        WayTo(MarketPopupController.SceneName, "restaurant_market", "icons/market", Area(
                WhiteText("market_reload".GetLocalization(), 30, align: TextAlignment.CapitalLeft, color: Theme.Sun).Size(240, 40)
                    .In(new(0, 0.5f, 240, -20), new(0, 0.5f, 314, -22)).Do(built => header.newGoods = built),
                Area(
                    IconAndText("glyphs/clock", 28, Theme.Sun, WhiteText("", Theme.BodyText, color: Theme.Sun), gap: 8).Size(200, 44)
                        .Named("timer").Out<HorizontalLayoutGroup>(static row => row.ChildAlignment = ChildAlignment.MiddleLeft)
                        .With<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers)
                        .Out<TimerController>(timer => header.marketTimer = timer).In(new(0, 0.5f, 220, -20), new(0, 0.5f, 294, -46)),
                    WhiteText("market_next_delivery".GetLocalization(), 26, align: TextAlignment.CapitalLeft, color: Theme.Mist)
                        .Size(270, 34).At(new Vector2(0, 0.5f), 329, -6)
                        .Shaped(static (rect, isWide) => rect.LocalScale = new Vector3(isWide ? 1 : 0))
                ).Do(built => header.noNewGoods = built)))
            .Either(static it => it.Box(36, 172, 380, 98), static it => it.Box(36, 168, 504, 200)),
        WayTo(StoragePopupController.SceneName, "restaurant_pantry", "icons/pantry", Area(
                WhiteText("", 28, FontWeight.Bold, color: Theme.Mist).In(new(1, 0.5f, -75, 20), new(0, 0.5f, 269, -8))
                    .Out<TextLabel>(label => header.pantryAmount = label)
                    .Shaped((label, isWide) => (label.SizeDelta, header.pantryAmount.Alignment) =
                        isWide ? (new Vector2(150, 40), TextAlignment.CapitalLeft) : (new Vector2(108, 40), TextAlignment.CapitalRight)),
                Area(
                    ProgressBar(0, onDark: true).Fill().Out<BarFillerV2>(bar => header.pantryBar = bar),
                    ProgressBar(0, color: "sun", onDark: true).Fill().Out<BarFillerV2>(bar => header.fullPantryBar = bar)
                ).Size(262, 30).In(new(0, 0.5f, 250, -22), new(0, 0.5f, 326, -50)),
                Picture("ui/name-coral").Size(110, 46).Containing(WhiteText("restaurant_full".GetLocalization(), 24).Fill(8, 2, 8, 0))
                    .Named("full").At(new Vector2(1, 1), -40, 14).Hidden()))
            .Do(static built => built.AddComponent<PantryFullLabelActivator>(it => it.target = built.Find("full")!))
            .Either(static it => it.Box(432, 172, 396, 98), static it => it.Box(36, 385, 504, 200)),
        RoundButton("cream", "glyphs/info", null, 92).Named("about the restaurant").In(new(0, 1, 890, -223), new(0, 1, 84, -657))
            .With<LoadBundleSceneButton>(static it => it.BundleGroupType = BundleGroup.Info).With<FoodPalaceV2InfoButton>(),
        RoundButton("cream", "glyphs/up", null, 92).Named("other end").In(new(0, 1, 998, -223), new(0, 1, 195, -657))
            .With<FoodPalaceNavigationButtonController>(it =>
                (it.scrollRect, it.arrowImg) = (screen.scroll, it.SceneObject.Find("Face")!.Transform.GetChild(0)))
            .Do(static built => built.GetComponent<Button>()!.OnClick.AddListener(
                built.GetComponent<FoodPalaceNavigationButtonController>()!.OnButtonClick))));

    static Element WayTo(string scene, string titleKey, string picture, Element state) => Area(Area(
            DarkPlate(),
            Icon(picture, 84).In(new(0, 0.5f, 60, 2), new(0, 0.5f, 104, 0, 1.55f)),
            WhiteText(titleKey.GetLocalization(), 33, align: TextAlignment.CapitalLeft).Size(220, 46)
                .In(new(0, 0.5f, 230, 20), new(0, 0.5f, 330, 36, 1.24f)),
            state).Named("Face"))
        .Named(titleKey).Pressable(() => ServiceLocator.NavigationSystem.NavigateImmediate(scene));

    protected override void OnEnable()
    {
        Palace.DataUpdated += Refresh;
        ListenWhileEnabled(marketTimer.OnEndTimer, ShowMarket);
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        Refresh(this, EventArgs.Empty);
    }

    protected override void OnDisable()
    {
        Palace.DataUpdated -= Refresh;
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now == SceneObject.Scene)
            Refresh(this, EventArgs.Empty);
    }

    void Refresh(object? sender, EventArgs change)
    {
        var (held, size) = (Palace.TotalIngredients(), Palace.ConfigPantrySize);
        pantryAmount.Text = $"{held} / {size}";
        pantryBar.SceneObject.Transform.Parent!.SceneObject.SetActive(held < size);
        fullPantryBar.SceneObject.Transform.Parent!.SceneObject.SetActive(held >= size);
        pantryBar.UpdateGraphic(held, size);
        fullPantryBar.UpdateGraphic(held, size);
        ShowMarket();
    }

    void ShowMarket()
    {
        var change = Palace.NextMarketRefresh();
        var isWaiting = change > ServiceLocator.NowProvider.UtcNow;
        newGoods.SetActive(!isWaiting);
        noNewGoods.SetActive(isWaiting);
        if (isWaiting)
            marketTimer.CountDownTo(change);
    }
}
