/*
 * Sends milestones to the cloud analytics service with its own names for invitations, currency
 * changes and screen views. Send first tells the service of a new user id, then logs the event, so
 * what it logs comes after the change of user.
 */
using Harbinet.Economy;
using static Harbinet.Analytics.AnalyticsStrings;
using Parameter = (string Name, object? Value);

namespace Harbinet.Analytics;

public sealed class CloudAnalyticsImplementation(MobileAnalytics service, IAnalyticsWrapper? wrapper = null)
    : AnalyticImplementation(wrapper)
{
    /// <summary>
    /// The id last given to the service, kept so that SetUserId is called only when it changes.
    /// </summary>
    string _currentUserId = "";

    public override void Invite() => Send("share");

    public override void StartMatchNumber(long number) => service.LogEvent(GetEventMatchNumberId(number));

    public override void CurrenciesChanged(string reason, Currency[]? currencies)
    {
        // One event per currency, named by the sign: +10 coins and -2 tokens give an earn event
        // and a spend event, the latter with -2. Zero changes and a null array give none.
        foreach (var currency in currencies?.Where(currency => currency.value != 0) ?? [])
            Send(currency.value > 0 ? "earn_virtual_currency" : "spend_virtual_currency",
                (currency.type.ToString(), currency.value), (REASON, reason));
    }

    public override void NavigatedTo(string destination)
    {
        Send(VIEW_ITEM, (ITEM_ID, destination), ("item_name", destination));
        Send("screen_view", (SCREEN_NAME, destination), (SCREEN_CLASS, destination));
    }

    public override void PurchaseFinished(SoldProduct? product, bool completed)
    {
        // Failed purchases are reported too, told apart by 0 instead of 1.
        if (product is not null)
            Send(PURCHASE_FINISHED, [(COMPLETED, completed ? 1 : 0), .. ProductSet(product)]);
    }

    // "valuemicros" has always been thousandths.
    public override void AdvOnPaidEvent(AdImpression? impressionData)
    {
        // A null impression doesn't match the pattern and sends nothing; one without revenue is
        // still logged, with 0.
        if (impressionData is var (network, unit, instance, revenue, precision))
            service.LogEvent(
                "paid_ad_impression", ("ad_platform", "AdMob"), ("ad_source", network), ("ad_format", unit), ("ad_unit_name", instance),
                ("value", revenue ?? 0), ("valuemicros", (revenue ?? 0) * 1000), (CURRENCY, "USD"), ("precision", precision));
    }

    protected override Parameter[] FlowSet(int flow) => [(FLOW, flow)];

    protected override void Send(string name, params Parameter[] parameters)
    {
        // A null or empty id is ignored, so the service keeps the previous user.
        if (ServiceLocator.UserId is { Length: > 0 } userId && userId != _currentUserId)
        {
            _currentUserId = userId;
            service.SetUserId(userId);
        }

        service.LogEvent(name, parameters);
    }
}
