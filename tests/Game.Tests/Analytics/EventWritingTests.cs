using System.Text.Json;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;

namespace Harbinet.Tests.Analytics;

public sealed class EventWritingTests
{
    public static TheoryData<Func<AnalyticsRecord>, string> Lines => new()
    {
        {
            () => GameplayKickedout.Instance,
            """{"action":"kicked out","reason":"inactive","type":"gameplay","_schema":"depot:com.harbinet/analytics/gameplay_kickedout/1-0-0"}"""
        },
        {
            () => GameplayEndmatch.GetWith(GameplayEndmatch_Outcome.draw).WithHayBoosterValue(1.5),
            """{"outcome":"draw","hay_booster_minutes":0,"hay_booster_value":1.5,"action":"end match","type":"gameplay","_schema":"depot:com.harbinet.pelmora/analytics/gameplay_endmatch/1-0-0"}"""
        },
        {
            () => SocialReport.GetWith("Zoé \"Z\""),
            """{"user_id":"Zoé \"Z\"","reason":"","action":"report","type":"social","_schema":"depot:com.harbinet/analytics/social_report/1-1-0"}"""
        },
        {
            () => TestingCtx.GetWith([new("rules", "b")]),
            """{"tests":[{"name":"rules","variant":"b"}],"_schema":"depot:com.harbinet/analytics/testing_ctx/1-0-0"}"""
        },
        {
            () => TransactionCtx.GetWith(("coins", 5), ("hay", 1)).WithCoins(7),
            """{"_map":[{"key":"hay","value":1},{"key":"coins","value":7}],"_schema":"depot:com.harbinet.pelmora/analytics/transaction_ctx/3-x-x","_meta":{"vertical":true}}"""
        },
    };

    [Theory]
    [MemberData(nameof(Lines), DisableDiscoveryEnumeration = true)]
    public void KeysComeInTheCollectorsOrder(Func<AnalyticsRecord> record, string line) => Assert.Equal(line, record().ToJson());

    [Fact]
    public void EveryRecordCanBeWrittenEmptyUnderASchemaOfItsOwn()
    {
        var schemas = typeof(AnalyticsRecord).Assembly.GetTypes().Where(type => type.IsSealed && type.IsSubclassOf(typeof(AnalyticsRecord)))
            .Select(type => type.GetConstructors().Single())
            .Select(maker => (AnalyticsRecord)maker.Invoke(new object?[maker.GetParameters().Length]))
            .Select(record => JsonDocument.Parse(record.ToJson()).RootElement.GetProperty("_schema").GetString())
            .ToList();
        Assert.Distinct(schemas);
    }

    [Fact]
    public void AServersTransactionIsReadBack() =>
        Assert.Equal(-100, Assert.Single(RecordJson.Read<TransactionCtx>("""{"_map":[{"key":"coins","value":-100}]}""")._map).value);

    [Fact]
    public void ThePlayersCountersGoToTheirFieldsOrElseToTheList()
    {
        var user = UserCtx.GetWith("id", DateTime.UnixEpoch, "id", "Ann")
            .With(("coins", 5), ("coupon_factory.summer.fuse", 2), ("tickets.low", 1), ("tickets.high", 4), ("ingredient.caviar", 3));

        Assert.Equal((5, 2, new UserCtx_Tickets(4, 1, 0)), (user.coins, user.coupon_factory.summer.fuse, user.tickets));
        Assert.Equal("ingredient.caviar", Assert.Single(user._map).key);
        Assert.Contains("\"join_ts\":\"1970-01-01T00:00:00.0000000Z\"", user.ToJson());
        Assert.StartsWith("property 'coupons' is a UserCtx_Coupons,",
            Assert.Throws<ArgumentException>(() => user.With("coupons", 1)).Message);
    }
}
