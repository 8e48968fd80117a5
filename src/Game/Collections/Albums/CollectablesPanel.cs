using Harbinet.NewHome;

namespace Harbinet.Collections;

/// <summary>Names the album that the popup shows.</summary>
public sealed record CollectiblesOpenedContext(ClientCollection collection) : ISceneContext;

/// <summary>The shelf with all albums, and the gift above it.</summary>
public sealed class CollectablesPanelUIController : PanelSceneController
{
    public const string SceneName = "CollectablesPanel";

    public CollectablesHeaderController headerController = null!;
    public Transform stickersCollectionContainer = null!;

    readonly List<CollectiblesCollectionTemplate> allStickersCollection = [];

    /// <summary>Counts, unseen, to the next album that begins anew.</summary>
    TimerController alarm = null!;

    static CollectiblesDataGetter Albums => ServiceLocator.CollectiblesDataGetter;

    public void DisableParticles() => allStickersCollection.ForEach(static tile => tile.DisableParticles());

    protected override void OnWakeUp() => (alarm = SceneObject.AddComponent<TimerController>()).OnEndTimer.AddListener(Refresh);

    protected override void OnEnable()
    {
        base.OnEnable();
        Albums.DataReceivedEvent += Refresh;
        SetAlarm();
        FillHeader();
        var albums = Albums.Collections;
        foreach (var album in InOrder(albums))
        {
            if (!album.IsTimedCollectionInDateRange)
            {
                Log.Info($"Collection {album.Id}, {album.VisibilityEndDate}");
                continue;
            }

            var tile = CollectiblesCollectionTemplate.Build()(stickersCollectionContainer).GetComponent<CollectiblesCollectionTemplate>()!;
            allStickersCollection.Add(tile);
            Fill(tile, albums, album.Id);
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Albums.DataReceivedEvent -= Refresh;
    }

    /// <summary>What waits for the player comes first, and what is still to come last.</summary>
    static IEnumerable<ClientCollection> InOrder(IReadOnlyDictionary<string, ClientCollection> albums) =>
        albums.Values.OrderByDescending(static album =>
        {
            var flags = album.Status;
            return If(CollectionStatus.Completed | CollectionStatus.Redeemable, 1024)
                + If(CollectionStatus.Timed, 512) + (album.IsResettable ? 256 : 0)
                + (album.IsActive ? 128 : 0) + If(CollectionStatus.Completed | CollectionStatus.Redeemed, 32)
                - If(CollectionStatus.Locked, 1024) - If(CollectionStatus.NotVisible, 2048);

            int If(CollectionStatus wanted, int score) => flags.HasFlag(wanted) ? score : 0;
        });

    protected override void OnActiveSceneChanged(Scene? before, Scene now)
    {
        base.OnActiveSceneChanged(before, now);
        if (now.Name == SceneName)
            Refresh();
    }

    void SetAlarm() => alarm.RingAt(Albums.NextReset);

    void FillHeader() => headerController.Fill(RedeemGift, FillHeader);

    /// <summary>The albums keep their places.</summary>
    void Refresh()
    {
        SetAlarm();
        FillHeader();
        var albums = Albums.Collections;
        foreach (var tile in allStickersCollection.ToArray())
        {
            var id = tile.Collection.Id;
            if (albums.GetValueOrDefault(id) is { IsTimedCollectionInDateRange: true })
            {
                var wasFull = tile.Collection.IsRedeemable;
                Fill(tile, albums, id);
                if (wasFull && !tile.Collection.IsCompleted)
                    ToastManager.ShowLocalized("prize_not_waiting", ToastType.Info);
                continue;
            }

            Log.Info($"Collection {id} REMOVED ");
            allStickersCollection.Remove(tile);
            tile.SceneObject.SetActive(false);
            Destroy(tile.SceneObject);
        }
    }

    void Fill(CollectiblesCollectionTemplate tile, IReadOnlyDictionary<string, ClientCollection> albums, string id) =>
        tile.Fill(albums, id, static album => ServiceLocator.NavigationSystem.NavigateImmediate(
            CollectiblesCollectionPopupSceneController.SceneName, new CollectiblesOpenedContext(album)), _ => Refresh());

    void RedeemGift() => PrizeClaim.Run(
        this, Albums.RedeemCollected, static rewards => AlbumPrizes.Open(rewards, 1, "Base_Gift_Blue"), headerController.GiveBack);
}

[Scene(CollectablesPanelUIController.SceneName)]
sealed class CollectablesScene : PanelScene<CollectablesPanelUIController>
{
    protected override void SetUp(CollectablesPanelUIController screen)
    {
        screen.visibilityP = screen.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        screen.enableNavigationFromBar = true;
        screen.sceneBundles = [BundleGroup.Collectables];
    }

    protected override Element Content(CollectablesPanelUIController screen) => Area(
        ScreenTitle("collectables_title".GetLocalization()),
        CollectablesHeaderController.Build().Out<CollectablesHeaderController>(header => screen.headerController = header)
            .Either(static upright => upright.Top(430, 184, Theme.Margin), static wide => wide.Fill(Theme.Margin, 34, 0, 160).Do(Column)),
        PaperPanel(ScrollView(Axis.Vertical, 0, Area().With<GridLayoutGroup>(static grid =>
            {
                grid.Constraint = GridConstraint.FixedColumnCount;
                grid.ChildAlignment = ChildAlignment.UpperCenter;
                grid.Padding = new Padding(0, 0, 24, 24);
            })
            .Shaped(static (shelf, isWide) =>
            {
                var grid = shelf.GetComponent<GridLayoutGroup>()!;
                grid.ConstraintCount = isWide || ScreenShape.SpareWidthUpright > CollectiblesCollectionTemplate.Width ? 4 : 3;
                // Upright, a third line just fits.
                grid.Spacing = new Vector2(Theme.ButtonGap, isWide ? Theme.ButtonGap : 10);
                grid.CellSize =
                    new Vector2(CollectiblesCollectionTemplate.Width, CollectiblesCollectionTemplate.Height - (isWide ? 0 : 18));
            })
            .Do(built => screen.stickersCollectionContainer = built.Transform)).Fill(14, 16, 14, 14))
            .Either(static upright => upright.Fill(Theme.Margin, Theme.Margin, Theme.Margin, 184 + 430 + 32),
                static wide => wide.Fill(Theme.Margin + 504 + 32, 34, Theme.Margin, 160)));

    static void Column(SceneObject header)
    {
        var column = header.RectTransform!;
        (column.AnchorMax, column.OffsetMax) = (column.AnchorMax with { X = 0 }, column.OffsetMax with { X = Theme.Margin + 504 });
    }
}
