using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.Economy;
using Harbinet.NewHome;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using static Harbinet.MiniGames.TicketScratchStartEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>Three tickets on a stage, and below them (wide: at their left) how to get more.</summary>
[Scene(SwitchCanvasController.SceneName)]
sealed class TicketsScene : PanelScene<SwitchCanvasController>
{
    const float TabHeight = 92;
    const float StageHeight = 904;
    const float SideWidth = 600;

    static readonly string[] Kinds = ["low", "medium", "high"];

    protected override void SetUp(SwitchCanvasController panel)
    {
        panel.visibilityP = panel.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
        panel.sceneAnimationBehaviour = panel.SceneObject.AddComponent<TicketsPanelAnimation>();
    }

    protected override Element Content(SwitchCanvasController panel)
    {
        var parts = new Parts(panel);
        return Area(
            ScreenTitle("tickets".GetLocalization()),
            Area(
                Area([.. Enum.GetValues<TicketSection>().Select(section => Tab(panel, section).Part(Axis.Horizontal, (int)section, 3, 8))])
                    .Top(TabHeight, side: 48),
                PaperPanel(
                    parts.Shops().Either(
                        static upright => upright.Fill(34, 40, 34, StageHeight + 50),
                        static wide => wide.LeftColumn(SideWidth).Do(static side => side.RectTransform!.OffsetMin = new Vector2(30, 40))
                            .Do(static side => side.RectTransform!.OffsetMax = new Vector2(SideWidth, -28))),
                    parts.Stage().Either(
                        static upright => upright.Top(StageHeight, 26, 26),
                        static wide => wide.Fill(SideWidth + 24, 40, 26, 26))
                ).Fill(top: TabHeight)
            ).Shaped(static (paper, isWide) => paper.Stretch(Theme.Margin, Theme.Margin, Theme.Margin, isWide ? 150 : 190)),
            parts.Overlay()
        ).Do(built => ((TicketsPanelAnimation)panel.sceneAnimationBehaviour!).canvasGroup = built.AddComponent<CanvasGroup>());
    }

    static Element Tab(SwitchCanvasController panel, TicketSection section) => Area().Named("tickets " + Kinds[(int)section])
        .Pressable(() => ServiceLocator.TicketSectionClicked.RaiseEvent(section))
        .With<TicketButtonAnimatorController>(tab =>
        {
            tab.mySection = section;
            panel.sectionButtons.Add(tab);
            tab.Transform.Build(
                Area(Picture("ui/tab").Fill(0, -50, 0, 14), Face(section, Theme.Mist).Fill(14, 0, 14, 16)).Do(built => tab.off = built),
                Area(Picture("ui/tab-active").Fill(0, -50), Face(section, Color.White).Fill(14, 0, 14, 4)).Hidden()
                    .Do(built => tab.on = built),
                Badge("").Size(60, 60).At(Vector2.One, -18, -8).Do(built => tab.counter = built)
                    .Out<TextLabel>(label => tab.counterText = label));
        });

    static Element Face(TicketSection section, Color color) => IconAndText($"icons/scratch-{Kinds[(int)section]}", 56, null,
        WhiteText($"scratch_{Kinds[(int)section]}".GetLocalization(), 32, color: color), gap: 10);

    /// <summary>The panel's parts know each other, so they are built in this order: the shops, the stage, what lies over both.</summary>
    sealed class Parts(SwitchCanvasController panel)
    {
        readonly TicketView[] tickets = new TicketView[3];
        TicketVideoRewardButtonDisabler freeVideo = null!;
        SlidingTicketSelection selection = null!;
        TextLabel title = null!;
        Button? smallOffer;
        SceneObject hand = null!;

        public Element Stage() => Kit.Stage("plum",
            Picture("ui/rays", Color.White.WithAlpha(0.12f)).Size(1500, 1500).At(new Vector2(0.5f)),
            Header(),
            Tickets().Shaped(static (row, isWide) =>
            {
                row.AnchorMin = row.AnchorMax = new Vector2(0.5f);
                row.LocalScale = isWide ? new Vector3(0.76f, 0.76f, 1) : new Vector3(0.84f, 0.84f, 1);
                row.AnchoredPosition = new Vector2(0, isWide ? -42 : -46);
            }),
            NoTicket(),
            Area([.. Enum.GetValues<TicketSection>().Select(NewSymbols)]).Bottom(100, 22, 30));

