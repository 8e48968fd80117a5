using Harbinet.Players;

namespace Harbinet.Server.Players;

/// <summary>The achievements. Nothing is stored about them: they follow from a player's statistics.</summary>
sealed class Achievements : Feature
{
    readonly Dictionary<string, (string Key, int Threshold)> goals = [];

    public List<ZivazoAchievement> All { get; } = [];

    public bool IsReached(Caller player, string id) =>
        goals.TryGetValue(id, out var goal) && player.Data.Number(goal.Key) >= goal.Threshold;

    protected internal override void SetUp(Setup setup)
    {
        foreach (var (name, series) in Server.Catalogue.Read<Dictionary<string, Series>>("achievements"))
        {
            var key = PlayerKeys.Total + series.counter;
            if (!PlayerKeys.Statistics.Contains(key))
                throw Catalogue.Fault("achievements", name, $"\"{series.counter}\" is not counted");
            foreach (var threshold in series.thresholds)
            {
                goals[$"{name}.{threshold}"] = (key, threshold);
                All.Add(new()
                {
                    id = $"{name}.{threshold}", nameKey = $"achievement_{name}",
                    descriptionKey = $"achievement_{name}_goal", threshold = threshold,
                    statTime = "Total", statisticKey = char.ToUpperInvariant(series.counter[0]) + series.counter[1..],
                });
            }
        }
    }

    sealed record Series(string counter, int[] thresholds);
}
