namespace Harbinet.Server.Resets;

/// <summary>What players have lost because its time was over. Their game tells them at its next start.</summary>
public sealed class LapsedGoods : Feature
{
    public static void Note(Caller player, string id, long amount)
    {
        if (amount < 1)
            return;
        var untold = player.Record<Untold>().amounts;
        untold[id] = untold.GetValueOrDefault(id) + amount;
    }

    protected internal override void SetUp(Setup setup) => setup.OpenAppPart("lapsed", static player =>
    {
        var untold = player.Record<Untold>();
        RewardAmount[] lost = [.. untold.amounts.Select(static entry => Amounts.Reward(entry.Key, entry.Value))];
        untold.amounts.Clear();
        return lost is [] ? null : lost;
    });

    sealed class Untold
    {
        public Dictionary<string, long> amounts = [];
    }
}