        /// <summary>What is above, and what is chosen.</summary>
        Element Header() => Driven<TicketPrizeController>(it => Area(
            Fill(Theme.Night.WithAlpha(0.42f)).Shaped(static (band, isWide) => Band(band, isWide ? 76 : 168, 0)),
            WhiteText("scratch_win_up_to".GetLocalization(), 30, FontWeight.SemiBold).Shaped(static (text, isWide) =>
            {
                (text.AnchorMin, text.AnchorMax) = isWide ? (new Vector2(0.5f, 1), new Vector2(0.5f, 1)) : (new Vector2(0, 1), Vector2.One);
                (text.OffsetMin, text.OffsetMax) =
                    isWide ? (new Vector2(-350, -72), new Vector2(-130, -4)) : (new Vector2(0, -66), new Vector2(0, -18));
            }),
            Row(56,
                WhiteText("", 62, color: Color.Hex("FFD966")).Out<TextLabel>(label => it.coinsText = label),
                WhiteText("", 62, color: Color.Hex("FFD966")).Out<TextLabel>(label => it.tokensText = label)
            ).Shaped(static (row, isWide) =>
            {
                (row.AnchorMin, row.AnchorMax) = isWide ? (new Vector2(0.5f, 1), new Vector2(0.5f, 1)) : (new Vector2(0, 1), Vector2.One);
                (row.OffsetMin, row.OffsetMax) =
                    isWide ? (new Vector2(-120, -74), new Vector2(400, -2)) : (new Vector2(0, -158), new Vector2(0, -66));
            }),
            WhiteText("scratch_choose".GetLocalization(), 46).Shaped(static (text, isWide) => Band(text, 60, isWide ? 84 : 186))
                .Out<TextLabel>(label => it.chooseText = title = label)));

        static void Band(RectTransform band, float height, float down)
        {
            (band.AnchorMin, band.AnchorMax) = (new Vector2(0, 1), Vector2.One);
            (band.OffsetMin, band.OffsetMax) = (new Vector2(0, -down - height), new Vector2(0, -down));
        }

        Element Tickets() => Point().Named("three tickets").Do(row =>
        {
            var group = row.AddComponent<CanvasGroup>();
            if (panel.sceneAnimationBehaviour is TicketsPanelAnimation animation)
                animation.additionalCanvasGroup = group;
            foreach (var position in Enum.GetValues<TicketPosition>())
                TicketView.Build(position, () => selection.OnPointerClick((int)position)).At(new Vector2(0.5f), ((int)position - 1) * 380)
                    .Out<TicketView>(ticket => tickets[(int)position] = ticket)(row.Transform);
            var prizes = row.AddComponent<TicketInternalPrizeController>(it => (it.tickets, it.freeVideo) = (tickets, freeVideo));
            row.AddComponent<TicketAstrologicalSignSwitch>(it => it.tickets = tickets);
            row.AddComponent<TicketsAudioController>(it => it.audios = [.. tickets.Select(static ticket => ticket.sound)]);
            var graphics = row.AddComponent<TicketGraphicSwitch>(it => (it.tickets, it.group) = (tickets, group));
            panel.stage = row.AddComponent<TicketAnimationEnhancer>(it =>
                (it.tickets, it.graphics, it.prizes) = (tickets, graphics, prizes));
            selection = row.AddComponent<SlidingTicketSelection>(it =>
                (it.tickets, it.stage, it.title, it.premiumSmallIApp) = (tickets, panel.stage, title, smallOffer));
        });

