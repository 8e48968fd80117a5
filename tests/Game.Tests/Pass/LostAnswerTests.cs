using Harbinet.Economy;
using Harbinet.Protocol;
using Harbinet.Server;
using Harbinet.Server.Tables;
using Harbinet.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Pass;

/// <summary>
/// The server has done what the player asked for, but its answer is lost with the line.
/// The game asks again, and nothing is paid or taken twice.
/// </summary>
public sealed class LostAnswerTests
{
    const string Purchase = "Purchasing_CompletePurchase";

    static readonly string[] Items = ["paper", "ink", "glue", "stamp"];

    /// <param name="Call">The one whose answer is lost.</param>
    /// <param name="Changed">What the player then has more or less.</param>
    sealed record Deed(string Call, Purse Changed, Action<GameRig> Prepare, Action<GameRig> Do);

    /// <param name="Opened">The steps that time no longer locks.</param>
    readonly record struct Purse(long Coins = 0, long Tokens = 0, long Coupons = 0, long Items = 0, int Opened = 0)
    {
        public static Purse operator -(Purse one, Purse other) =>
            new(one.Coins - other.Coins, one.Tokens - other.Tokens,
                one.Coupons - other.Coupons, one.Items - other.Items, one.Opened - other.Opened);
    }

    static readonly Dictionary<string, Deed> Deeds = new()
    {
        ["a chest"] = new("MonthlyPass_RedeemPrize", new(Coins: 500), OpenPass, static rig => rig.Click("collect-free-9")),
        ["a lock"] = new("MonthlyPass_UnblockNextFreeChest", new(Opened: 1), OpenPass, static rig => rig.Click("unblock")),
        ["the month's last chests"] = new("MonthlyPass_RedeemAll", new(Coins: 1900, Tokens: 8, Coupons: 1, Opened: -25 + 10), static rig =>
        {
            rig.Skip(TimeSpan.FromDays(31));
            Reload(rig);
            rig.Open(MonthlyPassFinalRedeemSceneController.SceneName);
        }, static rig => rig.Click("collect-all")),
        ["the gold pass"] = new(Purchase, new(Opened: 25 - 9), static rig =>
        {
            OpenPass(rig);
            rig.Click("buy-gold");
            rig.WaitFor(MonthlyPassBuySceneController.GoldSceneName);
        }, Pay),
        ["the safe"] = new(Purchase, new(Coins: 50, Tokens: 1), static rig =>
        {
            rig.NewTwin()
                .Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "one", tableMultiplier = 1 });
            rig.Open(SafePanelControllerV2.SceneName);
            rig.Run(3);
        }, Pay),
        ["the day's coupons"] = new(Purchase, new(Tokens: -25, Coupons: 5), static rig =>
        {
            rig.Open(SeasonalCouponsBuySceneController.SceneName);
            rig.Run(1);
        }, Pay),
        ["a press"] = new("CouponFactory_StartRecipe", new(Items: -4), OpenFactory, static rig => rig.Click("press-Small")),
        ["a press's coupon"] = new("CouponFactory_RedeemRecipe", new(Coupons: 1), static rig =>
        {
            OpenFactory(rig);
            rig.Click("press-Small");
            rig.Run(3);
            rig.Skip(TimeSpan.FromMinutes(20));
            rig.Run(4);
        }, static rig => rig.Click("press-Small")),
        ["what is left of the factory's items"] = new("CouponFactory_RedeemRemaining", new(Coins: 8 * 20, Items: -8), static rig =>
        {
            OpenFactory(rig);
            rig.Skip(TimeSpan.FromDays(3));
            rig.WaitFor(BastilleEventConcludedSceneController.SceneName);
            rig.Run(1);
        }, static rig => rig.Click("collect")),
        ["the factory's lesson"] = new("CouponFactory_RedeemTutorial", new(Coupons: 1), static _ => { },
            static _ => ServiceLocator.CouponsFactoryDataGetter.RedeemTutorialCoupon(null)),
    };

    public static TheoryData<string> Names => [.. Deeds.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void WhatWasDoneIsDoneOnce(string name)
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 4, 7, 9, 0, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 62);
                player.Wallet.Add("tokens", 100, "test");
                player.Wallet.Grant([Amounts.Reward("currency.passPoints", 470)], "test");
            },
        });
        rig.NewTwin().Call("MonthlyPass_SetTutorialDone");
        Reload(rig);
        var deed = Deeds[name];
        deed.Prepare(rig);
        var before = PurseOf(rig);

        var (id, isLost) = ("", false);
        rig.Line.Copies = message =>
        {
            if (message.Kind == EnvelopeKind.Call && message.Name == deed.Call)
                id = message.Id;
            isLost |= message.Kind == EnvelopeKind.Answer && message.Id == id;
            return isLost ? 0 : 1;
        };
        deed.Do(rig);
        rig.RunUntil(() => isLost, within: 30);
        rig.Line.Copies = null;
        rig.Line.Cut();
        rig.Run(8, MatchRoad.LongFrame);

        Assert.Equal(deed.Changed, PurseOf(rig) - before);
        foreach (var currency in (string[])["coins", "tokens", "seasonCoupons"])
            Assert.Equal(rig.OnServer(player => player.Wallet.Balance(currency)), Balances.Of(currency));
        Assert.Empty(rig.Errors);
    }

    static void Reload(GameRig rig)
    {
        ServiceLocator.MonthlyPassDataGetter.Reload(null, showBlackOverlay: false);
        rig.Run(1);
    }

    static void OpenPass(GameRig rig)
    {
        rig.Open(MonthlyPassSceneController.SceneName);
        rig.Run(2);
    }

    static void OpenFactory(GameRig rig)
    {
        rig.NewTwin().Call("CouponFactory_RedeemTutorial");
        rig.OnServer(static player =>
            player.Wallet.Grant([.. Items.Select(static item => Amounts.Reward($"items.couponFactory.{item}", 2))], "test"));
        ServiceLocator.CouponsFactoryDataGetter.Reload(static () => { });
        rig.Run(1);
        rig.Open(BastilleEventPanelController.SceneName);
        rig.Run(2);
    }

    /// <summary>Both the store's sheet and the coupons' own question have a button of that name.</summary>
    static void Pay(GameRig rig)
    {
        rig.Click("buy");
        rig.Tap("confirm");
    }

    static Purse PurseOf(GameRig rig) => rig.OnServer(static player => new Purse(
        player.Wallet.Balance("coins"), player.Wallet.Balance("tokens"), player.Wallet.Balance("seasonCoupons"),
        Items.Sum(item => player.Wallet.Items.HeapOf($"couponFactory.{item}")),
        ServiceLocator.MonthlyPassDataGetter.Steps.Count(static step => !step.Is(MonthlyPassStepStatus.Locked))));
}
