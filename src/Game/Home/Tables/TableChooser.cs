using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.Ui.Kit;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using ZivazoV2;

namespace Harbinet.NewHome;

/// <summary>Offers the tables of the chosen mode.</summary>
sealed class TableChooser : Component
{
    static readonly Dictionary<GameMode, TableOffer[]> Offers = new()
    {
        [GameMode.Zivazo] =
        [
            new("table_old_harbour", "place-old-harbour", 301, 5), new("table_orange_grove", "place-orange-grove", 501, 8), new("table_lantern_court", "place-lantern-court", 1001, 15),
        ],
        [GameMode.Coinche] =
        [
            new("table_palm_cove", "place-palm-cove", 501, 5), new("table_windmill_field", "place-windmill-field", 1001, 10), new("table_city_rooftops", "place-city-rooftops", 2001, 20),
        ],
    };

    /// <summary>The computer players take a short breath; at these tables nobody is fooled by long thought.</summary>
    static readonly BotTimings Brisk = new()
    {
        botMinWaitContract = 0.8f, botMaxWaitContract = 1.6f, botMinWaitPlay = 0.5f, botMaxWaitPlay = 1.1f,
    };

    /// <summary>Where the player sat last; there the chooser opens.</summary>
    static readonly PersistentInt LastMode = new("LastTableMode", (int)GameMode.Zivazo);
    static readonly PersistentInt LastPlace = new("LastTablePlace", 1);

    readonly List<Image> marks = [];
    GameMode mode;

    public TableCarousel Carousel { get; set; } = null!;

    public SceneObject Dots { get; set; } = null!;

    public Transform Popups { get; set; } = null!;

    /// <summary>The mode with which the chooser opens.</summary>
    public static GameMode FirstMode => LastMode.Value == (int)GameMode.Coinche ? GameMode.Coinche : GameMode.Zivazo;

    /// <summary>The player wants to sit down.</summary>
    public event Action<GameTable>? Play;

    protected override void OnWakeUp() => Carousel.Chosen += Mark;

    protected override void OnEnable() => EventSystem.BackPressed += OpenMenu;

    protected override void OnDisable() => EventSystem.BackPressed -= OpenMenu;

    protected override void OnStart()
    {
        Offer(FirstMode);
        Carousel.GoTo(LastPlace.Value, 0);
    }

    public void Offer(GameMode mode)
    {
        this.mode = mode;
        var offers = Offers[mode];
        Carousel.Show(offers.Select((offer, place) => TableCard.Build(offer, () => SitDown(mode, offer, place))));
        while (marks.Count < offers.Length)
            marks.Add(Kit.Picture("ui/dot")(Dots.Transform).GetComponent<Image>()!);
        Mark(Carousel.Current);
    }

    /// <summary>Escape opens the menu, too.</summary>
    public void OpenMenu()
    {
        if (!Popup.IsAnyOpen)
            TablesMenu.Open(Popups, mode, Offers[mode][Carousel.Current].Target);
    }

    void SitDown(GameMode mode, TableOffer offer, int place)
    {
        (LastMode.Value, LastPlace.Value) = ((int)mode, place);
        Play?.Invoke(new GameTable(new()
        {
            shortCode = offer.NameKey,
            gameMode = mode.ToString(),
            targetScore = offer.Target,
            graphics = new() { material = "Wood" },
            overrideBotTimings = Brisk,
        }));
    }

    void Mark(int current)
    {
        for (var i = 0; i < marks.Count; i++)
            marks[i].Sprite = Sprites.Get(i == current ? "ui/dot-active" : "ui/dot");
    }
}