        Element NoTicket() => Driven<CurrentSectionBuyTicketsActivator>(it =>
            DarkPlate(WhiteText("", 40).Fill(24, 0, 24, 0).Out<TextLabel>(label => (it.text, label.Wrapping) = (label, true)))
                .Shaped(static (plate, isWide) =>
                {
                    plate.AnchorMin = plate.AnchorMax = new Vector2(0.5f);
                    (plate.SizeDelta, plate.AnchoredPosition) =
                        isWide ? (new Vector2(820, 76), new Vector2(0, 248)) : (new Vector2(820, 84), new Vector2(0, 234));
                }).Do(built => (it.buyMoreText, it.chooseText) = (built, title.SceneObject)));

        static Element NewSymbols(TicketSection section) => Driven<TicketSectionActivator>(it =>
        {
            it.mySection = section;
            return Area(
                CreamButton("scratch_new_symbols".GetLocalization(), icon: section == TicketSection.Normal ? "icons/video" : null, size: 34)
                    .WithTicketSign().Named("new symbols")
                    .Size(400, 88).At(new Vector2(0, 0.5f), 206).Selling(seller =>
                    {
                        (seller.feature, seller.defaultSuccessToastKey, seller.customSuccessToastKey) = (Feature.Tickets, false, "");
                        seller.OnPurchaseSuccess += _ => ServiceLocator.SwitchAstrologicalSigns.RaiseEventFromVideoButton();
                        it.purchaseButton = seller;
                        if (section == TicketSection.Normal)
                        {
                            seller.costVisualizers = [];
                            return;
                        }

                        var price = seller.costVisualizers[0];
                        (price.preLocKey, price.textFormat, price.reverseElementsOnFormat) = ("scratch_new_symbols", "{0}  {2} {1}", false);
                        seller.SceneObject.AddComponent<TicketTokenButtonDisabler>(lack =>
                            (lack.purchaseButton, lack.ticket) = (seller, section == TicketSection.Premium
                                ? Harbinet.Economy.CurrencyType.ScratchTicketMedium
                                : Harbinet.Economy.CurrencyType.ScratchTicketHigh));
                    }),
                WhiteText("scratch_symbols_hint".GetLocalization(), 30, FontWeight.SemiBold, TextAlignment.CapitalLeft)
                    .Fill(430, 0, 10, 0));
        });

        public Element Shops() => Area(LowShop(), Shop(TicketSection.Premium, Packs(TicketSection.Premium)), HighShop());

        Element LowShop() => Driven<LowTicketSectionActivator>(it => Area(
            Well(
                Area(
                    Text("", 30, align: TextAlignment.CapitalLeft).Top(46, 18, 30).Out<TextLabel>(label => it.lowTicketsMessage = label),
                    ProgressBar(0, 10, format: "{0} / {1}").Bottom(52, 24, 30)
                        .Out<BarFillerV2>(bar => it.SceneObject.AddComponent<ButtonPlayFreeTicketBar>(free => free.barFiller = bar))
                        .Out<TextLabel>(static label => label.FontSize = 28),
                    Icon("icons/scratch-low", 92).At(new Vector2(1, 0), -22, 50)
                ).Named("play for a ticket").Pressable(it.OnGetFreeTicketClicked)
                    .Do(free => (it.freeTicketButton = free.GetComponent<Button>()!).TargetGraphic =
                        free.Find("scratch-low")!.GetComponent<Image>())
                    .Fill(0, 0, 214, 0),
                TealButton("+1", icon: "icons/video", size: 40).WithTicketSign().Named("piece for a video")
                    .Size(184, 98).At(new Vector2(1, 0.5f), -108).Do(button =>
                    {
                        var video = button.AddComponent<PurchaseButtonV2>(static seller =>
                            (seller.purchasableId, seller.feature, seller.turnOffIfNotAvailable) = ("ticketPiece", Feature.Tickets, false));
                        video.OnPurchaseSuccess += _ => panel.OnVideoRewardAddMatch();
                        freeVideo = button.AddComponent<TicketVideoRewardButtonDisabler>(free => free.videoRewardButton = video);
                        it.advButton = button.GetComponent<Button>()!;
                        it.advButton.OnClick.AddListener(freeVideo.Press);
                    })
            ).Top(158),
            Packs(TicketSection.Normal).Fill(top: 178)));

