/*
 * Renames milestones to the event and parameter names that this service expects and logs them
 * through the given OutsideService. Purchases use a product set of their own instead of the
 * inherited ProductSet, while table events keep the base's form, with the screen orientation added
 * at the start of a game.
 */
using static Harbinet.Analytics.AnalyticsStrings;
using Parameter = (string Name, object? Value);

namespace Harbinet.Analytics;

public sealed class FacebookAnalyticsImplementation : AnalyticImplementation
{
    const string ContentType = "fb_content_type", ContentId = "fb_content_id", Description = "fb_description", ValueToSum = "valueToSum";

    readonly OutsideService service;

    /// <summary>
    /// The base constructor registers the adapter first; only then is the service stored and the
    /// activation logged. Each construction logs one activation, so build the adapter once per
    /// start of the game.
    /// </summary>
    public FacebookAnalyticsImplementation(OutsideService service, IAnalyticsWrapper? wrapper = null) : base(wrapper) =>
        (this.service = service).LogEvent("ActivateApp");

    public override void TutorialCompleted() => Send("fb_mobile_tutorial_completion");
    public override void TicketChanged(int league, int delta, string reason) =>
        Send(TICKETS_CHANGED, (REASON, reason), (LEAGUE, league), (DELTA, delta));
    public override void SpinChanged(int league, int delta, int cost, string reason) =>
        Send("SpinChanged", (REASON, reason), (LEAGUE, league), (DELTA, delta), (COST, cost));
    /// <summary>
    /// The content type is fixed and tells these views from the access flows, which share the same
    /// two keys.
    /// </summary>
    public override void NavigatedTo(string destination) =>
        Send("fb_mobile_content_view", (ContentType, "NavigatedTo"), (ContentId, destination));
    public override void AchievedLevel(int newDivision) => Send("fb_mobile_level_achieved", ("fb_level", newDivision));
    public override void UnlockedAchievement(string description) => Send("fb_mobile_achievement_unlocked", (Description, description));
    public override void TrophyGained(string type, string id) => Send(HB_TROPHY_GAINED, (ContentType, type), (Description, id));

    public override void PurchaseStarted(SoldProduct? product)
    {
        if (product is not null)
            Send("fb_mobile_initiated_checkout", OwnProductSet(product));
    }

    public override void PurchaseFinished(SoldProduct? product, bool completed)
    {
        // Both outcomes are sent under different names, with the transaction id added to the set
        // that PurchaseStarted uses.
        if (product is not null)
            Send(completed ? "LogPurchase" : "fb_mobile_purchase_failed",
                [.. OwnProductSet(product), ("fb_transaction_id", product.TransactionId)]);
    }

    /// <summary>
    /// Flow 2 is sent as "AF_2", a text instead of the base's number.
    /// </summary>
    protected override Parameter[] FlowSet(int flow) => [(ContentType, "AccessFlow"), (ContentId, $"AF_{flow}")];

    /// <summary>
    /// Extends the inherited set, so a parameter added there shows up here as well.
    /// </summary>
    protected override Parameter[] StartSet(GameTable table, string eventType) =>
        [.. base.StartSet(table, eventType), (SCREEN_ORIENTATION, ServiceLocator.DeviceDetails.Orientation)];

    protected override void Send(string name, params Parameter[] parameters) => service.LogEvent(name, parameters);

    /// <summary>
    /// The date is the moment of sending, in UTC, so the start and the end of one purchase carry
    /// different times. The "u" format gives yyyy-MM-dd HH:mm:ssZ in any culture.
    /// </summary>
    static Parameter[] OwnProductSet(SoldProduct product) =>
    [
        (ValueToSum, (float)product.Price), ("fb_iap_product_type", "iapp"),
        ("fb_transaction_date", ServiceLocator.NowProvider.UtcNow.ToString("u")), ("fb_num_items", 1),
        ("fb_currency", product.CurrencyCode), (Description, product.Description),
        (ContentId, product.Id), ("fb_content_title", product.Title),
    ];
}
