namespace Harbinet.Analytics.Events;

public sealed record MetagamePlay(string metagame_subtype, string metagame_type) : AnalyticsEvent("metagame", "play")
{
    public static MetagamePlay GetWith(string metagame_subtype, string metagame_type) => new(metagame_subtype, metagame_type);
}

public sealed record MetagameTransaction(
    string item_name, long item_qty, string metagame_subtype, string metagame_type, string? transaction_id = null)
    : AnalyticsEvent("metagame", "transaction")
{
    public static MetagameTransaction GetWith(
        string item_name, long item_qty, string metagame_subtype, string metagame_type, string? transaction_id = null) =>
        new(item_name, item_qty, metagame_subtype, metagame_type, transaction_id);
    public MetagameTransaction WithTransactionId(string? value) => this with { transaction_id = value };
}

public sealed record MetagameContinue(string metagame_subtype, string metagame_type) : AnalyticsEvent("metagame", "continue")
{
    public static MetagameContinue GetWith(string metagame_subtype, string metagame_type) => new(metagame_subtype, metagame_type);
}

public sealed record CollectiblesGetcollectibles(CollectiblesGetcollectibles_Collectibles[] collectibles)
    : AnalyticsEvent("collectibles", "get collectibles", ofThisGame: true)
{
    public static CollectiblesGetcollectibles GetWith(CollectiblesGetcollectibles_Collectibles[] collectibles) => new(collectibles);
}

public readonly record struct CollectiblesGetcollectibles_Collectibles(string name, long qty);

public sealed record PlinkoUnlockboard() : AnalyticsEvent("plinko", "unlock board", "1-1-0", ofThisGame: true)
{
    public static PlinkoUnlockboard Instance => new();
}

public sealed record PlinkoPlay() : AnalyticsEvent("plinko", "play", "1-1-0", ofThisGame: true)
{
    public static PlinkoPlay Instance => new();
}

public sealed record PlinkoCompleteboard() : AnalyticsEvent("plinko", "complete board", "1-1-0", ofThisGame: true)
{
    public static PlinkoCompleteboard Instance => new();
}

public sealed record SafeIncreasesafe() : AnalyticsEvent("safe", "increase safe", ofThisGame: true)
{
    public static SafeIncreasesafe Instance => new();
}

public sealed record SafeSafecompleted(SafeSafecompleted_CurrencyCompleted currency_completed)
    : AnalyticsEvent("safe", "safe completed", ofThisGame: true)
{
    public static SafeSafecompleted GetWith(SafeSafecompleted_CurrencyCompleted currency_completed) => new(currency_completed);
}

public enum SafeSafecompleted_CurrencyCompleted { coins, tokens, coins_tokens }