        static Element Shop(TicketSection section, Element content) => Driven<TicketSectionActivator>(it =>
        {
            it.mySection = section;
            return content;
        });

        /// <summary>Where money can be spent, one ticket is also sold for that.</summary>
        Element HighShop() => Shop(TicketSection.Super, !Services.Get<ISorvelPurchasing>().TakesMoney() ? Packs(TicketSection.Super) : Area(
            Well(
                Icon("icons/scratch-high", 116).At(new Vector2(0, 0.5f), 84),
                Text("scratch_tickets_one".GetLocalization(1), 38, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                    .Fill(164, 0, 260, 0),
                TealButton("", size: 40).Size(220, 98).At(new Vector2(1, 0.5f), -130).Selling(seller =>
                {
                    seller.purchasableId = "highTicket";
                    SetUp(seller);
                }).Out<Button>(button => smallOffer = button)
            ).Top(158),
            Packs(TicketSection.Super).Fill(top: 178)));

        static Element Packs(TicketSection section) => Driven<TicketPurchaseButtonOffersController>(it =>
        {
            it.section = section;
            var kind = Kinds[(int)section];
            return WideRow(Theme.ButtonGap,
                Pack("icons/scratch-" + kind, isFeatured: false, it.purchaseButtons.Add).Layout(0, flexibleWidth: 1),
                Pack("tickets/pack-" + kind, isFeatured: true, it.purchaseButtons.Add).Layout(0, flexibleWidth: 1));
        });

        static void SetUp(PurchaseButtonV2 seller)
        {
            seller.feature = Feature.Tickets;
            seller.OnPurchasableUpdated += offer => seller.SceneObject.Name = "buy " + offer.id;
            seller.OnPurchaseSuccess += static _ =>
            {
                ScratchTicketHelper.Instance.MissionTicketUpdate();
                ServiceLocator.TicketsBuyText.RaiseEvent();
            };
        }

        static Element Pack(string picture, bool isFeatured, Action<PurchaseButtonV2> sell) => Area().Do(card =>
        {
            HeapPurchasableController heap = null!;
            card.Transform.Build(
                Picture(isFeatured ? "store/card-featured" : "store/card").Fill(),
                HeapPurchasableController.Build(picture, "scratch_tickets").Fill(16, 122, 16, 18)
                    .Out<HeapPurchasableController>(it => heap = it),
                TealButton("", size: 40).Bottom(88, 26, 28).Selling(seller =>
                {
                    SetUp(seller);
                    seller.OnPurchasableUpdated += heap.SetupUI;
                    sell(seller);
                }, asked: isFeatured ? () => (Sprites.Get(picture), heap.GetComponentInChildren<TextLabel>()!.Text) : null));
        });

        /// <summary>Lies over everything while a ticket is out, and the hand over both.</summary>
        public Element Overlay() => Area(
            Fill(Theme.Scrim.WithAlpha(0.82f)).Named("scrim").With<MenuNavigationBlocker>().Do(scrim =>
            {
                var blocker = scrim.GetComponent<MenuNavigationBlocker>()!;
                blocker.stage = panel.stage;
                scrim.GetComponent<Image>()!.RaycastTarget = true;
                scrim.Adjust(it => it.Pressable(blocker.OnOverlayClicked, hitsItself: false).AsGround());
                scrim.GetComponent<Image>()!.Enabled = false;
            }),
            Point().With<Canvas>(static canvas => (canvas.OverrideSorting, canvas.SortingOrder) = (true, 2)).Containing(
                Picture("hosts/hand-cursor").With<ZigzaggingHand>().Hidden().Do(built => hand = built))
        ).Do(overlay =>
        {
            panel.stage.enhancer = overlay.AddComponent<ObjectEnhancer>(it => it.overlay = overlay.Find("scrim")!.GetComponent<Image>());
            overlay.AddComponent<TicketHelpingHandController>(it => it.handAnimator = hand);
            overlay.AddComponent<StrokeFromBeside>(it => it.foil = () => panel.stage.Lifted?.surface);
        });
    }
}
