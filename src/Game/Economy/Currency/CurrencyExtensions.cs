using System.Globalization;

namespace Harbinet.Economy;

public static class CurrencyExtensions
{
    static readonly (CurrencyType Type, string Key)[] Reported =
    [
        (CurrencyType.Coins, "coins"), (CurrencyType.Tokens, "tokens"),
        (CurrencyType.FreeSpins, "spins"), (CurrencyType.Tickets, "tickets"), (CurrencyType.XP, "xp"),
    ];

    /// <summary>The sums that analytics know, as in <c>{"coins":150,"xp":5}</c>.</summary>
    public static string ToMultiValueJson(this Currency[] args)
    {
        var pairs = Reported
            .Select(entry => (entry.Key, Sum: args.Where(currency => currency.type == entry.Type).Sum(currency => currency.value)))
            .Where(entry => entry.Sum > 0)
            .Select(entry => string.Create(CultureInfo.InvariantCulture, $"\"{entry.Key}\":{entry.Sum}"));
        return $"{{{string.Join(',', pairs)}}}";
    }

    /// <summary>None for a currency that the server doesn't keep.</summary>
    public static string? Id(this CurrencyType type) => Consts.CurrencyIdToCurrencyType.FirstOrDefault(entry => entry.Value == type).Key;

    public static BaseAmount ToBaseAmount(this Currency c) => new() { id = c.type.Id() ?? "", amount = c.value };

    public static void SetCurrencyPanel(this CurrencyPanel p, Currency c)
    {
        p.Enabled = true;
        p.icon?.SceneObject.SetActive(true);
        p.Currency = c;
    }

    /// <summary>Words in place of an amount.</summary>
    public static void SetCurrencyPanel(this CurrencyPanel p, string s)
    {
        p.Enabled = false;
        p.icon?.SceneObject.SetActive(false);
        p.value?.Text = s;
    }
}
