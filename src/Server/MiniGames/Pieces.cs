namespace Harbinet.Server.MiniGames;

/// <summary>
/// Currencies that come in pieces. "partial.X" is worth one X as soon as there are as many as its cap, and what is over stays. A reward
/// answers with the pieces that were given, and with what has come of them.
/// </summary>
sealed class Pieces : Feature
{
    const string Prefix = Goods.CurrencyPrefix + "partial.";

    protected internal override void SetUp(Setup setup) => setup.Reward(Prefix, Give, WholeOf);

    bool WholeOf(string id) => KindOf(id) is { maxValue: > 0 } && KindOf(Goods.CurrencyPrefix + id[Prefix.Length..]) is not null;

    CurrencyKind? KindOf(string id) => Server.Goods.Currencies.GetValueOrDefault(Goods.NameOf(id, Goods.CurrencyPrefix));

    IEnumerable<RewardAmount> Give(Caller player, RewardAmount reward, string because)
    {
        var (held, whole) = (player.Wallet.Balance(reward.id), Goods.CurrencyPrefix + reward.id[Prefix.Length..]);
        var (made, left) = Math.DivRem(checked(held + reward.amount), KindOf(reward.id)!.maxValue);
        if (left > held)
            player.Wallet.Add(reward.id, left - held, because);
        else
            player.Wallet.Take(reward.id, held - left, because);
        yield return Amounts.Reward(reward.id, reward.amount);
        if (made > 0)
            yield return Amounts.Reward(whole, player.Wallet.Add(whole, made, because));
    }
}
