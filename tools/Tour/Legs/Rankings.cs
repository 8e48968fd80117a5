using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Groups;
using LeaderboardsPanel;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>Leaderboards with many rows: of players, of clubs, and of players in a war of the clubs.</summary>
sealed class Rankings : Leg
{
    static readonly string[] Names =
        ["Ines", "Milo", "Ruby", "Jun", "Colette", "Bastien", "Maximiliana", "Otto", "Noor", "Gaspard", "Wren", "Leopold", "Sacha"];

    public override RigOptions Start => new()
    {
        Now = new(2027, 3, 11, 0, 20, 0, DateTimeKind.Utc),
        Player = static player => player.Data.Set("tableUnlockPoints", 140),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        foreach (var (place, name) in Names.Index())
        {
            var robot = rig.Server.NewClubRobot(name);
            Count("victoriesWeek", "week", robot.Id, 9_400 - place * 37);
            Count("victoriesMonth", "month", robot.Id, 31_000 - place * 37);
            if (place >= 3)
                continue;
            var club = robot.FoundClub($"{name}’s Friends").id;
            Count("clubWar", "season", club, 7 - place);
            if (place == 2)
                ClubWar.Join(you, club);
        }

        Count("victoriesWeek", "week", rig.UserId, 9_200);
        you.Tap("leaderboards_menu").Reach("LeaderboardsPanel").Tap("victoriesWeek")
            .Reach(LeaderboardSceneController.SceneName).See("players", after: 2);
        you.Back().Reach("LeaderboardsPanel").Tap("clubWar").Reach(LeaderboardSceneController.SceneName).See("clubs", after: 2).Back();
        you.Open(LeaderboardSceneController.SceneName, new LeaderboardContext(Board("victoriesMonth"), isClubWar: false, new(57, 12)))
            .See("own-place-below", after: 2);
        you.Open("HomePanel")
            .Open(LeaderboardSceneController.SceneName, new LeaderboardContext(Board("victoriesWeek"), isClubWar: true, null));
        you.Wait(1);
        SceneManager.FindComponent<LeaderboardSceneController>()!.clubScroll.JumpToDataIndex(9);
        you.See("players-in-a-war", after: 2);

        static LeaderboardData Board(string id) =>
            ServiceLocator.MainConfig.leaderboardDataConfig.SelectMany(static section => section.leaderboards)
                .First(board => board._id == id);

        void Count(string table, string entry, string participant, long points) => rig.OnServer(player =>
            player.Server.Feature<Scores>().Add(table, player.Server.Feature<Calendar>().At(entry).Number, participant, 0, points));
    }
}
