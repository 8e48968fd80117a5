using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server.Matches;
using Harbinet.Tools;
using Microsoft.Extensions.Time.Testing;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Multiplayer;

/// <summary>A player goes on to another device in the middle of a live match.</summary>
public sealed class DeviceChangeTests
{
    const string Table = "ZIVAZO_1";

    [Fact]
    public void TheOtherDeviceLeadsBackToTheSeatAndWhoRefusesIsNotAskedAgain()
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        SitDown(rig);
        // The account's secret is all that the new device shares with the old one.
        rig.Relaunch(Preferences.DeleteAll);
        rig.WaitFor(MatchRejoinPopupSceneController.SceneName);
        rig.Click("accept");
        rig.WaitForCards();
        rig.PlayUntil(() => SceneManager.FindComponent<MatchSceneController>()!.MatchConfig.movesCounter >= 12);
        Assert.Empty(rig.Differences());

        rig.Relaunch(Preferences.DeleteAll);
        rig.WaitFor(MatchRejoinPopupSceneController.SceneName);
        rig.Back();
        // Pressed twice in a row, the key answers the first question only.
        rig.Back();
        rig.Run(1);
        Assert.Equal(MatchRejoinPopupSceneController.SceneName, rig.Scene);
        rig.Back();
        rig.WaitFor("HomePanel");
        rig.Relaunch();
        rig.Run(5);
        Assert.NotEqual(MatchRejoinPopupSceneController.SceneName, rig.Scene);
        Assert.Empty(rig.Differences());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AMatchOfAFeatureIsOneThereTooAndLeadsBackToItsPanel()
    {
        using var rig = new GameRig();
        string[] tables = ["ZIVAZO_1", "SUPER_COINCHE_2", "CLUBWAR_ZIVAZO", "ADVENTURE_COINCHE", "FACTORY_ZIVAZO", "VIDEO_ZIVAZO"];
        MatchSceneContext[] matches = [.. tables.Select(static table => new MatchRejoinData { table = table }.ToContext())];
        Assert.Equal(
            [MatchType.NORMAL, MatchType.SUPERV2, MatchType.CLUB_WAR, MatchType.ADVENTURE, MatchType.COUPON_FACTORY, MatchType.ADV],
            matches.Select(static match => match.matchType));
        Assert.All(matches, static match => Assert.True(SceneManager.IsRegistered(MatchDestinations.Origin(match).Panel)));
    }

    /// <summary>An account code ends the login of the device that is left behind, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheDeviceThatIsLeftBehindGivesUpTheSeatAndKeepsItsWarning(bool isByCode)
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        rig.SettleIn();
        SitDown(rig);
        if (isByCode)
        {
            rig.Server.Command("account-code", rig.UserId);
            rig.Run(5);
        }

