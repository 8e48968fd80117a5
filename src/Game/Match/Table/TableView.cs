namespace ZivazoV2;

/// <summary>
/// Everything that stays on the card table: the room, the table, seats, score board and buttons, and the layers
/// between which the cards move. It puts all of it in place again whenever the window changes.
/// </summary>
public sealed class TableView : WindowFollower
{
    RectTransform shadow = null!;
    RectTransform cloth = null!;
    RectTransform emblem = null!;
    RectTransform rim = null!;
    RectTransform menuButton = null!;
    RectTransform sortButton = null!;
    RectTransform chatButton = null!;
    TurnSign turnSign = null!;
    RectTransform cardPlace = null!;
    ContractPlate contractPlate = null!;
    readonly Dictionary<PlayerID, SeatView> seats = [];

    public TableLayout Layout { get; private set; } = null!;

    /// <summary>Which table of the catalogue it is.</summary>
    public TableLook Look
    {
        get;
        set
        {
            field = value;
            FindPlace();
        }
    } = new("village-square");

    /// <summary>Without one, neither a turn nor the pause after a deal is counted down.</summary>
    public bool HasClock { get; set; } = true;

    public CardsOwner Cards { get; private set; } = null!;
    public HandView Hand { get; private set; } = null!;
    public ScoreBoard Score { get; private set; } = null!;
    public LastTrick LastTrick { get; private set; } = null!;
    public HandNotice Notice { get; private set; } = null!;

    public Purse Purse { get; private set; } = null!;

    /// <summary>
    /// For news from elsewhere, in a window that lies across: in the corner, where it hides neither the partner nor the contract.
    /// </summary>
    public RectTransform ToastPlace { get; private set; } = null!;

    /// <summary>Darkens the table behind declared cards.</summary>
    public BlackOverlayPanelManager Shade { get; private set; } = null!;

    public ShownContract? Contract => contractPlate.Contract;

    /// <summary>Speech balloons and what else floats over the table, below the hand.</summary>
    public Transform Overlay { get; private set; } = null!;

    /// <summary>The bidding lies on the table, below the portraits.</summary>
    public Transform Bids { get; private set; } = null!;

    /// <summary>Panels that belong to the game, such as the bidding.</summary>
    public Transform Panels { get; private set; } = null!;

    /// <summary>Popups over everything.</summary>
    public Transform Popups { get; private set; } = null!;

    public TextLabel ChatCount { get; private set; } = null!;

    /// <summary>What belongs to the chat hangs on its button and moves with it.</summary>
    public Transform ChatButton => chatButton;

    public event Action? MenuPressed;
    public event Action? SortPressed;
    public event Action? ChatPressed;
    public event Action<PlayerID>? SeatPressed;

    public SeatView Seat(PlayerID player) => seats[player];

    public static Element Build(Action<TableView>? take = null) => parent =>
    {
        var table = Area()(parent);
        table.Name = "table";
        var view = table.AddComponent<TableView>(it => it.Compose(table.RectTransform!));
        take?.Invoke(view);
        return table;
    };

