using Harbinet.Foundation;
using Harbinet.NewHome;

namespace Harbinet.MiniGames;

/// <summary>A hub of the mini-games: one in front, the others by how many plays the player owns. The castle has taken its place.</summary>
public sealed class MetagamesUIManager : PanelSceneController
{
    /// <summary>The first is the one in front.</summary>
    public MetagameUIContainer[] metagames = [];

    public BlackOrRedMiniGameData blackOrRedData = new()
    {
        metaGameType = MetaGameType.BlackOrRed, sceneName = RedOrBlackController.SceneName, metaGameIcon = Icon("icons/red-or-black", 150),
        metaGameTitleLocKey = "minigame_black_or_red",
    };

    public TicketsMiniGameData ticketsData = new()
    {
        metaGameType = MetaGameType.Tickets, sceneName = SwitchCanvasController.SceneName, metaGameIcon = Icon("icons/scratch-high", 150),
        metaGameTitleLocKey = "tickets",
    };

    List<IMiniGameData> _metaGamesData = [];

    public static MetaGameType GetFirstMetaGameType() => MetaGameType.Plinko;

    public void FillContainer(IMiniGameData? data, MetagameUIContainer? container, bool first)
    {
        if (data is not null && container is not null)
            container.Fill(data, first);
    }

    protected override void OnStart()
    {
        blackOrRedData.maxPrizeByDivision = [.. Enumerable.Range(0, 7).Select(static grade =>
            $"<sprite=0> {FoundationEngine.CoreEngineFormatter.FormatNumber(BlackOrRedHelper.Instance.DivisionStepCoinsPrize(grade, RedOrBlackGame.maxScore))}")];
        _metaGamesData = [blackOrRedData, ticketsData];
        _metaGamesData.ForEach(static data => data.LazyInitialize());
        PlaceFirstMetaGame();
        OrderOtherMetaGames();
    }

    void PlaceFirstMetaGame()
    {
        if ((_metaGamesData.Find(static data => data.MetaGameType == GetFirstMetaGameType())
                ?? _metaGamesData.FirstOrDefault()) is not { } first
            || metagames is not [var container, ..])
            return;
        FillContainer(first, container, first: true);
        var prizes = first.MaxPrizeByDivision;
        container.FillMaxPrize(prizes.Count == 0 ? "-" : prizes.Nearest(ServiceLocator.RuzuraDeze?.Division ?? 0));
    }

    void OrderOtherMetaGames()
    {
        var others = _metaGamesData.Where(static data => data.MetaGameType != MetaGameType.Plinko)
            .OrderByDescending(static data => data.PlayReadyCounter());
        foreach (var (data, container) in others.Zip(metagames.Skip(1)))
            FillContainer(data, container, first: false);
    }
}

/// <summary>No button leads here.</summary>
[Scene("GalleryMiniGamesPanel")]
sealed class MiniGamesGallery : PanelScene<MetagamesUIManager>
{
    protected override void SetUp(MetagamesUIManager hub) =>
        hub.visibilityP = hub.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;

    protected override Element Content(MetagamesUIManager hub) => Area(
        Container(hub, "sun", 0, 640, new(0.5f, 0.5f, 0, 380), new(0.5f, 0.5f, -470, 0)),
        Container(hub, "rose", 1, 420, new(0.5f, 0.5f, 0, -170), new(0.5f, 0.5f, 470, 225)),
        Container(hub, "violet", 2, 420, new(0.5f, 0.5f, 0, -610), new(0.5f, 0.5f, 470, -225)),
        MetagamesUI.Build().Size(800, 72).In(new(0.5f, 0, 0, 70), new(0.5f, 0, 0, 44)));

    static Element Container(MetagamesUIManager hub, string color, int place, float height, Spot upright, Spot wide) =>
        MetagameUIContainer.Build(color).Size(900, height).In(upright, wide)
            .Out<MetagameUIContainer>(container => hub.metagames = [.. hub.metagames, container]);
}
