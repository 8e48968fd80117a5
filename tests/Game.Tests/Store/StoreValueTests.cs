using System.Globalization;
using Harbinet.Billing;
using Harbinet.Engine;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;
using Harbinet.Store;
using Harbinet.Store.Backend;
using Zivazo;

namespace Harbinet.Tests.Store;

public sealed class StoreValueTests : IDisposable
{
    static readonly DateTime Noon = new(2027, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    readonly CultureInfo culture = CultureInfo.CurrentCulture;
    readonly DeviceLanguage language = Application.Language;

    public StoreValueTests() => (CultureInfo.CurrentCulture, Application.Language) = (new("fr-FR"), DeviceLanguage.French);

    public void Dispose() => (CultureInfo.CurrentCulture, Application.Language) = (culture, language);

    [Theory]
    [InlineData(1, "", false, true)]
    [InlineData(0, "", false, false)]
    [InlineData(0, "2027-03-10T11:59:00.0000000Z", false, true)]
    [InlineData(0, "2027-03-10T12:00:00.0000000Z", false, false)]
    [InlineData(1, "", true, false)]
    public void APurchasableIsAvailableUnlessLockedOrUsedUpForItsPeriod(int remaining, string expire, bool locked, bool isAvailable) =>
        Assert.Equal(isAvailable, new PurchasableInstance { remaining = remaining, expire = expire, locked = locked }.IsAvailable(Noon));

    [Fact]
    public void WhatNeverEndsSetsNoTimer()
    {
        var endless = new ContainerInstance { remaining = -1, purchasables = [new() { remaining = 5 }] };
        Assert.Equal(DateTime.MaxValue, new PurchasingOffersData([endless]).GetClosestExpiration(Noon));
        Assert.Equal(DateTimeKind.Utc, endless.Expire.Kind);

        endless.Purchasables[0].window = new() { start = "2027-03-01T00:00:00Z", end = "2027-03-10T13:00:00Z" };
        Assert.Equal(Noon.AddHours(1).AddSeconds(5), new PurchasingOffersData([endless]).GetClosestExpiration(Noon));
    }

    [Fact]
    public void PropertiesAreReadByTheirTypeInAnyCountry()
    {
        ContainerInstance.ContainerOfferProperty[] properties =
            [new() { key = "factor", type = "float", value = "1.5" }, new() { key = "scenes", type = "csv", value = "a,, b" }];
        Assert.Equal(1.5f, properties.GetFloatOrDefault("factor"));
        Assert.Equal(["a", "", " b"], properties.GetArrayOrDefault("scenes"));
        Assert.Equal(7, properties.GetIntOrDefault("factor", 7));
    }

    [Theory]
    [InlineData("0.99", "USD", 0, "$ 0,99")]
    [InlineData("6.99", "EUR", 30, "9,99 €")]
    [InlineData("1.99", "XAF", 20, "2,49 XAF")]
    [InlineData("0.01", "EUR", 0, "0,00 €")]
    public void PricesAreWrittenWithTheirSignAndBeforeTheirDiscount(string price, string currency, float discount, string text) =>
        Assert.Equal(text, SorvelIAPUtils.FormatProductPrice(
            new(new("id", "sku"), new(decimal.Parse(price, CultureInfo.InvariantCulture), currency)), 0, discount));

    [Fact]
    public void TheStoresOldPriceIsWrittenLikeTheNewOneAndTheNetPriceLosesTaxAndShare()
    {
        Assert.Equal("5,49", StoreUtility.ToStorePrice(3, 40));
        Assert.Equal(5.83, SorvelIAPUtils.GetNetPrice(new ProductMetadata(9.99m, "EUR"), "FR"), 2);
    }

    [Fact]
    public void AmountsAreSummedByIdInTheOrderOfTheirFirstAppearance()
    {
        RewardAmount drawn = new() { id = "x", amount = 2, properties = """{"generatedFrom":"b"}""" };
        Assert.Equal(["a: 4", "b: 4"],
            Rewards(("a", 1), ("b", 2), ("a", 3)).Append(drawn).AggregateAmounts().Select(amount => amount.ToStringExt()));
        Assert.True(Rewards(("a", 1)).AddAmounts(Rewards(("b", 2)), null, Rewards(("a", 3))).ArrayEquals(Rewards(("a", 4), ("b", 2))));
        Assert.Throws<ArgumentException>(() => Rewards().AddAmounts(Rewards(("b", 2), ("b", 1))));
        Assert.Equal(5, Rewards(("currency.coinsExtra", 7), ("currency.coins", 5)).GetAmount("currency.coins"));
    }

    [Fact]
    public void AnUpsellShowsWhatItAddsToTheLargestPackageThatItContains()
    {
        PurchasableInstance[] packages =
        [
            new() { id = "small", rewards = Rewards(("coins", 1000), ("tokens", 2)) },
            new() { id = "manyTokens", rewards = Rewards(("coins", 2500), ("tokens", 50)) },
            new() { id = "large", rewards = Rewards(("tokens", 5), ("coins", 6000)) },
        ];
        Assert.True(
            UpsellOffer.Extras(packages[2], new() { purchasables = packages }).ArrayEquals(Rewards(("coins", 5000), ("tokens", 3))));
    }

    static RewardAmount[] Rewards(params (string Id, long Amount)[] amounts) =>
        [.. amounts.Select(reward => new RewardAmount { id = reward.Id, amount = reward.Amount })];
}