    void Compose(RectTransform screen)
    {
        Layout = new TableLayout(screen);
        Shade = SceneObject.AddComponent<BlackOverlayPanelManager>();
        Transform below = null!, onTable = null!, inHand = null!;
        screen.Build(
            Backdrop("table/room"),
            Picture("table/room-pattern").Fill().Out<Image>(static image => image.ImageType = ImageType.Tiled),
            Picture("table/shadow-portrait").Do(built => shadow = built.RectTransform!),
            Picture("table/cloth-portrait").Do(built => cloth = built.RectTransform!),
            Area(Picture("table/emblem-ring"), Picture("table/emblem-star").Size(300, 300)).Size(320, 320)
                .Do(built => emblem = built.RectTransform!),
            Picture("table/rim-portrait").Do(built => rim = built.RectTransform!),
            Picture("ui/card-place").Hidden().Do(built => cardPlace = built.RectTransform!),
            Area().With<LastTrick>(trick => (trick.Layout, LastTrick) = (Layout, trick)),
            Area().Named("fans").Do(built => below = built.Transform),
            Area().Named("trick").Do(built => onTable = built.Transform),
            Area().Named("bids").Do(built => Bids = built.Transform),
            Point().With<ContractPlate>(plate => (plate.Layout, contractPlate) = (Layout, plate)),
            Area().Named("seats").Do(BuildSeats),
            Fill(Theme.Scrim.WithAlpha(0.55f)).Named("shade").Hidden()
                .With<CanvasGroup>(group => (group.BlocksRaycasts, Shade.canvasGroupToFade) = (false, group)),
            Area().Named("overlay").Do(built => Overlay = built.Transform),
            Point().With<Purse>(purse => (purse.Table, Purse) = (this, purse)),
            Area().Named("hand").Do(built => inHand = built.Transform),
            // Over the hand, which the chat's emoji reach into in a narrow window.
            Area(
                ScoreBoard.Build(board => Score = board),
                RoundButton("cream", "glyphs/menu", () => MenuPressed?.Invoke()).Named("menu")
                    .Do(built => menuButton = built.RectTransform!),
                RoundButton("cream", "icons/cards", () => SortPressed?.Invoke()).Named("sort")
                    .Do(built => sortButton = built.RectTransform!),
                RoundButton("teal", "glyphs/chat", () => ChatPressed?.Invoke(), 124).AsSwitch().Named("chat")
                    .Do(built => chatButton = built.RectTransform!)
                    .Containing(Badge("0").Scaled(0.95f).At(new Vector2(0.87f, 0.88f)).Hidden().Out<TextLabel>(label => ChatCount = label)),
                TurnSign.Build().Out<TurnSign>(sign => turnSign = sign)).Named("hud"),
            Area().Named("panels").Do(built => Panels = built.Transform),
            CatchingUp(),
            Area().Named("popups").Do(built => Popups = built.Transform),
            Point().With<HandNotice>(notice => Notice = notice),
            Point().Named("toast place").Do(built => ToastPlace = built.RectTransform!));
        Cards = SceneObject.AddComponent<CardsOwner>(owner =>
            (owner.Layout, owner.BelowSeats, owner.OnTable, owner.InHand) = (Layout, below, onTable, inHand));
        Hand = SceneObject.AddComponent<HandView>(hand => hand.Cards = Cards);
        Notice.Cards = Cards;
    }

    /// <summary>Cards that race by tell nobody anything.</summary>
    static Element CatchingUp() => Area().Named("recovery").With<RecoveryPanel>(static panel => panel.container = Area(
        Fill(Theme.Scrim.WithAlpha(0.72f)),
        DarkPlate(
            Icon("ui/spinner", 84, Theme.Candle).At(new Vector2(0, 0.5f), 76),
            WhiteText("recupero_le_mosse".GetLocalization(), 38, FontWeight.Bold).Fill(134, 10, 36, 10)).Size(760, 150))
        .Hidden()(panel.Transform));

    void BuildSeats(SceneObject built)
    {
        foreach (var player in (PlayerID[])[PlayerID.Top, PlayerID.Left, PlayerID.Right, PlayerID.Bottom])
            seats[player] = SeatView.Create(built.Transform, Layout, player, pressed => SeatPressed?.Invoke(pressed));
    }

    /// <summary>The players sit down, one after the other; gives the seconds until all of them do.</summary>
    public float Enter()
    {
        const float gap = 0.09f;
        var delay = 0f;
        foreach (var player in (PlayerID[])[PlayerID.Bottom, PlayerID.Left, PlayerID.Top, PlayerID.Right])
        {
            seats[player].SitDown(delay);
            delay += gap;
        }

        return delay + SeatView.SitDownTime;
    }

    /// <summary>Null before anybody has taken.</summary>
    public void ShowContract(ShownContract? contract)
    {
        Score.ShowTrump(contract?.Picture);
        contractPlate.Show(contract);
    }

    public void ShowYourTurn(bool shown)
    {
        turnSign.SceneObject.SetActive(shown);
        cardPlace.SceneObject.SetActive(shown);
    }

    /// <summary>What the sign for the player's turn takes of the room above the player's portrait.</summary>
    public float TurnSignRoom => Layout.IsLandscape && turnSign.SceneObject.ActiveSelf ? 84 * Layout.HudScale : 0;

