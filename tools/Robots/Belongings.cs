using Harbinet.Foundation;
using Harbinet.Server;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>All that a device shows of its player's currencies, items and data, to be held against the server's books.</summary>
/// <param name="Currencies">By name, without "currency.".</param>
/// <param name="Items">By type, without "items.".</param>
public sealed record Belongings(Dictionary<string, long> Currencies, Dictionary<string, Item[]> Items, Dictionary<string, string> Data)
{
    /// <summary>Gives the player things of every kind, of which some could get lost.</summary>
    public static void Endow(Caller player)
    {
        player.Wallet.Grant(
            [Amounts.Reward("items.medals.pass_gold_spring", 2), Amounts.Reward("currency.ingredient.rice", 7)], because: "test");
        player.Wallet.Items.AddToHeap("items.horseRaceIngredient", 30);
    }

    public static Belongings Of(Robot robot) => new(robot.Balances, robot.Items, robot.Data);

    /// <returns>A line for each entry that the ledger or the player's records have otherwise.</returns>
    public string[] DifferencesFrom(Caller player)
    {
        var booked = player.Server.Database.Query<(string, long)>(
            $"select currency, sum(change) from ledger where account = {player.Id} group by currency").ToDictionary();
        var lines = new List<string>();
        foreach (var name in Currencies.Keys.Union(booked.Keys))
        {
            var change = booked.GetValueOrDefault(name);
            Compare(name, Currencies.GetValueOrDefault(name), change);
            Compare($"{name}'s balance", player.Wallet.Balance(name), change);
        }

        foreach (var type in Items.Keys.Union(player.Wallet.Items.Types))
            Compare(type, Written(Items.GetValueOrDefault(type, []).Where(item => !item.IsExpired(player.Now))),
                Written(player.Wallet.Items.Of(type)));
        foreach (var key in Data.Keys.Union(player.Data.Keys))
            Compare(key, Data.GetValueOrDefault(key), player.Data.Text(key));
        return [.. lines];

        void Compare<T>(string what, T shown, T kept)
        {
            if (!Equals(shown, kept))
                lines.Add($"{what} is {shown}, and {kept} in the books.");
        }
    }

    static string Written(IEnumerable<Item> items) => string.Join(", ", items.Select(RecordJson.Write).Order(StringComparer.Ordinal));
}
