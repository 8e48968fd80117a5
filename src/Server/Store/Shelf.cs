using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using static Harbinet.Sorvel.Purchasing.ContainerPropertiesExtensions;

namespace Harbinet.Server.Store;

/// <summary>All of an entry that can differ between players and moments. Whenever it changes, the player's game is told.</summary>
/// <param name="Coins">What its coins are multiplied by.</param>
/// <param name="Price">The same for its price in tokens, where that takes the place of money.</param>
readonly record struct Standing(
    bool IsOffered, bool IsOpen, bool IsLocked, int Remaining, DateTime? PeriodEnd, Window? Window, double Coins, double Price)
{
    public bool CanBeBought(int amount) => IsOffered && IsOpen && !IsLocked && HasLeft(amount);

    public bool HasLeft(int amount) => Remaining < 0 || amount <= Remaining;
}

/// <summary>The store as it stands for one player in this turn. A container's rules hold for its purchasables too.</summary>
sealed class Shelf(Shop shop, Caller player)
{
    /// <summary>Scaled coins are rounded to this.</summary>
    const int CoinStep = 50;

    readonly PurchaseCounts counts = player.Record<PurchaseCounts>();
    readonly int grade = player.Grade();

    public Standing Of(SaleEntry entry)
    {
        var purchasable = entry as PurchasableEntry;
        var window = WindowOf(entry) ?? WindowOf(purchasable?.Container);
        var isOffered = IsOffered(entry) && (purchasable?.Container is not { } container || IsOffered(container));
        var isOpen = window?.Holds(player.Now) != false && WindowOf(purchasable?.Container)?.Holds(player.Now) != false;
        var isLocked = isOffered && purchasable is not null && IsLocked(purchasable);
        return new(
            isOffered, isOpen, isLocked, Remaining(entry), CountOf(entry)?.ends, window, 1 + grade * (purchasable?.coinsPerGrade ?? 0),
            isOffered && purchasable is { TokensFactor: { } factor, costs: [var price] } && price.IsCurrency() ? factor(player) : 1);
    }

    /// <summary>Funds aside.</summary>
    public bool CanBuy(PurchasableEntry entry, int amount) =>
        Of(entry).CanBeBought(amount) && HasLeft(entry, amount) && entry.IsAllowed?.Invoke(player) != false;

    public void Count(PurchasableEntry entry, int amount)
    {
        counts.Add(entry, amount, player.Now, RepeatOf(entry));
        if (entry.Container is { limit: > 0 } container)
            counts.Add(container, amount, player.Now, RepeatOf(container));
    }

    /// <summary>
    /// Another window has taken the place of the one in which it was on sale then. An offer in steps goes on: the
    /// gift of a paid one follows it.
    /// </summary>
    public bool HasRepeatedSince(PurchasableEntry entry, DateTime moment) =>
        (entry.schedule ?? entry.Container?.schedule) is { Repeats: true } schedule
        && schedule.At(moment, player) != schedule.At(player.Now, player) && entry.Container is not { HasSteps: true };

    public RewardAmount[] RewardsOf(PurchasableEntry entry) => Of(entry).Coins is var factor && factor == 1
        ? entry.rewards
        : [.. entry.rewards.Select(reward => reward.id != Goods.Coins
            ? reward
            : Amounts.Reward(Goods.Coins, (long)Math.Round(reward.amount * factor / CoinStep) * CoinStep))];

    public PaymentAmount[] CostsOf(PurchasableEntry entry) => Of(entry).Price is var factor && factor == 1
        ? entry.costs
        : [.. entry.costs.Select(cost => Amounts.Cost(cost.id, (long)Math.Round(cost.amount * factor)))];

    public PurchasableInstance Show(PurchasableEntry entry)
    {
        var shown = Describe<PurchasableInstance>(entry, entry.properties.Count == 0 ? null : entry.properties);
        (shown.costs, shown.rewards, shown.locked) = (CostsOf(entry), RewardsOf(entry), Of(entry).IsLocked);
        return shown;
    }

