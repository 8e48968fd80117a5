using Harbinet.Players;

namespace Harbinet.Server.Players;

/// <summary>The rewards "items.medals.NAME_METAL_SEASON". Each further medal of a kind is one size larger.</summary>
sealed class Medals : Feature
{
    const string Types = MedalItemProperty.ItemType + ".";

    /// <summary>As other players see them.</summary>
    public static Item[] Of(Caller player)
    {
        Describe(player);
        return [.. TypesOf(player).SelectMany(player.Wallet.Items.Of)];
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Reward(Goods.ItemPrefix + Types, static (player, reward, _) =>
        {
            var given = player.Wallet.Items.Add(reward.id, reward.amount);
            Describe(player);
            return [Amounts.Reward(reward.id, given)];
        }, static id => id.Split('_').Length == 3);
        setup.On<Arriving>(static arriving => Describe(arriving.Player));
    }

    /// <summary>The games go by a medal's properties. Those that were given without any are told by the name of their type.</summary>
    static void Describe(Caller player)
    {
        foreach (var type in TypesOf(player))
            if (type.Split('_') is [_, var metal, var season])
                foreach (var (earlier, medal) in player.Wallet.Items.Of(type).Index())
                    if (medal.properties.Length == 0)
                        medal.properties = RecordJson.Write(new MedalItemProperty
                        {
                            year = player.Now.Year, material = Capitalised(metal), season = Capitalised(season), amount = earlier + 1,
                        });
    }

    static IEnumerable<string> TypesOf(Caller player) =>
        player.Wallet.Items.Types.Where(static type => type.StartsWith(Types, StringComparison.Ordinal));

    static string Capitalised(string word) => char.ToUpperInvariant(word[0]) + word[1..];
}
