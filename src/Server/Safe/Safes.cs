using Harbinet.Events;
using Harbinet.Server.Pass;
using Harbinet.Server.Resets;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server.Safe;

/// <summary>
/// Every match at a table that costs coins adds to the player's safe, up to what it can hold. Buying the safe pays out what is in it and
/// begins the next; one that isn't bought in time lapses with its content.
/// </summary>
public sealed class Safes : Feature
{
    /// <summary>The name of the purchasable and of the catalogue file.</summary>
    const string Name = "safe";

    SafeFile file = null!;
    TableContribution[]? contributions;

    TableContribution[] Contributions => contributions ??=
        [.. Server.Feature<TableCatalogue>().File.AllTables.Where(static table => CoinsOf(table) > 0).Select(ContributionOf)];

    /// <summary>Null until the player has come so far.</summary>
    public SafeData? Show(Caller player) => IsOpenFor(player) ? DataOf(player) : null;

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<SafeFile>(Name);
        if (Duration.Parse(file.lasts) <= TimeSpan.Zero)
            throw Catalogue.Fault(Name, nameof(file.lasts), "it is no duration");
        if (Math.Min(file.leastCapacity, file.tokenCapacity) < 1)
            throw Catalogue.Fault(Name, nameof(file.leastCapacity), "a safe must hold something");
        var shop = setup.Feature<Shop>();
        shop.Add(new PurchasableEntry
        {
            id = Name,
            tags = ["OpenApp"],
            costs = shop.Money(file.product, file.tokensInstead),
            // One at a time: whoever buys it in a second window hears so before paying. The next safe is on sale again.
            limit = 1,
            IsOffered = IsOpenFor,
            IsAllowed = player => Of(player).Content.Any(),
        });
        setup.On<Purchased>(Open);
        setup.On<MatchStarted>(Fill);
        setup.On<MatchAnnulled>(TakeBack);
        setup.On<Arrived>(arrived => Tell(arrived.Player));
        // A game that has only just started may not have listened yet when it arrived.
        setup.On<AppOpened>(opened => Tell(opened.Player));
        setup.On<UnlockPointsRisen>(risen =>
        {
            if (risen.Reaches(file.opensAt))
                Tell(risen.Player);
        });
    }

    [Call("Safe_GetData")]
    SafeData GetData(Caller player) => Show(player) ?? new();

    /// <summary>Only buying opens it.</summary>
    [Call("SafeOpen")]
    SafeOpenEventDataOutput OpenForNothing(Caller _) => throw new Refusal("safeNotBought");

    static long CoinsOf(TableConfig table) => table.Costs.Where(static cost => cost.id == Goods.Coins).Sum(static cost => cost.amount);

    bool IsOpenFor(Caller player) => UnlockPoints.Reaches(player, file.opensAt);

    long ShareOf(TableConfig table) => Math.Max(file.leastCoins, (long)Math.Round(CoinsOf(table) * file.stakeShare));

    TableContribution ContributionOf(TableConfig table) =>
        new()
        {
            tableId = table.shortCode,
            contributions = [Amounts.Reward(Goods.Coins, ShareOf(table)), Amounts.Reward(Goods.Tokens, file.tokens)]
        };

    void Fill(MatchStarted started)
    {
        if (!IsOpenFor(started.Player)
            || Array.Find(Contributions, entry => entry.tableId == started.Table.shortCode) is not { contributions: var shares })
            return;
        var (safe, match) = (Of(started.Player), started.Match);
        match.coinsInSafe = Math.Min(safe.coinCapacity - safe.coins, shares[0].amount);
        match.tokensInSafe = Math.Min(safe.tokenCapacity - safe.tokens, shares[1].amount);
        safe.coins += match.coinsInSafe;
        safe.tokens += match.tokensInSafe;
        Tell(started.Player);
    }

    /// <summary>
    /// What a safe that was sold meanwhile has paid out is missing in the next one. With one that has lapsed it was lost.
    /// </summary>
    void TakeBack(MatchAnnulled annulled)
    {
        var (safes, match) = (annulled.Player.Record<OwnSafes>(), annulled.Match);
        var wasSold = safes.former is { } former && former.begun <= match.started && safes.present?.begun < former.ends;
        if (safes.present is not { } safe || (safe.begun > match.started && !wasSold))
            return;
        safe.coins -= match.coinsInSafe;
        safe.tokens -= match.tokensInSafe;
        Tell(annulled.Player);
    }

    void Open(Purchased sale)
    {
        if (sale.Purchasable.id != Name)
            return;
        var (player, safe) = (sale.Player, Of(sale.Player));
        // Real money pays for the safe that the player saw, though the receipt may come when that one is gone.
        var former = player.Record<OwnSafes>().former;
        var sold = sale.Costs.Any(static cost => cost.IsIap()) && sale.Started < safe.begun ? former ?? safe : safe;
        player.Wallet.Grant(sold.Content, because: Name);
        player.Record<PurchaseCounts>().Reset(sale.Purchasable);
        if (sold == safe)
            Begin(player);
        Tell(player);
    }

    OwnSafe Of(Caller player)
    {
        var present = player.Record<OwnSafes>().present;
        if (present is not null && player.Now < present.ends)
            return present;
        LapsedGoods.Note(player, Name, present?.coins ?? 0);
        LapsedGoods.Note(player, $"{Name}.tokens", present?.tokens ?? 0);
        return Begin(player);
    }

    OwnSafe Begin(Caller player)
    {
        var safes = player.Record<OwnSafes>();
        var dearest = Server.Feature<TableCatalogue>().Tables
            .Where(table => table.chooseTableOrder >= 0 && CoinsOf(table) > 0 && !table.IsMonthly()
                && TableCatalogue.IsUnlockedFor(player, table))
            .Select(ShareOf).DefaultIfEmpty().Max();
        safes.former = safes.present ?? safes.former;
        return safes.present = new()
        {
            id = Server.NewId(),
            begun = player.Now,
            ends = player.Now + Duration.Parse(file.lasts),
            coinCapacity = Math.Max(file.leastCapacity, file.contributions * dearest),
            tokenCapacity = file.tokenCapacity,
        };
    }

    void Tell(Caller player)
    {
        if (Show(player) is { } safe)
            player.Push(NotificationCodeId.Safe, safe);
    }

    SafeData DataOf(Caller player)
    {
        var safe = Of(player);
        var (coins, tokens) = (Math.Max(0, safe.coins), Math.Max(0, safe.tokens));
        return new()
        {
            id = safe.id,
            expireDate = Window.Write(safe.ends),
            purchasableId = Name,
            currencyData =
            [
                new() { id = Goods.Coins, amount = coins, maxAmount = safe.coinCapacity },
                new() { id = Goods.Tokens, amount = tokens, maxAmount = safe.tokenCapacity },
            ],
            fillPercentage = 50f * coins / safe.coinCapacity + 50f * tokens / safe.tokenCapacity,
            tableContributions = Contributions,
        };
    }

    sealed class OwnSafes
    {
        public OwnSafe? present;

        /// <summary>The last one, as it was when it lapsed or was sold.</summary>
        public OwnSafe? former;
    }

    /// <summary>How much it can hold is fixed when it begins.</summary>
    sealed class OwnSafe
    {
        public string id = "";
        public DateTime begun, ends;

        /// <summary>Below 0 when the safe before was sold with coins of matches that counted for nothing after all.</summary>
        public long coins, tokens;

        public long coinCapacity, tokenCapacity;

        internal IEnumerable<RewardAmount> Content => new[] { Amounts.Reward(Goods.Coins, coins), Amounts.Reward(Goods.Tokens, tokens) }
            .Where(static held => held.amount > 0);
    }

    sealed record SafeFile(
        long opensAt, string lasts, string product, long tokensInstead, double stakeShare, long leastCoins, long tokens, long contributions,
        long leastCapacity, long tokenCapacity);
}
