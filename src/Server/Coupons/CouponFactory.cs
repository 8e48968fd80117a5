using Harbinet.Events;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Coupons;

/// <summary>
/// Every second week the factory's table brings items, of which three presses make coupons. When play is over, what the presses had begun
/// is paid at the next look; the items that are left can be collected as coins, and are paid unasked when the edition is gone.
/// </summary>
sealed class CouponFactory : Feature
{
    const string Entry = "factory";
    const string Video = "video.CouponFactory";

    /// <summary>The game's clock may run so far ahead.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(2);

    FactoryFile file = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    Edition Edition => Calendar.At(Entry);

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<FactoryFile>(FactoryFile.Name);
        file.Deliver(setup);
        setup.Check(() => file.Check(Server));
        // The items lie in heaps, since games read one item of a type.
        setup.Reward(FactoryFile.ItemPrefix, (player, reward, _) =>
        {
            // What the last factory has left is paid before anything of a new one comes to it.
            Of(player);
            player.Wallet.Items.AddToHeap(reward.id, reward.amount);
            return [reward];
        }, IsItem);
        setup.Cost(FactoryFile.ItemPrefix, static (player, cost) => player.Wallet.Items.HeapOf(cost.id) >= cost.amount,
            static (player, cost, _) => player.Wallet.Items.TakeFromHeap(cost.id, cost.amount), IsItem);
        setup.Module(CouponFactoryDataContainer.Module, player => Calendar.IsOpenFor(player, Entry) ? DataOf(player) : null);
        setup.On<AppOpened>(opened => Of(opened.Player));
        setup.On<MatchAdmission>(Admit);
    }

    [Call("CouponFactory_StartRecipe")]
    CouponFactory_StartRecipeEventDataOutput Start(Caller player, CouponFactory_StartRecipeEventDataInput request)
    {
        var (factory, name, recipe) = Press(player, request.SlotId);
        if (!Edition.Play.Holds(Server.Now))
            throw new Refusal("factoryClosed") { Toast = "coupon_factory_over" };
        if (factory.made.ContainsKey(name))
            throw new Refusal("pressBusy");
        player.Wallet.Pay(recipe.Costs, because: $"{Edition.Id}:{name}");
        factory.made[name] = new() { ends = Server.Now + recipe.Time };
        return new() { Slots = SlotsOf(factory) };
    }

    [Call("CouponFactory_WatchVideo")]
    CouponFactory_WatchVideoEventDataOutput Shorten(Caller player, CouponFactory_WatchVideoEventDataInput request)
    {
        var (factory, name, recipe) = Press(player, request.SlotId);
        if (factory.made.GetValueOrDefault(name) is not { isShortened: false } made
            || made.ends <= Server.Now || request.BonusId != FactoryFile.BonusId(name))
            throw new Refusal("nothingToShorten");
        player.Wallet.Pay([Amounts.Cost(Video, 1)], because: $"{Edition.Id}:{name}");
        (made.ends, made.isShortened) = (made.ends - recipe.Time / 2, true);
        return new() { Slots = SlotsOf(factory) };
    }

    [Call("CouponFactory_RedeemRecipe")]
    CouponFactory_RedeemRecipeEventDataOutput Redeem(Caller player, CouponFactory_RedeemRecipeEventDataInput request)
    {
        var (factory, name, recipe) = Press(player, request.SlotId);
        if (factory.made.GetValueOrDefault(name) is not { } made || Server.Now + Tolerance < made.ends)
            throw new Refusal("notMadeYet");
        factory.made.Remove(name);
        player.Wallet.Grant(recipe.Prize, because: $"{Edition.Id}:{name}");
        return new() { Slots = SlotsOf(factory) };
    }

    [Call("CouponFactory_RedeemRemaining")]
    CouponFactory_RedeemRemainingEventDataOutput RedeemRemaining(Caller player)
    {
        Calendar.Demand(player, Entry);
        Of(player);
        if (!Edition.Collect.Holds(Server.Now))
            throw new Refusal("factoryNotOver");
        PayForItems(player, Edition);
        return new();
    }

    [Call("CouponFactory_RedeemTutorial")]
    CouponFactory_RedeemTutorialEventDataOutput EndTutorial(Caller player)
    {
        Calendar.Demand(player, Entry);
        var own = player.Record<FactoryLesson>();
        if (!own.isDone)
            player.Wallet.Grant([Amounts.Reward(Goods.CurrencyPrefix + "seasonCoupons", 1)], because: "factory:tutorial");
        own.isDone = true;
        return new();
    }

    bool IsItem(string id) => file.items.Contains(id[FactoryFile.ItemPrefix.Length..]);

    (OwnFactory Factory, string Name, FactoryFile.Recipe Recipe) Press(Caller player, string slotId)
    {
        Calendar.Demand(player, Entry);
        var name = file.RecipeOf(slotId) ?? throw new Refusal("unknownPress");
        return (Of(player), name, file.recipes[name]);
    }

    OwnFactory Of(Caller player)
    {
        var factory = Calendar.Record<OwnFactory>(player, Entry, (left, edition) =>
        {
            PayForPresses(player, left, edition);
            PayForItems(player, edition);
        });
        // The screen closes with the end of play.
        if (Server.Now >= Edition.End)
            PayForPresses(player, factory, Edition);
        return factory;
    }

    void PayForPresses(Caller player, OwnFactory factory, Edition edition)
    {
        string[] begun = [.. factory.made.Keys.Where(file.recipes.ContainsKey)];
        factory.made.Clear();
        foreach (var name in begun)
            player.Wallet.Grant(file.recipes[name].Prize, because: $"{edition.Id}:{name}");
    }

    void PayForItems(Caller player, Edition edition)
    {
        var worth = WorthOfItems(player);
        foreach (var item in file.items)
            player.Wallet.Items.TakeFromHeap(FactoryFile.ItemPrefix + item, Held(player, item));
        player.Wallet.Grant(worth, because: $"{edition.Id}:leftovers");
    }

    static long Held(Caller player, string item) => player.Wallet.Items.HeapOf(FactoryFile.ItemPrefix + item);

    RewardAmount[] WorthOfItems(Caller player) =>
        file.items.Sum(item => Held(player, item)) is > 0 and var count ? [Amounts.Reward(Goods.Coins, count * file.coinsForItem)] : [];

    void Admit(MatchAdmission admission)
    {
        if (!file.IsTable(admission.Table))
            return;
        if (!Calendar.IsOpenFor(admission.Player, Entry) || !Edition.Play.Holds(Server.Now))
        {
            admission.Refuse("factoryClosed");
            return;
        }

        string[] drawn =
        [
            .. file.items,
            .. Enumerable.Range(0, file.itemsForVictory - file.items.Length).Select(_ => file.items[Server.Chance.Next(file.items.Length)])
        ];
        admission.Win.AddRange(
            drawn.CountBy(static item => item).Select(static item => Amounts.Reward(FactoryFile.ItemPrefix + item.Key, item.Value)));
    }

    List<ConversionSystemRecipe> SlotsOf(OwnFactory factory) => [.. file.recipes.Keys.Select(name =>
    {
        var made = factory.made.GetValueOrDefault(name);
        return new ConversionSystemRecipe
        {
            recipeId = FactoryFile.RecipeId(name),
            endTime = made is null ? "" : Window.Write(made.ends),
            bonuses = made is { isShortened: true } ? [FactoryFile.BonusId(name)] : [],
            state =
                (made is null ? RecipeState.Waiting : made.ends <= Server.Now + Tolerance ? RecipeState.Redeemable : RecipeState.Running)
                    .ToString(),
        };
    })];

    CouponFactoryDataContainer DataOf(Caller player)
    {
        var (factory, edition) = (Of(player), Edition);
        return new()
        {
            _id = Entry,
            tutorialDone = player.Record<FactoryLesson>().isDone,
            // Were it to last longer, "Visibility" would hide that there is something to collect.
            phases = [new Window(edition.Announced, edition.End).ToPhase("Visibility"),
                edition.Play.ToPhase("Play"), edition.Collect.ToPhase("Redeem")],
            slots = SlotsOf(factory),
            itemConversionRewards = WorthOfItems(player),
        };
    }

    sealed class OwnFactory : EditionRecord
    {
        /// <summary>What the busy presses are making, by recipe.</summary>
        public Dictionary<string, Production> made = [];
    }

    sealed class Production
    {
        public DateTime ends;
        public bool isShortened;
    }

    /// <summary>The lesson comes once in a player's life.</summary>
    sealed class FactoryLesson
    {
        public bool isDone;
    }
}
