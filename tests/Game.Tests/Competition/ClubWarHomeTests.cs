using Harbinet.ClubWarTower;
using Harbinet.ClubWarTower.V2;
using Harbinet.Engine;
using Harbinet.Foundation;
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
        using var rig = new GameRig(new()
        {
            Size = (540, 960), Now = Thursday.AddDays(4).AddHours(-1).AddSeconds(-20), Player = static player => player.Data.Set("tableUnlockPoints", 140),
        });
        ServiceLocator.ClubManager.Join(
            rig.Server.NewClubRobot("Ines").FoundClub("Lantern Aces").id, static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true).Forget());
        rig.RunUntil(static () => ServiceLocator.RuzuraDeze!.IsInClub);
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

    static void SkipTo(GameRig rig, DateTime moment)
    {
        rig.Skip(moment.AddSeconds(5) - rig.Server.Now);
        rig.Run(15);
    }
}
