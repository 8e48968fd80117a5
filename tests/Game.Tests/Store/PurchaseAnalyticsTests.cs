using Harbinet.Analytics;
using Harbinet.Tools;
using Zivazo.StoreV2;
using static Harbinet.Tests.Store.Shopping;

namespace Harbinet.Tests.Store;

public sealed class PurchaseAnalyticsTests
{
    [Fact]
    public void EveryPurchaseReachesTheCollectorOnceAndWithItsOutcome()
    {
        using var rig = Shopper(tokens: 100);
        rig.OpenStore();
        rig.PayFor("coins1");
        rig.Click("buy coins2");
        rig.WaitForSheet();
        rig.Click("cancel");
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy exchange1");
        rig.Tap("confirm");
        rig.RunUntil(() => Lines(rig, "economy_convert").Count > 0, frame: 0.1);

        Assert.Equal(2, Lines(rig, "iap_startpurchase").Count);
        Assert.Collection(Lines(rig, "iap_endpurchase"),
            paid => AssertHolds(
                paid, "\"sku\":\"coins1\"", "\"status\":\"succeeded\"", "\"order_id\":\"TEST.", "transaction_ctx", "offer_ctx", "Store"),
            left => AssertHolds(left, "\"sku\":\"coins2\"", "\"status\":\"cancelled\"", "\"order_id\":\"\""));
        AssertHolds(Assert.Single(Lines(rig, "economy_convert")), "exchange1", "transaction_ctx");
        Assert.Contains(
            Lines(rig, "offers_displayoffer"), line => line.Contains("embedded") && line.Contains("\"offer_id\":\"starterBundle\""));
    }

    static void AssertHolds(string line, params string[] parts) => Assert.All(parts, part => Assert.Contains(part, line));

    /// <summary>Each event with its contexts, as one text.</summary>
    static List<string> Lines(GameRig rig, string schema) =>
    [
        .. rig.Server.Run(static core => core.Feature<Server.Analytics.EventCollector>().Lines()).Select(line => FullEvent.Read(line)!)
            .Where(line => line.data.Contains(schema)).Select(line => line.data + string.Concat(line.contexts)),
    ];
}
