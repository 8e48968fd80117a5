using Harbinet.Competition;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Race;

/// <summary>
/// Hay, which the horses take as well for some days every second week. Matches bring it for each token of their entry, and it goes with the
/// event. It is one item with an amount, which games count once more when it has expired.
/// </summary>
sealed class Hay : Feature
{
    /// <summary>The calendar's entry.</summary>
    public const string Entry = "hay";

    public const string Item = Goods.ItemPrefix + "horseRaceIngredient", Booster = Goods.ItemPrefix + "hayBooster";

    const string TableTag = "HorseRaceSpecialIngredient";

    HaySpecialIngredientProperties Rules => Server.Feature<HorseRace>().File.hay;

    Edition Event => Server.Feature<Calendar>().At(Entry);

    public bool IsOnFor(Caller player) => Server.Feature<HorseRace>().IsOpenFor(player) && Event.Play.Holds(Server.Now);

    public void Take(Caller player, long amount) => player.Wallet.Items.TakeFromHeap(Item, amount);

    protected internal override void SetUp(Setup setup)
    {
        setup.Reward(Item, (player, reward, _) =>
        {
            player.Wallet.Items.AddToHeap(Item, reward.amount, expires: Event.End);
            return [reward];
        }, static id => id == Item);
        setup.Reward(Booster, (player, reward, _) =>
        {
            Boost(player, TimeSpan.FromMinutes(reward.amount));
            return [reward];
        }, static id => id == Booster);
        setup.On<MatchAdmission>(Promise);
    }

    /// <summary>Games report each lot of expired hay once, and mark it here. Nothing else of an item is theirs to change.</summary>
    [Call("Items_UpdateItem")]
    void MarkReported(Caller player, ItemUpdate request)
    {
        if (request.properties.isResetAnalyticSent)
            player.Wallet.Items.ForgetExpired(request.type, request.id);
    }

    void Promise(MatchAdmission admission)
    {
        var tokens = Array.Find(admission.Table.Costs, static cost => cost.id == Goods.Tokens)?.amount ?? 0;
        if (tokens < 1 || !admission.Table.HasTag(TableTag) || !IsOnFor(admission.Player))
            return;
        var isBoosted = admission.Player.Wallet.Items.Of(Booster) is not [];
        var stake = Math.Max(1, (long)admission.Request.tableMultiplier);
        foreach (var (prize, factor) in ((List<RewardAmount>, float)[])
            [(admission.Win, Rules.matchRewardInfo.win), (admission.Tie, Rules.matchRewardInfo.tie),
                (admission.Lose, Rules.matchRewardInfo.lose)])
            prize.Add(Amounts.Reward(Item, Rules.AmountFor(factor, tokens, isBoosted) * stake));
    }

    /// <summary>Boosters run one after the other, not both at once.</summary>
    void Boost(Caller player, TimeSpan time)
    {
        var items = player.Wallet.Items;
        var from = items.Of(Booster) is [var running, ..] ? running.ExpirationDate : Server.Now;
        items.Take(Booster, items.Of(Booster).Count);
        items.Add(Booster, 1, expires: from + time);
    }

    sealed class ItemUpdate : BaseDataInput
    {
        public string type = "", id = "";
        public ItemMark properties = new();

        public override string EventName => "Items_UpdateItem";
    }

    sealed record ItemMark(bool isResetAnalyticSent = false);
}
