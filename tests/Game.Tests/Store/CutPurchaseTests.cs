using Harbinet.App;
using Harbinet.Economy;
using Harbinet.FoundationEngine;
using Harbinet.NewHome;
using Harbinet.Tools;
using Zivazo.StoreV2;

namespace Harbinet.Tests.Store;

/// <summary>One purchase after the other, each cut one message later than the last, until one gets through untouched.</summary>
public sealed class CutPurchaseTests
{
    /// <param name="IsSoldForTokens">Else for money.</param>
    /// <param name="IsDrawn">As a chest's contents are.</param>
    sealed record Ware(SectionType Section, bool IsSoldForTokens = true, bool IsDrawn = false);

    static readonly Dictionary<string, Ware> Wares = new()
    {
        ["coins1"] = new(SectionType.COINS, IsSoldForTokens: false),
        ["exchange1"] = new(SectionType.BUNDLE),
        ["storeChest1"] = new(SectionType.BUNDLE, IsDrawn: true),
    };

    public static IEnumerable<object[]> Cases => from id in Wares.Keys from cut in Enum.GetValues<Cut>() select new object[] { id, cut };

    [Theory]
    [MemberData(nameof(Cases))]
    public void APurchaseCutAtAnyMessageIsChargedAndGrantedOnceOrNotAtAll(string id, Cut cut)
    {
        using var rig = Shopping.Shopper(tokens: 1000);
        var ware = Wares[id];
        var tokens = ware.IsSoldForTokens ? rig.Server.Amount("store", id, "tokens") : 0;
        var outcomes = new HashSet<bool>();
        for (var (point, wasCut) = (0, true); wasCut; point++)
        {
            var before = Ledger(rig).Count;
            (wasCut, var isConfirmed) = Buy(rig, id, point, cut);
            AssertCountersAreTheServers(rig);
            // A receipt that didn't get through is handed in at the next start.
            rig.Relaunch();
            AssertCountersAreTheServers(rig);

            var booked = Ledger(rig)[before..];
            var isBought = booked.Count > 0;
            outcomes.Add(isBought);
            Assert.True(
                ware.IsSoldForTokens ? isBought || wasCut : isBought == isConfirmed, $"Cut at message {point}: bought is {isBought}.");
            if (!isBought)
                continue;
            Assert.Single(booked.DistinctBy(line => line.Reason));
            Assert.Equal(-tokens, booked.Where(line => line.Change < 0).Sum(line => line.Change));
            var coins = Assert.Single(booked, line => line.Currency == "coins").Change;
            Assert.Equal(ware.IsDrawn ? coins : rig.Server.Amount("store", id, "coins"), coins);
        }

        Assert.Empty(rig.Server.Errors);
        if (cut == Cut.Game)
            Assert.Equal(2, outcomes.Count);
    }

    /// <summary>The message with that number is lost, in whichever direction it goes, and all after it.</summary>
    static (bool WasCut, bool IsConfirmed) Buy(GameRig rig, string id, int point, Cut cut)
    {
        var (messages, isConfirmed) = (0, false);
        rig.OpenStore(Wares[id].Section);
        rig.Line.Copies = _ => messages++ < point ? 1 : 0;
        rig.Click("buy " + id);
        RunAndConfirm(() => messages > point, seconds: 2);
        rig.Line.Copies = null;
        if (messages <= point)
            return (false, isConfirmed);

        rig.Suffer(cut, seconds => RunAndConfirm(static () => false, seconds));
        RunAndConfirm(static () => false, seconds: 6);
        return (true, isConfirmed);

        void RunAndConfirm(Func<bool> done, double seconds)
        {
            for (var waited = 0.0; waited < seconds && !done(); waited += 0.5)
            {
                rig.Run(0.5, MatchRoad.LongFrame);
                if (isConfirmed || !rig.Shows("confirm") || ConnectionLostComponent.IsShown)
                    continue;
                rig.Run(0.5, MatchRoad.LongFrame);
                rig.Click("confirm");
                isConfirmed = true;
            }
        }
    }

    static void AssertCountersAreTheServers(GameRig rig)
    {
        rig.WaitUntilLoaded();
        rig.Open("HomePanel");
        rig.Run(5, MatchRoad.LongFrame);
        var bar = UserInfoBarComponent.Instance!;
        foreach (var (currency, counter) in new[] { ("coins", bar.CoinsCurrencyPanel), ("tokens", bar.TokensCurrencyPanel) })
        {
            var balance = rig.OnServer(player => player.Wallet.Balance(currency));
            Assert.Equal((balance, CoreEngineFormatter.FormatNumber(balance)), (Balances.Of(currency), counter.value.Text));
        }
    }

    static List<(string Currency, long Change, string Reason)> Ledger(GameRig rig) => [.. rig.Server.Run(static core =>
        core.Database.Query<(string, long, string)>(
            $"select currency, change, reason from ledger where reason like 'purchase:%' order by rowid"))];
}
