using Harbinet.ClubWarTower.V2;
using Harbinet.Robots;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Bench;

/// <summary>How robots fight a club war.</summary>
static class Towers
{
    public static ClubWarData Read(Robot robot)
    {
        var war = robot.Call<ClubWarData>(ClubWarData.GetDataCall);
        war.ParseFields();
        return war;
    }

    /// <summary>Throws at the towers that make three points with the fewest swords, the cheapest first.</summary>
    public static void Attack(Robot robot, DateTime now)
    {
        for (var swords = (int)robot.Balances["clubWarSword"]; swords > 0;)
        {
            var war = Read(robot);
            var isOpen = war.happyHoursInterval!.Any(hour => hour.Contains(now));
            int Need(int tower)
            {
                var score = war.subScores[tower];
                return Math.Max(0, score.enemySubScore + score.enemyShields - score.clubSubScore + 1);
            }

            int[] normal = [.. Enumerable.Range(0, TowerClubWarResponse.SpecialTower).OrderBy(Need)];
            int[] withSpecial = [normal[0], TowerClubWarResponse.SpecialTower];
            var plan = withSpecial.Sum(Need) < normal.Sum(Need) ? withSpecial : normal;
            var target = plan.Where(tower => Need(tower) > 0 && (isOpen || tower != TowerClubWarResponse.SpecialTower))
                .Select(static tower => (int?)tower).MinBy(tower => Need(tower!.Value));
            if (target is not { } tower)
                return;
            var thrown = Math.Min(swords, Need(tower));
            robot.Call(ClubWarData.AttackTowerCall, new ClubWarAttack(tower, thrown));
            swords -= thrown;
        }
    }
}