        GoOnElsewhere(rig);
        rig.RunUntil(() => rig.Scene == "WarningPopup");
        rig.Run(15, 0.1);
        Assert.Equal("WarningPopup", rig.Scene);
        Assert.Null(Services.Get<Harbinet.Multiplayer.Transport.ISorvelMultiplayerService>().CurrentMatch);
        Assert.Empty(rig.Errors);
    }

    /// <param name="isThere">In the waiting room, else still on the way there.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatTheDeviceThatIsLeftBehindWasLookingForNeitherBeginsNorCosts(bool isThere)
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        rig.ChooseTable(Table);
        if (isThere)
            rig.WaitFor(WaitingRoomPanelSceneController.SceneName);
        GoOnElsewhere(rig);
        rig.Run(20, 0.1);
        Assert.Equal(("WarningPopup", 1000L), (rig.Scene, rig.OnServer(static player => player.Wallet.Balance("coins"))));
    }

    [Fact]
    public void AMatchWhoseStartComesLateFromTheDeviceThatIsLeftBehindCostsNothing()
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        var isHeldUp = false;
        rig.Line.Copies = message => isHeldUp || (isHeldUp = message.Name == "Match_Start") ? 0 : 1;
        rig.ChooseTable(Table);
        rig.RunUntil(() => isHeldUp);
        rig.Line.IsDown = true;
        rig.Line.Cut();
        GoOnElsewhere(rig);
        (rig.Line.IsDown, rig.Line.Copies) = (false, null);
        rig.WaitFor("WarningPopup");
        rig.Run(5);
        Assert.Equal(1000, rig.OnServer(static player => player.Wallet.Balance("coins")));
    }

    [Fact]
    public void TheDeviceThatIsLeftBehindDoesNotAnswerInvitations()
    {
        using var rig = new GameRig();
        var friend = rig.Server.NewMatchRobot(Table);
        rig.Server.Befriend(rig.UserId, friend.Robot.Id);
        GoOnElsewhere(rig);
        rig.WaitFor("WarningPopup");
        friend.Challenge(rig.UserId);
        for (var i = 0; i < 20; i++)
        {
            rig.Run(0.1);
            Assert.Equal("WarningPopup", rig.Scene);
        }
    }

    /// <param name="delay">Of each message. The new login may lead to a restart before the game hears of the other device.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void ADeviceThatWasAwayMeanwhileDoesNotTakeThePlayerBack(double delay)
    {
        using var rig = new GameRig();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Server.Command("account-code", rig.UserId);
        GoOnElsewhere(rig);
        rig.Run(1);
        rig.Line.IsDown = false;
        rig.Line.Delay = _ => TimeSpan.FromSeconds(delay);
        rig.RunUntil(() => rig.Scene == "WarningPopup");
        rig.Run(15, 0.1);
        Assert.Equal("WarningPopup", rig.Scene);
    }

    [Fact]
    public void ADeviceThatWasAwayMeanwhileDoesNotTakeTheSeatBack()
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        SitDown(rig);
        var match = Services.Get<Harbinet.Multiplayer.Transport.ISorvelMultiplayerService>().CurrentMatch!.Alias;
        rig.Line.IsDown = true;
        rig.Line.Cut();
        var twin = GoOnElsewhere(rig);
        new MatchRobot(twin, twin.ReadTable(Table), () => rig.Server.Now).Join(match);
        rig.Run(1);
        rig.Line.IsDown = false;
        rig.WaitFor("WarningPopup");
        rig.Run(1);
        Assert.True(rig.Server.Run(core => core.Feature<LiveMatches>().RoomNamed(match)!.Match.SeatOf(rig.UserId)!.IsPresent));
    }

    /// <param name="isTold">Before the outage. Otherwise the game starts again in it by itself.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADeviceThatIsLeftOpenDoesNotTakeThePlayerBackAfterAnOutage(bool isTold)
    {
        using var rig = new GameRig();
        if (isTold)
        {
            GoOnElsewhere(rig);
            rig.RunUntil(() => rig.Scene == "WarningPopup");
        }

        rig.Line.IsDown = true;
        rig.Line.Cut();
        if (!isTold)
            GoOnElsewhere(rig);
        rig.Run(45, 0.1);
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.Equal("WarningPopup", rig.Scene);
    }

    [Fact]
    public void ADeviceOnWhichThePlayerTriedAgainInVainDoesNotTakeThemBack()
    {
        using var rig = new GameRig();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Run(1);
        rig.Click("retry");
        GoOnElsewhere(rig);
        rig.Run(45, 0.1);
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.Equal("WarningPopup", rig.Scene);
    }

    /// <param name="isRestored">The server then goes on from a backup of the time when the player was on the other device.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoComesBackToADeviceBeforeItsLineDoesGoesOnThere(bool isRestored)
    {
        using var rig = new GameRig(new() { HasFile = true });
        rig.Line.IsDown = true;
        rig.Line.Cut();
        GoOnElsewhere(rig);
        var restore = rig.Server.BackUp();
        rig.Minimise();
        rig.Run(1);
        rig.Minimise(false);
        rig.Run(1);
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        if (isRestored)
            restore();
        rig.Run(30, 0.1);
        Assert.NotEqual("WarningPopup", rig.Scene);
        GoOnElsewhere(rig);
        rig.RunUntil(() => rig.Scene == "WarningPopup");
    }

    /// <summary>After an hour the game starts again when its window is brought back. A computer that wakes up has no line yet.</summary>
    /// <param name="isNew">The game was closed meanwhile, and is started.</param>
    /// <param name="goesOn">Back to the other device, after coming here in vain.</param>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void ThePlayerIsWhereTheyCameLastThoughTheLineComesLater(bool isNew, bool goesOn)
    {
        using var rig = new GameRig();
        rig.Minimise();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        GoOnElsewhere(rig);
        rig.Server.Advance(TimeSpan.FromHours(1));
        if (isNew)
            rig.Relaunch(wait: false);
        else
            rig.Minimise(false);
        rig.RunUntil(() => rig.Shows("retry"));
        if (goesOn)
            GoOnElsewhere(rig);
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.Equal(goesOn, rig.Scene == "WarningPopup");
    }

    /// <summary>The game starts without a line, and doesn't know the server's time yet when the line is back.</summary>
    [Fact]
    public void AClockThatIsSlowTellsNobodyOff()
    {
        using var rig = new GameRig();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        GoOnElsewhere(rig);
        rig.Server.Advance(TimeSpan.FromHours(1));
        rig.Relaunch(wait: false);
        Time.DeviceClock = new FakeTimeProvider(rig.Server.Clock.GetUtcNow().AddHours(-2));
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Line.Holds = static call => call.Target == WebPath.Health;
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.True(rig.IsLoaded);
        Assert.NotEqual("WarningPopup", rig.Scene);
    }

    /// <summary>The window there has had the focus all the time, so nothing but their match tells that they are back.</summary>
    [Fact]
    public void WhoComesInVainAndPlaysWhereTheyWereBeforeIsLeftThere()
    {
        using var rig = new GameRig(new() { Coins = 1000 });
        rig.Minimise();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        var twin = GoOnElsewhere(rig);
        rig.Server.Advance(TimeSpan.FromHours(1));
        rig.Minimise(false);
        rig.RunUntil(() => rig.Shows("retry"));
        var start = new StartMatchEventDataInput { matchConfigKey = Table, matchId = "there", device = "the other one" };
        Assert.True(twin.Call<StartMatchEventDataOutput>("Match_Start", start).confirm);
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.Equal("WarningPopup", rig.Scene);
    }

    /// <summary>The other device is tried without a line in the middle of a match here, which has the focus all the time.</summary>
    /// <param name="playsOn">Otherwise nobody is here, and the game plays for them.</param>
    /// <param name="isOut">This device has no line for that minute either, and gets it back last.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    [InlineData(true, true)]
    public void WhoPlaysOnAfterTryingAnotherDeviceInVainKeepsTheirMatch(bool playsOn, bool isOut = false)
    {
        using var rig = new GameRig(new() { Coins = 1000 });
        rig.ChooseTable(Table);
        rig.WaitForCards();
        rig.PlayUntil(static () => SceneManager.FindComponent<TableView>()!.Hand.IsAsking);
        var tried = rig.Server.Now;
        rig.Line.IsDown = isOut;
        if (isOut)
            rig.Line.Cut();
        rig.RunUntil(() => rig.Server.Now > tried.AddMinutes(1), within: 70, playsOn ? new TablePerson(1).Act : null, MatchRoad.LongFrame);
        GoOnElsewhere(rig, cameAt: tried);
        rig.Line.IsDown = false;
        rig.Run(5, 0.1);
        Assert.Equal(playsOn, rig.Scene == MatchSceneController.SceneName);
    }

    /// <summary>Between people the server has given their seat away by then. After five seconds somebody would play for them.</summary>
    [Fact]
    public void WhoPlaysOnBetweenPeopleKeepsTheirSeat()
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        SitDown(rig);
        var match = Services.Get<Harbinet.Multiplayer.Transport.ISorvelMultiplayerService>().CurrentMatch!.Alias;
        var seat = rig.Server.Run(core => core.Feature<LiveMatches>().RoomNamed(match)!.Match.SeatOf(rig.UserId)!);
        var tried = rig.Server.Now;
        PlayOn();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        GoOnElsewhere(rig, cameAt: tried);
        Assert.False(seat.IsPresent);
        rig.RunUntil(() => seat.IsPresent, within: 2.5);
        PlayOn();
        Assert.Empty(rig.Differences());

        void PlayOn()
        {
            var config = SceneManager.FindComponent<MatchSceneController>()!.MatchConfig;
            var end = config.movesCounter + 8;
            rig.PlayUntil(() => config.movesCounter >= end);
        }
    }

    /// <summary>Their line is away for a moment, or for so long that the game starts again by itself.</summary>
    /// <param name="comesBack">From there, before any line is back.</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(1, true, true)]
    [InlineData(45, false)]
    [InlineData(45, true)]
    [InlineData(45, true, true)]
    public void WhoBringsTheWindowBackWithoutALineIsThereUntilTheyGoOnElsewhere(double seconds, bool goesOn, bool comesBack = false)
    {
        using var rig = new GameRig();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        GoOnElsewhere(rig);
        rig.Minimise();
        rig.Run(1);
        rig.Minimise(false);
        rig.Run(1);
        if (goesOn)
            GoOnElsewhere(rig);
        if (comesBack)
        {
            rig.Run(1);
            rig.Minimise();
            rig.Minimise(false);
        }

        rig.Run(seconds, 0.1);
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.Equal(goesOn && !comesBack, rig.Scene == "WarningPopup");
    }

    [Fact]
    public void WhoSignsInWhileTheLineFailsGoesOnThere()
    {
        using var rig = new GameRig();
        rig.Run(1);
        var player = GoOnElsewhere(rig, rig.Server.NewRobot()).Id;
        ServiceLocator.SocialManager.Login(SocialNetwork.HarbinetID, rig.Server.Command("account-code", player).Split('\n')[0]);
        rig.RunUntil(() => !rig.IsLoaded);
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Line.IsDown = false;
        rig.Run(15, 0.1);
        Assert.Equal((player, false), (rig.UserId, rig.Scene == "WarningPopup"));
    }

    /// <param name="cameAt">When the player came to the other device, if it had no line then.</param>
    static Robot GoOnElsewhere(GameRig rig, Robot? twin = null, DateTime cameAt = default)
    {
        twin ??= rig.NewTwin();
        var claim = new SetDeviceAuthenticatedEventDataInput { device = new() { id = "the other one" }, heldSince = cameAt };
        twin.Call<BaseDataOutput>(claim.EventName, claim);
        Assert.Empty(rig.Server.Differences(twin));
        return twin;
    }

    static void SitDown(GameRig rig)
    {
        var robot = rig.Server.NewMatchRobot(Table, coins: 1000);
        robot.ThinkTime = TimeSpan.FromSeconds(0.3);
        robot.Find();
        rig.ChooseTable(Table);
        rig.WaitForCards();
        rig.PlayUntil(() => SceneManager.FindComponent<MatchSceneController>()!.MatchConfig.movesCounter >= 6);
    }
}
