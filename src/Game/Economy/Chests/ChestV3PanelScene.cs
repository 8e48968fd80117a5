using Harbinet.Economy;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>Upright the cards rise above the chest; across they stand beside it.</summary>
[Scene(ChestV2Context.SceneName)]
sealed class ChestV3PanelScene : PanelScene<ChestV3PanelController>
{
    static readonly Spot CardsUpright = new(0.5f, 0.5f, 0, 220);
    static readonly Spot CardsAcross = new(0.5f, 0.5f, 400, -70, 0.94f);

    protected override void SetUp(ChestV3PanelController panel)
    {
        panel.backBehaviour = BackBehaviour.Custom;
        panel.registerToNavigationHistory = false;
        panel.sceneBundles = [BundleGroup.NewChestsConfig];
    }

    protected override Element Content(ChestV3PanelController panel) => Area(
        Celebration.Behind(CardsUpright, CardsAcross).Out<Celebration>(it => panel.celebration = it),
        Area(
            Picture("ui/glow").Size(900, 900).Out<Image>(it => panel.chestGlow = it),
            Area().Out<Transform>(it => panel.chestSocket = it),
            Source(CurrencyType.Coins), Source(CurrencyType.Tokens), Source(CurrencyType.SeasonalCoupons),
            Source(CurrencyType.ExpressTicket)
        ).Size(600, 600).In(new(0.5f, 0.5f, 0, -410), new(0.5f, 0.5f, -460, 30, 1.05f)),
        Area(
            Area(
                ScrollView(Axis.Vertical, Theme.GroupGap).Named("Prizes").Out<ScrollRect>(it => panel.prizesScroll = it)
                    .With<FinalRecapPanel>(recap => (panel.finalRecapPanel = recap).content = Centred(panel.prizesScroll.Content!)),
                Area().Out<RectTransform>(it => panel.prizeCardSocket = it),
                Ribbon("", size: 60).Size(720, 150).At(new Vector2(0.5f, 1), 0, 100)
                    .Out<Transform>(it => panel.ribbon = it).Out<TextLabel>(it => panel.prizeText = it)
            ).Size(960, 680).In(CardsUpright, CardsAcross),
            Area(
                WhiteText("chest_tap_to_continue".GetLocalization(), 36, FontWeight.Bold, color: Theme.Mist).Top(60)
                    .With<CanvasGroup>(it => (panel.tapHint = it).Alpha = 0),
                CreamButton("chest_skip_all".GetLocalization(), panel.OnSkipAllPressed).Named("Skip all").Bottom(108, side: 80)
                    .Do(it => panel.skipAllButton = it),
                SunButton("continue".GetLocalization(), panel.GoBack, size: Theme.MainButtonText).Named("Continue").Bottom(126)
                    .Do(it => panel.continueButton = it)
            ).Size(540, 200).In(new(0.5f, 0.5f, 0, -805), new(0.5f, 0.5f, -460, -390))
        ).With<CanvasGroup>(it => panel.stage = it)
    ).Pressable(panel.OnChestPressed).AsGround().OnEnter().Named("Tap to continue").Do(it => panel.skipButton = it.GetComponent<Button>()!);

    static Element Source(CurrencyType currency) => Area().With<CurrencySource>(it => it.type = currency);

    /// <summary>A single row stands in the middle of the window, not at its top.</summary>
    static RectTransform Centred(RectTransform content)
    {
        content.GetComponent<VerticalLayoutGroup>()!.ChildAlignment = ChildAlignment.MiddleCenter;
        content.SceneObject.GetOrAdd<LayoutElement>().MinHeight = 680;
        return content;
    }
}
