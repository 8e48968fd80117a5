using Harbinet.ClubWarTower;
using Harbinet.ClubWarTower.V2;
using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Competition;

/// <summary>The war as the home sees it.</summary>
public sealed class ClubWarHomeTests
{
    /// <summary>A war begins at midnight and lasts four days.</summary>
    static readonly DateTime Thursday = new(2027, 3, 11, 0, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void AHomeThatStaysOpenGoesFromOneWarIntoTheNextWithAFewCalls()
    {
        var calls = 0;
        using var rig = Enter(Thursday.AddDays(4).AddHours(-1).AddSeconds(-20));
        rig.Line.Copies = message =>
        {
            calls += message.Name == ClubWarData.GetDataCall ? 1 : 0;
            return 1;
        };
        var war = ClubWarV2SpecialEvent.OfHome!;
        Assert.Equal(SpecialEventStatus.Playable, war.SpecialEventStatus);
        Assert.NotNull(war.GetSpecialRewardForTable(ServiceLocator.GameTableCollection.Get("ZIVAZO_3")!));
        rig.Run(40);
        Assert.Null(war.GetSpecialRewardForTable(ServiceLocator.GameTableCollection.Get("ZIVAZO_3")!));

        // Nothing was thrown, so there is nothing to collect.
        SkipTo(rig, Thursday.AddDays(4));
        Assert.Equal(SpecialEventStatus.NotAvailable, war.SpecialEventStatus);
        SkipTo(rig, Thursday.AddDays(13));
        Assert.Equal(SpecialEventStatus.PreVisible, war.SpecialEventStatus);
        SkipTo(rig, Thursday.AddDays(14));
        Assert.Equal((SpecialEventStatus.Playable, "war_20270325"), (war.SpecialEventStatus, ServiceLocator.ClubWarDataModel.WarId));
        Assert.InRange(calls, 3, 16);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TablesPromiseNoSwordsToWhomTheWarIsStillClosed()
    {
        using var rig = Enter(Thursday.AddHours(2), points: 70);
        Assert.Null(ClubWarV2SpecialEvent.OfHome!.GetSpecialRewardForTable(ServiceLocator.GameTableCollection.Get("ZIVAZO_3")!));
    }

    [Fact]
    public void WhoeverGoesOnAtOnceIsntFollowedByTheSwords()
    {
        using var rig = Enter(Thursday.AddHours(3));
        ChooseTableClubWarFoxController.SwordsGainedFromEndMatch = 3;
        rig.Open("ChooseTableBundlePanel");
        rig.RunUntil(() => rig.Shows("Reward tiles"), within: 1);
        rig.Open("NewsPopup");
        rig.Run(0.1);
        Assert.False(rig.Shows("Reward tiles"));
    }

    [Fact]
    public void BackLeadsHomeAlsoForWhoeverCameThroughTheChooser()
    {
        using var rig = Enter(Thursday.AddHours(3));
        rig.Open("ChooseTableBundlePanel");
        rig.Open(ClubWarPanelControllerV2.SceneName);
        rig.Run(3);
        rig.Back();
        rig.WaitFor("EventsPanel");
        rig.Run(2);
        rig.Back();
        rig.WaitFor("HomePanel");
    }

    [Fact]
    public void WhoeverThrewTooLittleReadsTheResultInPeaceAndFindsTheWayHome()
    {
        using var rig = Enter(Thursday.AddHours(2));
        SkipTo(rig, Thursday.AddDays(4).AddMinutes(-2));
        rig.Open(ClubWarPanelControllerV2.SceneName);
        SkipTo(rig, Thursday.AddDays(4));
        Assert.Equal(ClubWarTowerEndedController.SceneName, rig.Scene);
        rig.Click("take the chest");
        rig.WaitFor("EventsPanel");
        rig.Run(2);
        rig.Back();
        rig.WaitFor("HomePanel");
        Assert.Empty(rig.Errors);
    }

    static GameRig Enter(DateTime now, int points = 140)
    {
        var rig = new GameRig(new() { Size = (540, 960), Now = now, Player = player => player.Data.Set("tableUnlockPoints", points) });
        ServiceLocator.ClubManager.Join(rig.Server.NewClubRobot("Ines").FoundClub("Lantern Aces").id,
            static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true).Forget());
        rig.RunUntil(static () => ServiceLocator.RuzuraDeze!.IsInClub);
        ServiceLocator.ClubWarDataModel.SetTutorialDoneRPC().Forget();
        ServiceLocator.ClubWarDataModel.SetMatchmakingSeenRpc().Forget();
        rig.Run(1);
        return rig;
    }

    static void SkipTo(GameRig rig, DateTime moment)
    {
        rig.Skip(moment.AddSeconds(5) - rig.Server.Now);
        rig.Run(15);
    }
}
