/*
 * Turns each event into a dictionary of texts for the attribution service, which is looked up anew
 * at each Send. Most milestones come from the base; overrides change the purchase, the division
 * change and the form of revenues.
 */
using System.Globalization;
using Harbinet.Ads;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;
using static Harbinet.Analytics.AnalyticsStrings;
using Parameter = (string Name, object? Value);

namespace Harbinet.Analytics;

/// <summary>This service takes texts only: revenues with a point, other fractions as the device writes them.</summary>
public sealed class AttributionAnalyticsImplementation(IAnalyticsWrapper? wrapper = null) : AnalyticImplementation(wrapper)
{
    /// <summary>
    /// Unlike the base, also reports a direction of 0.
    /// </summary>
    public override void DivisionChanged(int division, int direction) =>
        Send(HB_LEAGUE_CHANGED, (HB_NEW_LEAGUE, division), (HB_DIRECTION, direction));

    public override void PurchaseFinished(SoldProduct? product, bool completed)
    {
        // Only completed purchases count as revenue here.
        if (product is null || !completed)
            return;
        // The net price for the player's country is reported, not the price paid.
        var net = SorvelIAPUtils.GetNetPrice(product.Price, CountryHelper.GetCountry());
        Send("af_purchase", ("af_currency", product.CurrencyCode), ("af_revenue", Revenue(net)), ("af_quantity", 1),
            ("af_content_id", product.Id));
    }

    protected override Parameter[] FlowSet(int flow) => [];

    /// <summary>
    /// Six decimals and a point on any device: 4.2 becomes "4.200000".
    /// </summary>
    protected override object Revenue(double amount) => amount.ToString("F6", CultureInfo.InvariantCulture);

    protected override void Send(string name, params Parameter[] parameters)
    {
        try
        {
            // Without a registered service nothing is built or sent. A null value becomes an empty
            // text; a repeated parameter name makes ToDictionary throw, and the event is dropped
            // below.
            Services.GetIfRegistered<IAttributionService>()
                ?.SendEvent(name, parameters.ToDictionary(given => given.Name, given => $"{given.Value}"));
        }
        catch (Exception error)
        {
            Log.Exception(error, $"[Analytics] {name} is lost");
        }
    }
}
