using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Plays at the monthly table when there are stars for it, else up the ladder of the super table.</summary>
sealed class SpecialTables(LocalServer server, Robot robot, Random luck)
{
    const int Steps = 4;

    public bool Play()
    {
        var isPlayed = PlayAt("MONTHLY_ZIVAZO") || PlayAt($"SUPER_ZIVAZO_{robot.Coins switch { <= 5_000 => 1, <= 50_000 => 2, _ => 3 }}");
        for (var index = 0; index < Steps; index++)
            robot.Try("SuperTable_Redeem", new { mode = "Zivazo", index });
        return isPlayed;
    }

    bool PlayAt(string table) => PlayedMatch.To501(server, robot, table, wins: luck.Next(2) == 0);
}
