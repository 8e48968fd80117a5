using Harbinet.Club;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Tests.Clubs;

/// <summary>Players for whom clubs are open.</summary>
static class ClubRobots
{
    public static Robot NewMember(this LocalServer server, string? club = null)
    {
        var robot = server.NewRobot(coins: 5000);
        server.Run(core =>
        {
            var player = core.Player(robot.Id);
            player.Data.Set("tableUnlockPoints", 60);
            player.Wallet.Add("tokens", 20, because: "test");
            core.Feature<FeatureSwitches>().Set(player, ClubRegister.Switch, true);
            core.Feature<FeatureSwitches>().Set(player, Tower.Switch, true);
        });
        server.Pump();
        if (club is not null)
            robot.Join(club);
        return robot;
    }

    public static string Found(this Robot robot, string name)
    {
        var data = new ClubCreationData { name = name, open = true };
        data.SetLogo(new ClubLogoData());
        data.SetCustomData(new ZivazoClubCustomData());
        return robot.Call<ClubsOperationResponse>(ClubsCalls.Create, new { data }).Club!.id;
    }

    public static void Join(this Robot robot, string club) =>
        Assert.True(robot.Call<ClubsOperationResponse>(ClubsCalls.JoinRequest, new { clubId = club }).OperationCompleted);

    public static void LeaveClub(this Robot robot) => Assert.True(robot.Call<ClubsOperationResponse>(ClubsCalls.Leave).OperationCompleted);
}
