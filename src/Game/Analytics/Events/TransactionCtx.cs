/*
 * Builds up the amounts of one operation: each helper fixes one counter name and passes the value
 * to the inherited With, whose result is a TransactionCtx again, so calls chain as in
 * Instance.WithCoins(-50).WithSwords(1).
 */
namespace Harbinet.Analytics.Events;

/// <summary>
/// The amounts that one operation changed, by the collector's counter names ("coins", "tickets.low", "ingredient.apple").
/// </summary>
public sealed record TransactionCtx() : CounterListContext<TransactionCtx>("3-x-x")
{
    /// <summary>
    /// Makes a new context at each read, so hold on to the result of a chain; reading Instance
    /// again starts over.
    /// </summary>
    public static TransactionCtx Instance => new();
    public static TransactionCtx GetWith(params IEnumerable<(string name, long value)> _vertical) => new TransactionCtx().With(_vertical);
    public TransactionCtx WithCoins(long value) => With("coins", value);
    public TransactionCtx WithTokens(long value) => With("tokens", value);
    public TransactionCtx WithCouponsSeasonal(long value) => With("coupons.seasonal", value);
    public TransactionCtx WithLeaguePoint(long value) => With("league_point", value);
    public TransactionCtx WithPlinkoPartialPlay(long value) => With("plinko.partial_play", value);
    public TransactionCtx WithPlinkoPlay(long value) => With("plinko.play", value);
    public TransactionCtx WithSkipit(long value) => With("skipit", value);
    public TransactionCtx WithSwords(long value) => With("swords", value);
}