    public ContainerInstance Show(ContainerEntry entry)
    {
        var look = new ContainerInstance.ContainerOfferProperties
        {
            elementId = entry.template,
            priority = entry.priority,
            properties = [.. entry.properties.Select(property => Typed(property.Key, property.Value))],
            localizations = entry.titles.Count == 0 ? null :
            [
                .. entry.titles.Select(static title => new ContainerInstance.ContainerOfferLocalization
                    { lang = title.Key, texts = [new() { type = ContainerInstance.TitleText, text = title.Value }] }),
            ],
        };
        var shown = Describe<ContainerInstance>(entry, look);
        shown.purchasables = [.. entry.purchasables.Where(purchasable => purchasable.IsDeliverable).Select(Show)];
        return shown;
    }

    T Describe<T>(SaleEntry entry, object? properties) where T : SaleInstance, new()
    {
        var standing = Of(entry);
        // Games never forget an entry, so one that is withdrawn gets a window that has closed.
        var window = standing.IsOffered ? standing.Window : new Window(DateTime.UnixEpoch, DateTime.UnixEpoch.AddDays(1));
        return new()
        {
            id = entry.id,
            tags = entry.tags,
            window = window?.ToRecord(),
            limit = LimitOf(entry),
            remaining = standing.Remaining,
            expire = standing.PeriodEnd is { } end ? Window.Write(end) : "",
            properties = properties is null ? "" : RecordJson.WriteSet(properties),
        };
    }

    bool HasLeft(PurchasableEntry entry, int amount) =>
        Of(entry).HasLeft(amount) && (entry.Container is not { } box || Of(box).HasLeft(amount));

    bool IsOffered(SaleEntry entry) =>
        entry is { IsDeliverable: true, enabled: true }
        && grade >= entry.minGrade && grade <= entry.maxGrade
        && (entry.feature == "" || shop.IsSwitchedOn(player, entry.feature))
        && (entry.schedule is not { calendar: not "" and var name } || player.Server.Feature<Calendar>().IsOpenFor(player, name))
        && (entry.audiences is []
            || $"{player.Data.Text("audiencesIds")},{player.Data.Text("fakeAudiencesIds")}".Split(',').Any(entry.audiences.Contains))
        && entry.IsOffered?.Invoke(player) != false;

    bool IsLocked(PurchasableEntry entry) => entry.IsUnlocked?.Invoke(player) == false || entry.after?.IsSatisfied(new()
    {
        purchasables = [.. entry.Container!.purchasables.Select(step =>
            new PurchasableInstance { limit = LimitOf(step), remaining = Remaining(step) })],
    }) == false;

    int Remaining(SaleEntry entry) => LimitOf(entry) < 0 ? -1 : Math.Max(0, LimitOf(entry) - (CountOf(entry)?.bought ?? 0));

    PurchaseCounts.Count? CountOf(SaleEntry entry) => counts.Running(entry, player.Now, RepeatOf(entry));

    Window? WindowOf(SaleEntry? entry) => entry?.schedule?.At(player.Now, player);

    DateTime? RepeatOf(SaleEntry entry)
    {
        var offer = entry as ContainerEntry ?? (entry as PurchasableEntry)?.Container;
        return (entry.schedule ?? offer?.schedule) is { Repeats: true } schedule
            ? WindowOfPaidGift(offer) ?? schedule.At(player.Now, player).Start
            : null;
    }

    /// <summary>A free step belongs to the one before it that was paid for. Until it is taken, the counts of that window stand.</summary>
    DateTime? WindowOfPaidGift(ContainerEntry? offer) => offer is not { HasSteps: true, purchasables: var steps }
        ? null
        : steps.Zip(steps.Skip(1))
            .Where(static step => step.First.costs is not [] && step.Second is { after: not null, costs: [] })
            .Select(step => (Paid: counts.LastRepeatOf(step.First), Taken: counts.LastRepeatOf(step.Second)))
            .FirstOrDefault(static step => step.Paid != step.Taken && step.Paid is not null).Paid;

    static int LimitOf(SaleEntry entry) => entry.limit > 0 ? entry.limit : entry is PurchasableEntry ? PurchasableEntry.Unlimited : -1;

    static ContainerInstance.ContainerOfferProperty Typed(string key, object? value) => new()
    {
        key = key,
        type = value switch { bool => BoolType, int or long => IntType, double => FloatType, List<object?> => CsvType, _ => StringType },
        value = value switch
        {
            bool flag => flag ? "true" : "false",
            List<object?> list => string.Join(',', list),
            _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
        },
    };
}
