using Harbinet.Foundation;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Offers;

namespace Harbinet.Server.Store;

/// <summary>What the catalogue says of a purchasable or a container: for whom, when, and how often.</summary>
public abstract class SaleEntry
{
    /// <summary>As <see cref="limitExpire"/>: a period ends with the day, by universal time.</summary>
    public const string Midnight = "midnight";

    public string id = "";

    /// <summary>Games preload by tag; what has none of theirs is known only to a screen that asks for it.</summary>
    public string[] tags = [];

    public bool enabled = true;

    /// <summary>The feature switch without which it is of no use.</summary>
    public string feature = "";

    /// <summary>The player must be in one of them; none means everybody.</summary>
    public string[] audiences = [];

    public int minGrade;
    public int maxGrade = int.MaxValue;
    public Schedule? schedule;

    /// <summary>Purchases in one period; 0 is no limit.</summary>
    public int limit;

    /// <summary>How long a period lasts from its first purchase, such as "4h". Without it the limit is for life.</summary>
    public string limitExpire = "";

    /// <summary>Handed to the game as they stand.</summary>
    public Dictionary<string, object?> properties = [];

    /// <summary>A further condition for being shown to a player at all.</summary>
    public Func<Caller, bool>? IsOffered { get; set; }

    /// <summary>Its place among all entries, which is its place in a player's <see cref="Standing"/>s.</summary>
    internal int Number { get; set; }

    /// <summary>False when it costs or gives something that this server doesn't know.</summary>
    internal bool IsDeliverable { get; set; }

    internal abstract string CountKey { get; }

    internal DateTime? EndOfPeriod(DateTime begun) =>
        limitExpire == "" ? null : limitExpire == Midnight ? begun.Date.AddDays(1) : begun + Duration.Parse(limitExpire);
}

public sealed class PurchasableEntry : SaleEntry
{
    /// <summary>What stands for "no limit": games take a purchasable with nothing left for sold out.</summary>
    public const int Unlimited = 1_000_000;

    public PaymentAmount[] costs = [];
    public RewardAmount[] rewards = [];

    /// <summary>Its price on a server that takes no money. Without one, what costs money isn't to be had there.</summary>
    public long tokensInstead;

    /// <summary>There, these take the place of its rewards and its limit; without them, both stay as they are.</summary>
    public RewardAmount[] rewardsInstead = [];

    /// <inheritdoc cref="rewardsInstead"/>
    public int limitInstead;

    /// <summary>What that price is multiplied by, for a thing that brings one player more than another.</summary>
    public Func<Caller, double>? TokensFactor { get; set; }

    /// <summary>The share by which its coins grow with each grade of the player.</summary>
    public double coinsPerGrade;

    /// <summary>It is locked until this holds in its container.</summary>
    public PurchasableDependencies? after;

    /// <summary>Its container is delivered without it where it can't be. Only the last ones can be left out.</summary>
    public bool optional;

    /// <summary>While this doesn't hold it is shown as locked, and refused.</summary>
    public Func<Caller, bool>? IsUnlocked { get; set; }

    /// <summary>While this doesn't hold it is refused, but not shown as locked: for a rule that games follow by themselves.</summary>
    public Func<Caller, bool>? IsAllowed { get; set; }

    internal ContainerEntry? Container { get; set; }

    internal override string CountKey => id;

    internal void SellWithoutMoney()
    {
        if (tokensInstead != 0)
        {
            costs = [Amounts.Cost(Goods.Tokens, tokensInstead)];
            // The discount is off the price in money.
            properties.Remove("discount");
        }

        if (rewardsInstead is not [])
            rewards = rewardsInstead;
        if (limitInstead != 0)
            limit = limitInstead;
    }
}

public sealed class ContainerEntry : SaleEntry
{
    /// <summary>The game's template that shows it; none when a screen sells it in its own way.</summary>
    public string template = "";

    public int priority;
    public PurchasableEntry[] purchasables = [];

    /// <summary>An offer's own title by language ("en", "fr"), in place of a text that the game has.</summary>
    public Dictionary<string, string> titles = [];

    /// <summary>Its purchasables are bought one after the other.</summary>
    internal bool HasSteps => purchasables is [.., { after: not null }];

    internal override string CountKey => "container:" + id;
}

/// <summary>
/// When something is on sale: in each edition of a calendar entry, between two dates, or for a time after the player has joined.
/// </summary>
public sealed class Schedule
{
    /// <summary>An entry of calendar.json, for players to whom that is open. Every edition begins with all counts at nothing.</summary>
    public string calendar = "";

    /// <summary>On sale not while an edition is played, but in the time after it.</summary>
    public bool afterwards;

    public DateTime start;
    public DateTime end;

    /// <summary>"daily" or "weekly", for a window of a feature's own; those of the catalogue name an entry of the calendar.</summary>
    [NotStored] public string repeat = "";

    /// <summary>A duration, in place of the dates.</summary>
    public string afterJoining = "";

    /// <summary>Whether each window begins with all counts at nothing.</summary>
    internal bool Repeats => calendar != "" || repeat != "";

    CalendarEntry OwnEntry => new() { first = start, every = repeat == "daily" ? "1d" : "1w", lasts = $"{(end - start).TotalSeconds}s" };

    internal string? ProblemIn(Calendar known) =>
        calendar != "" ? known.Has(calendar) ? null : $"the calendar has no \"{calendar}\""
        : afterJoining != "" ? Duration.Parse(afterJoining) > TimeSpan.Zero ? null : "afterJoining is no duration"
        : start == default || end <= start ? "a window needs a start, and an end after it"
        : repeat is not ("" or "daily" or "weekly") ? "a window repeats \"daily\" or \"weekly\""
        : repeat != "" ? OwnEntry.Problem
        : null;

    /// <summary>The window that is open, else the next, else the last.</summary>
    internal Window At(DateTime now, Caller player)
    {
        if (calendar != "")
            return player.Server.Feature<Calendar>().At(calendar, now) is var edition && afterwards ? edition.Collect : edition.Play;
        if (afterJoining != "")
            return new(player.Created, player.Created + Duration.Parse(afterJoining));
        return repeat == "" ? new(start, end) : OwnEntry.At("", now).Play;
    }
}
