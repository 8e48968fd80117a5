using Harbinet.Club;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Robots;

/// <summary>Clubs of robots, for tests and tools.</summary>
public static class LocalClubs
{
    /// <summary>A player who has got so far that clubs are open, and can pay for one.</summary>
    public static Robot NewClubRobot(
        this LocalServer server, string name = "", string portrait = "", long points = 60, bool keepsHistory = true)
    {
        var robot = server.NewRobot(keepsHistory: keepsHistory);
        server.Run(core =>
        {
            var player = core.Player(robot.Id);
            player.Data.Set("tableUnlockPoints", points);
            player.Wallet.Add("tokens", 100, because: "test");
            core.Feature<Server.Home.FeatureSwitches>().Set(player, "clubs", true);
            if (name.Length > 0)
                player.Name = name;
            if (portrait.Length > 0)
                player.Data.Set("avatarId", portrait);
        });
        server.Pump();
        return robot;
    }

    public static ClubData FoundClub(
        this Robot robot, string name, string description = "", bool open = true, int table = 0, ClubLogoData? logo = null)
    {
        var answer = robot.Call<ClubsOperationResponse>(ClubsCalls.Create, ClubRequest(name, description, open, table, logo));
        return answer.Club ?? throw new InvalidOperationException($"{name} wasn't founded: {answer.ErrorMessage}");
    }

    public static object ClubRequest(string name, string description = "", bool open = true, int table = 0, ClubLogoData? logo = null)
    {
        var data = new ClubCreationData { name = name, description = description, open = open, joinSkillMin = table };
        data.SetLogo(logo ?? new(2, 1, 5, league: 3));
        data.SetCustomData(new ZivazoClubCustomData { xrStars = 7 });
        return new { data };
    }

    public static void JoinClub(this Robot robot, string clubId) => robot.Call(ClubsCalls.JoinRequest, new { clubId });
}
