using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.NewHome.RedeemChestPanel;
using Zivazo;

namespace Harbinet.Tests.Economy;

public sealed class PrizeTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public PrizeTests()
    {
        Log.Echo = false;
        Preferences.UseMemory();
        SharedParts.Ensure();
    }

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData("CURRENCY.Tokens", 5, "", RedeemableType.Tokens, "Tokens", "5")]
    [InlineData("currency.passPoints", 40, "", RedeemableType.PassPoint, "passPoints", "40")]
    [InlineData("currency.rvSkipTicket", 2, "", RedeemableType.ExpressTicket, "rvSkipTicket", "2")]
    [InlineData("currency.DoubleMatchCoins", 1, """{"multiplier":3}""", RedeemableType.DoubleMatchCoins, "coins_boosterx3", "1 ")]
    [InlineData("noAds.7d", 2, "", RedeemableType.NoAds, "no_ads", "14 days")]
    [InlineData("horseRace.tableAutoDonationEndDate", 60, "", RedeemableType.DonationMagnet, "horseRace.tableAutoDonationEndDate", "1 hour")]
    [InlineData("coinsFever.x.2h", 1, "", RedeemableType.CoinsFeverExtension, "coins_fever_extension", "2 hours")]
    [InlineData("items.medals.war_Gold_Winter", 3, "", RedeemableType.Medals, "items.medals.war_Gold_Winter", "Gold")]
    [InlineData("avatar.visor", 1, "", RedeemableType.Avatar, "avatar.visor", "Sun visor")]
    public void AnIdBecomesAPrizeWithAPicture(string id, long amount, string properties, RedeemableType type, string shownId, string text)
    {
        var prize = Assert.Single(new PrizeContainer([new RewardAmount { id = id, amount = amount, properties = properties }]).Prizes);
        Assert.Equal((type, shownId), (prize.RedeemableType, prize.Id));
        Assert.StartsWith(text, prize.Text);
        Assert.NotNull(prize.Sprite);
    }

    [Theory]
    [InlineData("currency.tokens", 0, null)]
    [InlineData("currency.televisionWatch", 1, null)]
    [InlineData("noAds.12h", 1, null)]
    [InlineData("items.tokens", 1, "ItemType: tokens, not defined in redeem!")]
    [InlineData("nonsense", 1, "FamilyType: , not defined in redeem!")]
    public void WhatCannotBeShownIsDropped(string id, long amount, string? report)
    {
        using var errors = new LoggedErrors();
        Assert.Empty(Prizes.Of((id, amount)).Prizes);
        Assert.Equal(report is null ? 0 : 1, errors.Texts.Count(text => text.Contains(report ?? "")));
    }

    [Fact]
    public void AChestRevealsSumsInItsOwnOrderAndEachPortraitAlone()
    {
        var groups = AggregatedChestPrize.Of(Prizes.Of(
            ("avatar.visor", 1), ("currency.tokens", 2), ("currency.coins", 100), ("avatar.cap", 1), ("currency.coins", 50)).Prizes);
        Assert.Equal(["coins: 150; ", "tokens: 2; ", "avatar.visor: 1; ", "avatar.cap: 1; "],
            groups.Select(group => $"{Assert.Single(group.Prizes)}"));
    }

    [Theory]
    [InlineData(8)]
    [InlineData(10)]
    [InlineData(14)]
    public void AWeekBeginsOnMondayAlsoForItsSunday(int day) =>
        Assert.Equal(new DateTime(2027, 3, 8, 15, 0, 0), new DateTime(2027, 3, day, 15, 0, 0).FirstDateOfWeek());
}
