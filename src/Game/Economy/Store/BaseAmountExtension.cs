using Harbinet.Foundation;

namespace Harbinet.Store.Backend;

/// <summary>Looking up, adding and writing lists of costs and rewards.</summary>
public static class BaseAmountExtension
{
    const string CurrencyPrefix = "currency.";

    /// <summary>What a purchasable without costs shows as its price.</summary>
    public static BaseAmount FreeCostAmount { get; } = GetBaseAmount<BaseAmount>("free", 1);

    public static T GetBaseAmount<T>(string id, long amount) where T : BaseAmount, new() => new() { id = id, amount = amount };

    public static PaymentAmount ToPaymentAmount(this BaseAmount amount) => GetBaseAmount<PaymentAmount>(amount.id, amount.amount);

    public static RewardAmount ToRewardAmount(this BaseAmount amount) => GetBaseAmount<RewardAmount>(amount.id, amount.amount);

    public static CurrencyType? GetCurrencyType(this BaseAmount amount) => amount.id.StartsWith(CurrencyPrefix, StringComparison.Ordinal)
        ? amount.id.Replace(CurrencyPrefix, "").ToEnum<CurrencyType>(ignoreCase: true)
        : null;

    public static long GetValueOrDefault(this IEnumerable<BaseAmount>? amounts, CurrencyType type) =>
        amounts.GetCurrencyData(type)?.amount ?? 0;

    public static T? GetCurrencyData<T>(this IEnumerable<T>? amounts, CurrencyType type) where T : BaseAmount =>
        amounts?.FirstOrDefault(amount => amount.GetCurrencyType() == type);

    /// <summary>The amount of the first with this id, else of the first whose id begins with it, else 0.</summary>
    public static long GetAmount<T>(this IEnumerable<T>? amounts, string id) where T : BaseAmount =>
        (amounts?.FirstOrDefault(amount => amount.id == id)
            ?? amounts?.FirstOrDefault(amount => amount.id.StartsWith(id, StringComparison.Ordinal)))?.amount ?? 0;

    /// <summary>The tag that shows its icon in a text; empty when it has none.</summary>
    public static string GetIcon(this BaseAmount amount) => Consts.CurrencyToIconMap.GetValueOrDefault(amount.id, "");

    /// <summary>Empty when it has no icon.</summary>
    public static string GetValueAndIcon(this BaseAmount amount, Func<string, long, string>? format = null) =>
        amount.GetIcon() is { Length: > 0 } icon
            ? format?.Invoke(icon, amount.amount) ?? $"{CoreEngineFormatter.FormatNumber(amount.amount)} {icon}"
            : "";

    /// <summary>With the first icon of the sheet whose name occurs in the id; null when there is none.</summary>
    public static string? GetValueAndIcon(this BaseAmount amount, TextSpriteSheet sheet, Func<string, long, string>? format = null)
    {
        if ((PlaceIn(sheet, amount.id) ?? PlaceIn(sheet, amount.GeneratedFrom())) is not { } place)
            return null;
        var icon = $"<sprite={place}>";
        return format?.Invoke(icon, amount.amount)
            ?? $"<nobr>{CoreEngineFormatter.FormatNumber(amount.amount)} <color=white>{icon}</color></nobr>";
    }

    public static string ToValueIconString<T>(
        this IEnumerable<T> amounts, string? separator = null, Func<string, long, string>? format = null)
        where T : BaseAmount =>
        amounts.JoinToString(separator, amount => amount.GetValueAndIcon(format));

    /// <summary>Leaves out what is nothing, and what has no icon.</summary>
    public static string ToValueIconString<T>(
        this IEnumerable<T> amounts, TextSpriteSheet sheet, string? separator = null, Func<string, long, string>? format = null)
        where T : BaseAmount =>
        amounts.Where(amount => amount.amount > 0)
            .Select(amount => amount.GetValueAndIcon(sheet, format)).OfType<string>().JoinToString(separator);

    /// <summary>Each id once, in the order of first appearance. What was drawn from something counts as that.</summary>
    public static BaseAmount[] AggregateAmounts(this IEnumerable<BaseAmount>? amounts) =>
        Sum<BaseAmount>(amounts ?? [], amount => amount.GeneratedFrom() ?? amount.id);

    /// <exception cref="ArgumentException">One of the arrays names an id twice.</exception>
    public static T[] AddAmounts<T>(this IEnumerable<T>? amounts, params T[]?[] others) where T : BaseAmount, new()
    {
        if (others.SelectMany(other => (other ?? []).CountBy(amount => amount.id)).FirstOrDefault(id => id.Value > 1).Key is { } twice)
            throw new ArgumentException($"'{twice}' stands twice in one list; each id may stand once.", nameof(others));
        return Sum<T>((amounts ?? []).Concat(others.SelectMany(other => other ?? [])), amount => amount.id);
    }

    /// <summary>The same ids and amounts in the same order.</summary>
    public static bool ArrayEquals<T>(this T[] one, T[] other) where T : BaseAmount =>
        one.Select(amount => (amount.id, amount.amount)).SequenceEqual(other.Select(amount => (amount.id, amount.amount)));

    public static string ToStringExt(this BaseAmount amount) => $"{amount.id}: {amount.amount}";

    static string? GeneratedFrom(this BaseAmount amount) => amount.Properties.GetValueOrDefault("generatedFrom") as string;

    static int? PlaceIn(TextSpriteSheet sheet, string? id) =>
        sheet.Names.Index().Where(sprite => id?.Contains(sprite.Item, StringComparison.Ordinal) == true)
            .Select(int? (sprite) => sprite.Index).FirstOrDefault();

    static T[] Sum<T>(IEnumerable<BaseAmount> amounts, Func<BaseAmount, string> idOf) where T : BaseAmount, new() =>
        [.. amounts.GroupBy(idOf, (id, same) => GetBaseAmount<T>(id, same.Sum(amount => amount.amount)))];
}