    /// <summary>Tells the player, whose turn it is, what must be played.</summary>
    public void Advise(string key) => turnSign.Advise(key);

    /// <summary>Moves the portrait and the chat button out of the way of a panel of that height; 0 brings them back.</summary>
    public void MakeRoomForPanel(float height)
    {
        Layout.PanelHeight = height;
        seats[PlayerID.Bottom].FindPlace();
        FindPlace();
    }

    protected override void OnRectChanged() => FindPlace();

    public override void FindPlace()
    {
        var (wide, table, hud) = (Layout.IsLandscape, Layout.Table, Layout.HudScale);
        PlaceTable(table);
        emblem.AnchoredPosition = Layout.TrickMiddle;
        contractPlate.FindPlace();

        var corner = (wide ? new Vector2(78, -76) : new Vector2(92, -102)) * hud;
        Corner(menuButton, new Vector2(0, 1), corner, (wide ? 0.92f : 1) * hud);
        Corner(sortButton, Vector2.One, corner with { X = -corner.X }, (wide ? 0.92f : 1) * hud);
        Corner(chatButton, new Vector2(1, 0), Layout.Chat, Layout.IsCrowded ? 0.82f : 1);
        Corner(Notice.RectTransform, new Vector2(0.5f, 0), new Vector2(0, (wide ? 50 : 70) * hud), (wide ? 0.8f : 1) * hud);
        Corner(ToastPlace, Vector2.One, new Vector2(-476, -202) * hud, 0.75f * hud);
        if (wide)
            Corner(Score.RectTransform, new Vector2(0, 1), new Vector2(376, -67) * hud, 0.735f * hud);
        else
            Corner(Score.RectTransform, new Vector2(0.5f, 1), new Vector2(0, -108), hud);
        var place = Layout.PoseOf(CardPlace.Trick(PlayerID.Bottom));
        cardPlace.AnchoredPosition = place.Position;
        cardPlace.LocalScale = new Vector3(place.Scale, place.Scale, 1);
        // Above the portrait, it may only grow away from the edge of the window.
        turnSign.RectTransform.Pivot = new Vector2(wide ? 0 : 0.5f, 0.5f);
        turnSign.RectTransform.AnchoredPosition =
            wide ? Layout.Seat(PlayerID.Bottom) + new Vector2(-108, 134 * hud) : new Vector2(0, table.YMin + 46);
    }

    /// <summary>The oval only where it needn't be squeezed: the light on its cloth would gather into a stripe.</summary>
    void PlaceTable(Rect table)
    {
        var shape = Layout.IsOval ? "landscape" : "portrait";
        // The oval is sliced in width only, so everything about it scales by its height.
        var scale = table.Height / Sprites.Get($"table/rim-{shape}").Rect.Height;
        if (!Layout.IsOval)
            scale = MathF.Min(1, scale);
        Dress(rim, $"table/rim-{shape}", scale);
        PlaceOver(rim, table);
        Dress(cloth, Look.ClothPicture(shape), scale);
        var (inset, lip) = (16 * scale, 14 * scale);
        PlaceOver(cloth, new Rect(table.X + inset, table.Y + inset + lip, table.Width - 2 * inset, table.Height - 2 * inset - lip));
        var pad = Dress(shadow, $"table/shadow-{shape}", scale).Pad * scale;
        PlaceOver(shadow, new Rect(table.X - pad.X, table.Y - pad.Y, table.Width + pad.X + pad.Z, table.Height + pad.Y + pad.W));
    }

    static Sprite Dress(RectTransform part, string key, float scale)
    {
        var image = part.GetComponent<Image>()!;
        image.PixelsPerUnitMultiplier = 1 / scale;
        return image.Sprite = Sprites.Get(key);
    }

    static void PlaceOver(RectTransform part, Rect area)
    {
        part.SizeDelta = area.Size;
        part.AnchoredPosition = area.Min + area.Size * part.Pivot;
    }

    static void Corner(RectTransform part, Vector2 anchor, Vector2 offset, float scale)
    {
        part.AnchorMin = part.AnchorMax = anchor;
        part.AnchoredPosition = offset;
        part.LocalScale = new Vector3(scale, scale, 1);
    }
}
