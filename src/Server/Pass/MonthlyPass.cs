using Harbinet.Events;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Server.Race;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;
using Harbinet.Sorvel.Chat;

namespace Harbinet.Server.Pass;

/// <summary>
/// A ladder of chests for every month, climbed with the points of matches. A month that has ended waits, with what was reached, until its
/// open chests are taken; only then the present one begins.
/// </summary>
public sealed partial class MonthlyPass : Feature
{
    const string Switch = nameof(FeatureBlockList.monthlyPass);
    const string Points = Goods.CurrencyPrefix + "passPoints";
    const string Video = "video.MPunlockreward";
    const string Gold = "passGold", Ultra = "passUltra", UltraAfterGold = "passUltraAfterGold";

    /// <summary>The game's clock may run so far ahead.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(2);

    PassFile file = null!;

    /// <summary>Those of the first table, which are of use to everybody.</summary>
    internal string[] CommonIngredients =>
        field ??= [.. Server.Feature<PalaceCatalogue>().Drops["ZIVAZO_1"].ingredients.Select(static drop => drop.id)];

    Edition Month => Server.Feature<Calendar>().At("month");

    string RaceIngredient => Server.Feature<HorseRace>().Ingredient;

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<PassFile>(PassFile.Name);
        setup.Check(Check);
        setup.Config("monthlyPass", "default", new MonthlyPassConfig
        {
            paidPassPurchasable = Gold,
            extraPassPurchasable = Ultra,
            extraPassDiscountedPurchasable = UltraAfterGold,
            progressionSteps = [.. file.steps.Select(static step =>
                new MonthlyPassStepConfig { unlockPoints = step.unlockPoints, chestType = step.chestType })],
            monthlyPointsForMatches = file.points,
            defaultHeader = new() { imageId = "autumn", titleKey = "pass_title" },
        });
        setup.Module(MonthlyPassDataContainer.Module, DataOf);
        Sell(setup, Gold, file.gold, static pass => !pass.gold);
        Sell(setup, Ultra, file.ultra, static pass => !pass.gold);
        Sell(setup, UltraAfterGold, file.ultraAfterGold, static pass => pass is { gold: true, ultra: false });
        setup.On<Purchased>(Buy);
        setup.On<MatchAdmission>(Promise);
        setup.On<MatchPayout>(FinishMonth);
        setup.Lapsing(Points, player => Of(player));
    }

    [Call("MonthlyPass_RedeemPrize")]
    MonthlyPass_RedeemPrizeEventDataOutput RedeemPrize(Caller player, MonthlyPass_RedeemPrizeEventDataInput request)
    {
        Demand(player);
        var track = (request.IsFreePass, request.IsExtraPass) switch
        {
            (true, true) => throw new Refusal("unknownChest"),
            (true, false) => Track.Free,
            (false, true) => Track.Ultra,
            _ => Track.Gold,
        };
        var view = ViewOf(player);
        if (request.PrizeIndex < 0 || request.PrizeIndex >= file.steps.Length || !view.IsOpen(track, request.PrizeIndex))
            throw new Refusal("chestNotRedeemable");
        return new() { Rewards = Take(view, track, request.PrizeIndex), Data = DataOf(player) };
    }

    [Call("MonthlyPass_RedeemAll")]
    MonthlyPass_RedeemAllEventDataOutput RedeemAll(Caller player)
    {
        Demand(player);
        var view = ViewOf(player);
        return new()
        {
            Rewards = [.. view.OpenChests.ToList().SelectMany(chest => Take(view, chest.Track, chest.Index))],
            Data = DataOf(player)
        };
    }

    [Call("MonthlyPass_UnblockNextFreeChest")]
    MonthlyPass_RedeemAllEventDataOutput Unblock(Caller player)
    {
        Demand(player);
        var view = ViewOf(player);
        var next = view.Unblockable ?? throw new Refusal("nothingToUnblock");
        player.Wallet.Pay([Amounts.Cost(Video, 1)], because: "monthlyPass:unblock");
        view.Pass.opened.Add(next);
        return new() { Data = DataOf(player) };
    }

    [Call("MonthlyPass_ResetMonthlyCoins")]
    MonthlyPass_SetTutorialDoneEventDataOutput ResetStars(Caller player)
    {
        Server.Feature<Stars>().TakeLapsed(player);
        return new() { Data = DataOf(player) };
    }

    [Call("MonthlyPass_SetTutorialDone")]
    MonthlyPass_SetTutorialDoneEventDataOutput FinishTutorial(Caller player)
    {
        player.Record<PassTutorials>().isDone = true;
        return new() { Data = DataOf(player) };
    }

    [Call("MonthlyPass_SetMonthlyTableTutorialDone")]
    MonthlyPass_SetMonthlyTableTutorialDoneEventDataOutput FinishTableTutorial(Caller player)
    {
        player.Record<PassTutorials>().isTableDone = true;
        return new();
    }

    bool IsOn(Caller player) => Server.Feature<FeatureSwitches>().IsOn(player, Switch);

    void Demand(Caller player)
    {
        if (!IsOn(player))
            throw new Refusal("featureClosed", "The monthly pass is not open for this player.") { Toast = "feature_locked" };
    }

    void Check()
    {
        var problem = file.steps.Length < 2 ? "it needs two steps at least"
            : file.steps[0].unlockPoints != 0 ? "the first step must be free of points"
            : file.steps.Zip(file.steps.Skip(1)).Any(static pair => pair.First.unlockPoints >= pair.Second.unlockPoints)
                ? "each step needs more points than the last"
            : null;
        if (problem is not null)
            throw Catalogue.Fault(PassFile.Name, nameof(file.steps), problem);
        string[] chosen = ["ingredient", "emoji", "avatar", "medal.bronze", "medal.silver", "medal.gold"];
        var named = file.steps.SelectMany(static step => step.free.Concat(step.gold).Concat(step.ultra))
            .Select(static line => line.id).Except(chosen)
            .Concat(file.emoji.Select(static number => $"emoji.{number}")).Concat(file.avatars.Select(static name => $"avatar.{name}"));
        if (named.FirstOrDefault(id => !Server.Goods.IsReward(id)) is { } unknown)
            throw Catalogue.Fault(PassFile.Name, unknown, "there is no such reward");
        if (file.worth.Values.FirstOrDefault(static worth => !FeatureSwitches.Exists(worth.feature)) is { } strange)
            throw Catalogue.Fault(PassFile.Name, strange.feature, "there is no such switch");
    }

    void Promise(MatchAdmission admission)
    {
        var player = admission.Player;
        if (!IsOn(player))
        {
            if (admission.Table.IsMonthly())
                admission.Refuse("featureClosed");
            return;
        }

        if (admission.Table.IsTutorial)
            return;
        var stake = Math.Max(1, (long)admission.Request.tableMultiplier);
        admission.Win.Add(Amounts.Reward(Points, file.points.victory * stake));
        admission.Tie.Add(Amounts.Reward(Points, file.points.draw * stake));
        admission.Lose.Add(Amounts.Reward(Points, file.points.loss * stake));
        if (admission.Table.IsMonthly() && Server.Feature<FeatureSwitches>().IsOn(player, nameof(FeatureBlockList.horseRace)))
            admission.Win.Add(Amounts.Reward(RaceIngredient, Server.Chance.Next(file.raceIngredient.min, file.raceIngredient.max + 1)));
    }

    /// <summary>
    /// A match that began in a month which is over by now still reaches a chest there. Otherwise its points belong to the new one.
    /// </summary>
    void FinishMonth(MatchPayout payout)
    {
        var pass = payout.Player.Record<OwnPass>();
        if (pass.month is not { } month || month >= Month.Number
            || payout.Match.started >= Server.Feature<Calendar>().Of("month", month).End)
            return;
        var before = pass.frozen ?? payout.Player.Wallet.Balance(Points);
        var now = before + payout.Prize.Where(static reward => reward.id == Points).Sum(static reward => reward.amount);
        if (Array.Exists(file.steps, step => before < step.unlockPoints && step.unlockPoints <= now))
            pass.frozen = now;
    }

    void Sell(Setup setup, string id, PassFile.Price price, Func<OwnPass, bool> isAllowed)
    {
        var shop = setup.Feature<Shop>();
        shop.Add(new PurchasableEntry
        {
            id = id,
            tags = ["OpenApp"],
            feature = Switch,
            costs = shop.Money(price.product, price.tokensInstead),
            limit = 1,
            schedule = new() { calendar = "month" },
            IsAllowed = player => Of(player) is { frozen: null } pass && isAllowed(pass),
        });
    }

    /// <summary>
    /// Money is honoured: it buys the running month though an older one still waits, and the next one for whoever has this already.
    /// </summary>
    void Buy(Purchased sale)
    {
        if (sale.Purchasable.id is not (Gold or Ultra or UltraAfterGold))
            return;
        var (pass, isUltra) = (Of(sale.Player), sale.Purchasable.id != Gold);
        Server.Feature<ClubLines>().Write(sale.Player, ChatSpecialMessageContent.PassPurchase);
        if (pass.frozen is null && !(isUltra ? pass.ultra : pass.gold))
            Own(sale.Player, pass, isUltra);
        else
            pass.ahead = new(pass.frozen is null ? Month.Number + 1 : Month.Number, isUltra || pass.ahead is { isUltra: true });
    }

    void Own(Caller player, OwnPass pass, bool isUltra)
    {
        (pass.gold, pass.ultra) = (true, pass.ultra || isUltra);
        player.Data.Set(PlayerKeys.MonthlyPassEndDate, Month.End);
        if (isUltra)
            player.Data.Set(PlayerKeys.ExtraMonthlyPassEndDate, Month.End);
    }

    List<RewardAmount> Take(View view, Track track, int index)
    {
        // The prize is read before it is given: once the player has an emoji, another one stands in its place.
        var prize = view.PrizeOf(track, index);
        view.Pass.Redeemed(track).Add(index);
        return [.. view.Player.Wallet.Grant(prize, because: $"monthlyPass:{view.Pass.month}:{track}:{index}")];
    }

    /// <summary>The player's pass as it stands now.</summary>
    OwnPass Of(Caller player)
    {
        var (pass, month) = (player.Record<OwnPass>(), Month);
        if (pass.month >= month.Number)
        {
            pass.wasLocked &= !IsOn(player);
            return pass;
        }

        if (pass.month is not null)
        {
            pass.frozen ??= player.Wallet.Balance(Points);
            // The first chest needs no points, so it is open even in a month in which the pass was locked.
            if ((IsOn(player) && !pass.wasLocked || pass.frozen > 0 || pass.gold) && new View(this, player, pass).OpenChests.Any())
                return pass;
            // What was earned since belongs to the new month.
            player.Wallet.Take(Points, Math.Min(pass.frozen.Value, player.Wallet.Balance(Points)), because: "monthlyPass:over");
        }

        var begun =
            player.Renew(new OwnPass { month = month.Number, wasLocked = !IsOn(player), seed = Server.Chance.Next(), ahead = pass.ahead });
        if (begun.ahead is { } bought && bought.month <= month.Number)
        {
            begun.ahead = null;
            Own(player, begun, bought.isUltra);
        }

        return begun;
    }

    View ViewOf(Caller player) => new(this, player, Of(player));

    MonthlyPassDataContainer DataOf(Caller player)
    {
        var (view, tutorials) = (ViewOf(player), player.Record<PassTutorials>());
        return new()
        {
            _id = $"monthlyPass_{view.Month.Start:yyyyMM}",
            playerId = player.Id,
            paidPassPurchased = view.Pass.gold,
            extraPassPurchased = view.Pass.ultra,
            hasDoneTutorial = tutorials.isDone,
            hasDoneMonthlyTableTutorial = tutorials.isTableDone,
            freeSteps = view.Show(Track.Free),
            paidSteps = view.Show(Track.Gold),
            extraSteps = view.Show(Track.Ultra),
            expireDate = Window.Write(view.Month.End),
            isExpired = view.Pass.frozen is not null,
            reachedPoints = view.Pass.frozen,
            raceIngredientExtractionRange = file.raceIngredient,
            header = new() { imageId = PassPrizes.SeasonOf(view.Month.Start), titleKey = $"pass_month_{view.Month.Start.Month}" },
            requireMonthlyCoinsReset = Server.Feature<Stars>().Lapsed(player) > 0,
            raceIngredient = RaceIngredient,
        };
    }

    enum Track
    {
        Free,
        Gold,
        Ultra,
    }

    sealed class OwnPass
    {
        public int? month;

        /// <summary>The points that were reached when the month ended; none while it runs.</summary>
        public long? frozen;

        /// <summary>The pass was locked whenever it was looked at while the month ran.</summary>
        public bool wasLocked;

        public bool gold, ultra;

        /// <summary>What its chests hold follows from this.</summary>
        public int seed;

        /// <summary>The steps that videos have opened before their date.</summary>
        public HashSet<int> opened = [];

        public HashSet<int> redeemedFree = [], redeemedGold = [], redeemedUltra = [];
        public BoughtAhead? ahead;

        internal HashSet<int> Redeemed(Track track) =>
            track switch { Track.Free => redeemedFree, Track.Gold => redeemedGold, _ => redeemedUltra };
    }

    sealed record BoughtAhead(int month, bool isUltra);

    sealed class PassTutorials
    {
        public bool isDone, isTableDone;
    }
}
