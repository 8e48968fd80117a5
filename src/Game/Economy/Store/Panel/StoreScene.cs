using Harbinet.FTUE;
using Harbinet.Home;
using Zivazo.StoreV2;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Store.StoreV3;

[Scene(StorePanelControllerV3.SceneName)]
sealed class StoreScene : PanelScene<StorePanelControllerV3>
{
    const float Gap = 16;

    /// <summary>What shows of the awning below the bar.</summary>
    const float AwningHeight = 58;

    static float BarHeight => ScreenShape.IsLandscape ? 142 : 172;

    protected override void SetUp(StorePanelControllerV3 store)
    {
        (store.showMenuBar, store.enableNavigationFromBar) = (true, true);
        store.visibilityP = store.visibilityL = InfoBarVisibility.CompleteShowShifted;
        store.sceneBundles = [BundleGroup.StoreConfig];
        store.homeOfferSectionTemplate = Carousel();
    }

    protected override Element Content(StorePanelControllerV3 store) => Area(
        Fill(Theme.Scrim.WithAlpha(0.4f)),
        Shelves(store).Shaped(static (rect, _) => rect.Stretch(top: BarHeight)),
        Awning().Shaped(HangAwning),
        // The third counter takes the place of the game's name.
        Area(Picture("table/logo").In(new(0.5f, 1, Scale: 0), new(0.5f, 1, 0, -76, 0.42f))).With<FeatureBlocker>(static it =>
            (it.featureId, it.gameObjectsForDisabled) = (nameof(FeatureBlockList.coupons), [it.Transform.GetChild(0).SceneObject])),
        // A toast at the very top would hide the counters just as a purchase flies to them.
        Point().At(new Vector2(0.5f, 1), 0, -BarHeight - 90)
            .Do(built => store.toastPosPortrait = store.toastPosLandscape = built.RectTransform),
        DialogLayer().With<StoreConfirmPopupController>(it => store.confirmPopupController = it)
    ).With<FirstStepView>(static it => it.step = FirstStepIds.ShowStore);

    static Element Shelves(StorePanelControllerV3 store) => Area(
        ScrollView(Axis.Vertical, Gap,
            CreamButton("store_restore".GetLocalization(), store.RestorePurchases)
                .Layout(height: 110).Hidden().Do(built => store.restoreButton = built),
            Information().Hidden().Do(built => store.infoObj = built)
        ).Named("shelves").Out<ScrollRect>(list => (store.scroll, store.scrollViewContent) = (list, list.Content!))
            .Shaped(static (list, _) => Pad(list.GetComponent<ScrollRect>()!.Content!, Theme.Margin))
            .With<StoreSectionReceiverV3>(it => (store.sectionReceiver, it.scrollRect) = (it, store.scroll)),
        Column(Gap / 2).Named("side").Shaped(static (side, _) => Pad(side, 0)),
        Picture("hosts/odeline-pointing").Named("hostess").At(new Vector2(0.5f, 0), -690, 70, new Vector2(0.5f, 0)).Scaled(0.76f).Hidden()
    ).Do(built => store.columns = built.AddComponent<StoreColumns>(it =>
    {
        (it.list, it.side, it.hostess) = (store.scroll, (RectTransform)built.Transform.GetChild(1), built.Find("hostess")!);
        it.last = [store.restoreButton, store.infoObj];
    }));

    /// <summary>The columns begin below the awning and end above the menu, and scroll under both.</summary>
    static void Pad(RectTransform column, float sides)
    {
        var group = column.GetComponent<VerticalLayoutGroup>()!;
        group.ChildAlignment = ChildAlignment.UpperCenter;
        group.Padding = new Padding(left: (int)sides, right: (int)sides, top: (int)(AwningHeight + Gap), bottom: (int)MenuLook.Height + 44);
    }

    static Element Awning() => Area(
        Picture("store/awning").Bottom(80)
            .Out<Image>(static cloth => (cloth.ImageType, cloth.PixelsPerUnitMultiplier) = (ImageType.Tiled, 190 / 80f)),
        Fill(Color.Hex("0A1C2E")).Fill(bottom: AwningHeight).Blocking(),
        Fill(Color.Hex("E2A53C")).Bottom(4, AwningHeight - 2));

    static void HangAwning(RectTransform awning, bool isWide)
    {
        (awning.AnchorMin, awning.AnchorMax, awning.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        (awning.SizeDelta, awning.AnchoredPosition) = (new Vector2(0, BarHeight + AwningHeight), Vector2.Zero);
    }

    static Element Information() => DarkPlate(
        Icon("glyphs/info", 56, Theme.Mist).At(new Vector2(0, 0.5f), 72),
        WhiteText("store_info_title".GetLocalization(), 32, align: TextAlignment.CapitalLeft).Fill(132, 60, 24, 16),
        Text("store_info_text".GetLocalization(), 28, Theme.Mist, align: TextAlignment.CapitalLeft).Fill(132, 16, 24, 60)
    ).Layout(height: 124).Named("information");

    static Element Carousel() => parent =>
    {
        var built = Area().Named("carousel")
            .Shaped(static (rect, isWide) => rect.SceneObject.GetOrAdd<LayoutElement>().PreferredHeight = isWide ? 568 : 360)(parent);
        var carousel = built.AddComponent<HomeOfferSection>();
        built.Transform.Build(
            Area(Area().Out<RectTransform>(offers => carousel.container = offers)).Fill(bottom: 36).Blocking().Named("offers")
                .With<SceneSlideDirectionInputReceiver>(swipes =>
                {
                    carousel.scrollInputReceiver = swipes;
                    swipes.slideLeft.AddListener(carousel.SetPreviousOffer);
                    swipes.slideRight.AddListener(carousel.SetNextOffer);
                }),
            Area(
                Arrow(0, carousel.SetPreviousOffer).Named("previous offer").Out<Button>(it => carousel.leftBtn = it),
                Arrow(1, carousel.SetNextOffer).Mirrored().Named("next offer").Out<Button>(it => carousel.rightBtn = it),
                Row(0).Bottom(28).With<StoreOfferCirclesHandler>(dots =>
                {
                    (carousel.circleHandler, dots.pointTemplate) = (dots, Icon("ui/confetti-dot", 36));
                    (dots.hightlightedColor, dots.nonHightlightedColor) = (Theme.Sun, Color.White.WithAlpha(0.4f));
                }),
                Text("", Theme.SmallestText, Theme.Mist, align: TextAlignment.CapitalRight).Bottom(28, 0, 24).Named("position")
                    .Out<TextLabel>(it => carousel.currentElement = it)
            ).Do(header => carousel.header = header));
        return built;
    };

    static Element Arrow(float side, Action pressed) =>
        RoundButton("cream", "glyphs/back", pressed, 76).At(new Vector2(side, 0.5f), side == 0 ? 12 : -12, 18);
}
