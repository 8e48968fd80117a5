using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Server;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Events;

/// <summary>How the home shows whatever events it has.</summary>
public sealed class HomeEventsTests : IDisposable
{
    static readonly DateTime Noon = new(2027, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    readonly HeadlessStage stage = new();

    public HomeEventsTests() => ServiceLocator.NowProvider = new StoppedClock(Noon);

    public void Dispose() => stage.Dispose();

    // Hours from noon: visible from, until; playable from, until.
    [Theory]
    [InlineData(-1, 5, 0, 4, false, SpecialEventStatus.Playable)]
    [InlineData(-1, 5, -1, 0, false, SpecialEventStatus.NotAvailable)]
    [InlineData(-1, 5, -1, 0, true, SpecialEventStatus.ConcludedButRedeemable)]
    [InlineData(-1, 5, -1, 4, true, SpecialEventStatus.ConcludedButRedeemable)]
    [InlineData(0, 5, 1, 4, false, SpecialEventStatus.PreVisible)]
    [InlineData(-1, 5, 0, 0, false, SpecialEventStatus.PreVisible)]
    [InlineData(-5, 0, -1, 4, true, SpecialEventStatus.Playable)]
    [InlineData(-5, 0, 1, 4, true, SpecialEventStatus.NotAvailable)]
    public void AnEventStandsWhereItsTimesPutIt(int from, int to, int begins, int ends, bool hasPrize, SpecialEventStatus status) =>
        Assert.Equal(status, Event("one", (from, to), (begins, ends), hasPrize).SpecialEventStatus);

    [Fact]
    public void TheLatestBeginningTheLatestEndAndTheNextStartComeFirst()
    {
        var context = new EventPanelSceneContext(
        [
            Event("old", (-9, 9), (-8, 8)), Event("new", (-9, 9), (-1, 8)), Event("unseen", (-9, 9), (-1, 8), isAvailable: false),
            Event("later", (-1, 9), (5, 8)), Event("soon", (-1, 9), (1, 8)),
            Event("won long ago", (-9, 9), (-8, -4), hasPrize: true), Event("just won", (-9, 9), (-8, -1), hasPrize: true),
            Event("lost", (-9, 9), (-8, -1)),
        ], ServiceLocator.NowProvider);

        Assert.Equal("new old|just won won long ago|soon later", string.Join('|', new[]
        {
            context.CurrentEvents, context.ConcludedButRedeemableEvents, context.UpcomingEvents,
        }.Select(static group => string.Join(' ', group.Select(static it => it.EventTitleKey)))));
    }

    [Theory]
    [InlineData("T", "10 - 25", "15 - 37")]
    [InlineData("T", "(10 - 25)", "15 - 37")]
    [InlineData("T", "7", "7")]
    [InlineData("other", "10 - 25", "10 - 25")]
    public void ABoosterRaisesTheRangeOfItsOwnTable(string table, string amount, string shown)
    {
        var icon = EventRewardButton.Build()(new SceneObject("card").Transform).GetComponent<EventRewardButton>()!;
        var boosters = new global::Harbinet.App.GameEvent<string, long>();
        icon.Initialize(
            new(null, amount, null), new GameTable(new() { shortCode = "T" }), ZivazoEventType.HorseRaceSpecialIngredient, boosters);
        boosters.RaiseEvent(table, 50);
        boosters.RaiseEvent(table, 50);
        Assert.Contains($">{shown}<", $">{icon.quantityText.Text}<");
    }

    static SampleEvent Event(
        string name, (int From, int To) visible, (int From, int To) playable, bool hasPrize = false, bool isAvailable = true) =>
        new SceneObject(name).AddComponent<SampleEvent>(it =>
            (it.Visible, it.Playable, it.HasPrize, it.IsOpen) = (Hours(visible), Hours(playable), hasPrize, isAvailable));

    static DateTimeInterval Hours((int From, int To) span) => new(Noon.AddHours(span.From), Noon.AddHours(span.To));

    sealed class SampleEvent : BaseSpecialEvent
    {
        public DateTimeInterval Visible, Playable;
        public bool HasPrize, IsOpen;

        public override ZivazoEventType EventType => ZivazoEventType.Duels;
        public override bool IsAvailable => IsOpen;
        public override DateTimeInterval VisibilityInterval => Visible;
        public override DateTimeInterval PlayableInterval => Playable;
        public override bool ConcludedButRedeemable => HasPrize;
        public override int Notifications => HasPrize ? 1 : 0;
        public override string EventTitleKey => Name;
        public override Sprite? ButtonSprite { get; } = Sprites.Get("events/tile-adventure");
        public override Sprite? EventSectionSprite => ButtonSprite;
        public override string EventStartInfoPopupDescriptionLocKey => "";

        public override void OnClick() { }
    }
}

/// <summary>The events tile through days in which nobody touches the game.</summary>
public sealed class OpenHomeTests
{
    [Fact]
    public void AHomeThatStaysOpenGoesOnWithTheWeekWithoutALoopOfCalls()
    {
        var calls = 0;
        using var rig = Home(new DateTime(2027, 3, 11, 23, 59, 50, DateTimeKind.Utc));
        rig.Line.Copies = message =>
        {
            calls += message.Payload.Contains("[{\"moduleName\":\"AdventureModule\"", StringComparison.Ordinal) ? 1 : 0;
            return 1;
        };
        var tile = ServiceLocator.AdventureDataGetter;
        var edition = tile.Data!.IterationId;
        tile.TutorialData![0] = true;
        rig.Run(5);
        Assert.Equal("Adventure", Tile(rig));

        // Thursday ends, and nothing was won.
        rig.Run(10);
        Assert.Null(Tile(rig));
        Assert.Equal(0, calls);

        // On Saturday the next adventure is known, on Sunday it is announced, and on Monday it begins.
        SkipTo(rig, new DateTime(2027, 3, 13, 0, 0, 5, DateTimeKind.Utc));
        Assert.Null(Tile(rig));
        SkipTo(rig, new DateTime(2027, 3, 14, 0, 0, 5, DateTimeKind.Utc));
        Assert.Equal("Adventure", Tile(rig));
        Assert.Equal(SpecialEventStatus.PreVisible, Shown().SpecialEventStatus);
        SkipTo(rig, new DateTime(2027, 3, 15, 0, 0, 5, DateTimeKind.Utc));
        Assert.Equal(SpecialEventStatus.Playable, Shown().SpecialEventStatus);
        Assert.NotEqual(edition, tile.Data!.IterationId);
        Assert.False(tile.TutorialData[0]);
        Assert.InRange(calls, 1, 4);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheFestivalDressesTheTileForItsDaysAndHidesNoEvent()
    {
        using var rig = new GameRig(
            new() { Size = (540, 960), Now = new DateTime(2027, 12, 17, 23, 59, 55, DateTimeKind.Utc), Player = Open });
        var tile = SceneManager.FindComponent<HomePanelEventController>()!;
        rig.Run(3);
        Assert.False(tile.festivalElements.ActiveSelf);
        rig.Run(8);
        Assert.Equal((true, Shown().EventTitleKey.GetLocalization()), (tile.festivalElements.ActiveSelf, tile.headingText.Text));
        SkipTo(rig, new DateTime(2028, 1, 4, 0, 0, 5, DateTimeKind.Utc));
        Assert.Equal((false, "Events"), (tile.festivalElements.ActiveSelf, tile.headingText.Text));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheFestivalLeadsNobodyToAnEmptyList()
    {
        using var rig = new GameRig(new() { Size = (540, 960), Now = new DateTime(2027, 12, 20, 12, 0, 0, DateTimeKind.Utc) });
        Assert.False(rig.Find("events").GetComponent<global::Harbinet.Home.HomeSlot>()!.IsShown);
        rig.OnServer(static player => player.Data.Set("tableUnlockPoints", 10));
        rig.Relaunch();
        rig.Tap("events");
        rig.WaitFor("EventsPanel");
        rig.Run(3);
        Assert.Equal("EventsPanel", rig.Scene);
    }

    [Fact]
    public void TheLastCardTakesItsHeadingAlongAndLeavesTimeForTheNext()
    {
        var end = new DateTime(2027, 3, 12, 0, 0, 0, DateTimeKind.Utc);
        using var rig = Home(end.AddSeconds(-6));
        rig.Open("EventsPanel");
        Assert.Single(rig.Active<global::Harbinet.Home.EventSectionContainer>());
        rig.RunUntil(() => rig.Server.Now > end.AddSeconds(4));
        Assert.Equal("EventsPanel", rig.Scene);
        Assert.Empty(rig.Active<global::Harbinet.Home.EventSectionContainer>());
        rig.RunUntil(() => rig.Scene != "EventsPanel", within: 4);
    }

    [Fact]
    public void TheListShowsTheNextEditionOfWhatHasEndedOnAnotherScreen()
    {
        using var rig = new GameRig(new() { Size = (540, 960), Player = Open });
        rig.Open("SettingsPanel");
        // The adventure ended on Thursday, and is announced on Sunday. The duels still run.
        rig.Skip(TimeSpan.FromDays(4));
        rig.Open("EventsPanel");
        rig.Run(4);
        Assert.True(rig.Shows("event-Adventure"));
        Assert.True(rig.Shows("event-Duels"));
    }

    [Fact]
    public void ABeginningIsToldOnceAtTheFirstVisit()
    {
        using var rig = new GameRig(new() { Size = (540, 960), MeetsEvents = true, Server = HomeRig.KeepOnlyTheAdventure, Player = Open });
        rig.WaitFor("EventStartInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.Run(3);
        Assert.Equal(HomeRig.Hub, rig.Scene);
        rig.Restart();
        rig.Run(3);
        Assert.Equal(HomeRig.Hub, rig.Scene);
    }

    [Fact]
    public void NobodyIsToldOfAnEventToWhichTheyHaveBeen()
    {
        using var rig = new GameRig(new() { Size = (540, 960), MeetsEvents = true, Server = HomeRig.KeepOnlyTheAdventure, Player = Open });
        rig.Open("AdventurePanel");
        for (rig.Run(2); rig.Scene != HomeRig.Hub; rig.Run(3))
        {
            Assert.NotEqual(SpecialEventPopupController.SceneName, rig.Scene);
            rig.Back();
        }
    }

    [Fact]
    public void FeaturesArriveOneByOneWithTwoPopupsAtMost()
    {
        using var rig = new GameRig(new() { Size = (540, 960), MeetsEvents = true, MeetsOffers = true });
        var arrived = new List<string>();
        foreach (var points in (int[])[0, 10, 20, 30])
        {
            rig.OnServer(player => player.Data.Set("tableUnlockPoints", points));
            rig.Open("SettingsPanel");
            rig.Run(1);
            rig.Open(HomeRig.Hub);
            var popups = 0;
            for (rig.Run(4); rig.Scene != HomeRig.Hub; rig.Run(4), popups++)
                rig.Back();
            Assert.InRange(popups, 0, 2);
            arrived.Add(string.Join(' ', new[] { "missions", "events", "fire" }
                .Where(name => rig.Find(name).GetComponent<global::Harbinet.Home.HomeSlot>()!.IsShown)));
        }

        Assert.Equal(["missions", "missions events", "missions events fire", "missions events fire"], arrived);
        Assert.Equal("Adventure", Tile(rig));
        Assert.Empty(rig.Errors);
    }

    static GameRig Home(DateTime now) => new(new() { Size = (540, 960), Now = now, Server = HomeRig.KeepOnlyTheAdventure, Player = Open });

    static void Open(Caller player) => player.Data.Set("tableUnlockPoints", 30);

    static BaseSpecialEvent Shown()
    {
        var context = SceneManager.FindComponent<HomePanelEventController>()!.Context;
        return context.CurrentEvents.Concat(context.UpcomingEvents).First();
    }

    static string? Tile(GameRig rig) =>
        rig.Find("events").GetComponentsInChildren<TextLabel>().FirstOrDefault(static text => text.Name == "Subtitle")?.Text;

    static void SkipTo(GameRig rig, DateTime date)
    {
        rig.Skip(date - rig.Server.Now);
        rig.Run(8);
    }
}
