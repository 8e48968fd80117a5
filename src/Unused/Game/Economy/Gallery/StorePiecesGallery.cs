using Zivazo.StoreV2;

namespace Harbinet.Economy;

/// <summary>The small pieces of the older store that none of its sections uses.</summary>
[Scene("Gallery.StorePieces")]
sealed class StorePiecesGallery : ScreenScene
{
    static readonly (string Name, string Picture, int News)[] Sections =
        [("Offers", "store/offer-starter", 2), ("Coins", "store/coins-5", 0), ("Chests", "chests/ruby", 1)];

    static readonly string[] Phrases =
    [
        "terms_welcome", "clip_coinche_double", "match_reconnect_sure_title", "quit_title", "inactivity_popup_title", "bidding_take_clubs",
        "match_reconnect_no", "lesson_score_title", "coupon_how_many", "warning_excl",
    ];

    protected override Element Content() => Area(
        Backdrop("table/room"),
        DarkPlate(
            Area([.. Sections.Select(Goods)]).Fill(0, 140, 0, 100),
            Sparkle().Fill(160, 140, 160, 100),
            Lie().Top(56, 30, 40),
            WideRow(16, [.. Sections.Select(Shortcut)]).Bottom(88, 36, 36)
        ).Size(880, 700).In(new(0.5f, 0.5f, 0, 430), new(0.5f, 0.5f, -465, 90)).Do(static shop => Choose(shop, Sections[0].Name)),
        PaperPanel(Text("Chat pack", Theme.TitleText, weight: FontWeight.ExtraBold).Top(60, 30, 44), ChatPack().Fill(44, 52, 44, 110))
            .Size(880, 700).In(new(0.5f, 0.5f, 0, -320), new(0.5f, 0.5f, 465, 90)),
        WideRow(Theme.ButtonGap,
            TealButton("Chest odds").With<StoreChestLink>(static link => link.url = "https://example.org/chests"),
            CreamButton("Store error").Out<Button>(static button => button.OnClick.AddListener(() => ShowError(button.Transform.Root)))
        ).Size(880, 120).In(new(0.5f, 0.5f, 0, -780), new(0.5f, 0.5f, 0, -380)));

    static Element Goods((string Name, string Picture, int) section) =>
        Area(Icon(section.Picture, 320).At(new Vector2(0.5f))).Named(section.Name).With<StoreActivableObject>();

    static Element Shortcut((string Name, string, int News) section) => Picture("ui/pill-dark")
        .Named($"To {section.Name}").Layout(0, flexibleWidth: 1).With<StoreShortcut>(tab =>
        {
            (tab.unselectedFontSize, tab.selectedFontSize) = (32, 38);
            tab.Transform.Build(
                Picture("ui/pill-sun").Fill().Do(built => tab.selectedOverlay = built),
                Text(section.Name, 38, weight: FontWeight.ExtraBold).Fill(20, 4, 20).Out<TextLabel>(label => tab.titleText = label),
                Badge("").Size(52, 52).At(Vector2.One, -18, -6)
                    .Do(built => tab.counterObject = built).Out<TextLabel>(label => tab.counterValueText = label));
            tab.SetCounter(section.News);
        })
        .Pressable<StoreShortcut>(tab =>
        {
            var screen = tab.Transform.Root.SceneObject;
            Choose(screen, section.Name);
            screen.GetComponentInChildren<ParticleSystem>()!.Emit(14);
        });

    static void Choose(SceneObject shop, string section)
    {
        foreach (var tab in shop.GetComponentsInChildren<StoreShortcut>(includeInactive: true))
            tab.Selected = tab.titleText.Text == section;
        foreach (var goods in shop.GetComponentsInChildren<StoreActivableObject>(includeInactive: true))
            goods.OnDataReceived([new ActivableObjectID(section)]);
    }

    /// <summary>Greets the chosen goods, however wide their place is.</summary>
    static Element Sparkle() => Area().With<ParticleSystemResizer>(static resizer =>
    {
        (resizer.byWidth, resizer.scaleByWidth) = (true, AnimationCurve.Linear((0, 0), (1000, 4)));
        resizer.particleTransform = Area()(resizer.Transform).AddComponent<ParticleSystem>(static stars =>
        {
            (stars.Sprite, stars.StartColor, stars.SortingOrder) = (Sprites.Get("ui/confetti-star"), Theme.Candle, 1);
            stars.PlayWhenEnabled = false;
            stars.Radius = 80;
            stars.Speed = 30;
            stars.Size = 16;
        }).Transform;
    });

    static Element Lie() => WhiteText("", Theme.TitleText).With<OrientationChangedEngineEvent>(static turned =>
    {
        var label = turned.GetComponent<TextLabel>()!;
        turned.toPortrait.AddListener(() => label.Text = "An upright window");
        turned.toLandscape.AddListener(() => label.Text = "A wide window");
    });

    static Element ChatPack() => Window(Area([.. Enumerable.Repeat(Phrase(), 8)]).Top(0))
        .Named("phrases").Do(static list =>
        {
            list.AddComponent<Image>(area => area.Color = Color.Clear);
            list.AddComponent<ScrollRect>(scroll =>
                (scroll.Content, scroll.Horizontal) = (list.Transform.GetChild(0) as RectTransform, false));
            list.AddComponent<ChatPackPreviewUIScroll>(pack => (pack.data, pack.padding) = ([.. Phrases], 12)).ResetElements(true);
        }).WithScrollbar();

    static Element Phrase() => Well(Text("", 36).Fill(24, 0, 24).Named("Chat Pack Preview Text")).Top(96);

    static void ShowError(Transform screen)
    {
        Popup popup = null!;
        void Close() => popup.Close();
        popup = Popup.Open(screen, "Store error popup", static () => NoticeShape, Driven<StoreErrorPopupUI>(error =>
            NoticePanel("maintenance", "warning_excl".GetLocalization(), Close,
                NoticeText("").Out<TextLabel>(label => error.errorDescText = label),
                CoralButton("quit_leave".GetLocalization(), error.QuitApplication)))
            .Out<StoreErrorPopupUI>(static error => error.SetErrorText("RequestError".GetLocalization())), Close);
    }
}
