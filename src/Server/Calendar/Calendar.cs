using Harbinet.Server.Home;
using Harbinet.Server.Tables;

namespace Harbinet.Server;

/// <summary>
/// Says when everything repeats, from the clock alone: nothing runs when an edition ends. What a player does in one is kept in an
/// <see cref="EditionRecord"/>, which begins anew when it is next read.
/// </summary>
public sealed class Calendar : Feature
{
    public const string File = "calendar";

    /// <summary>What the game can't do without: its calls would fail, and with them everybody's start.</summary>
    static readonly string[] Needed =
    [
        "day", "week", "month", "season", "festival", "fire", "adventure", "tournament", "plinko", "factory", "duels", "duelHappyHour", "championship",
        "race", "hay", "war", "warBattles", "warHappyHour", "dishes", "wheel", "fever",
    ];

    readonly Dictionary<string, (DateTime AskedAt, Edition Edition)> present = [];

    /// <summary>What is added to the number of an entry's periods, since it had other dates before.</summary>
    readonly Dictionary<string, int> shifts = [];

    Dictionary<string, CalendarEntry> Entries => Server.Catalogue.Read<Dictionary<string, CalendarEntry>>(File);

    public bool Has(string name) => Entries.ContainsKey(name);

    /// <summary>The edition that isn't gone yet, else the next: now, or at another moment.</summary>
    public Edition At(string name, DateTime? moment = null)
    {
        var now = moment ?? Server.Now;
        // The store asks for every offer at every change, and the answer changes once a day at most.
        if (!present.TryGetValue(name, out var known) || now < known.AskedAt || now >= known.Edition.Gone)
            present[name] = known = (now, Of(name, Entry(name).At(name, now).Number + shifts.GetValueOrDefault(name)));
        return known.Edition;
    }

    public Edition Of(string name, int number) => Entry(name).Edition(name, number - shifts.GetValueOrDefault(name)) with { Number = number };

    /// <summary>Whether the player has got so far. A closed feature promises and grants nothing, sends nothing, and refuses its calls.</summary>
    public bool IsOpenFor(Caller player, string name) =>
        Entry(name) is var entry
        && (entry.feature == "" || Server.Feature<FeatureSwitches>().IsOn(player, entry.feature))
        && UnlockPoints.Reaches(player, entry.opensAt);

    /// <summary>Whether the points that the player has got now have opened it.</summary>
    public bool Opens(UnlockPointsRisen risen, string name) => risen.Reaches(Entry(name).opensAt) && IsOpenFor(risen.Player, name);

    /// <exception cref="Refusal">It isn't open for the player.</exception>
    public void Demand(Caller player, string name)
    {
        if (!IsOpenFor(player, name))
            throw new Refusal("featureClosed", $"\"{name}\" is not open for this player yet.") { Toast = "feature_locked" };
    }

    /// <summary>
    /// The player's record of the edition that <see cref="At"/> gives. When a new one has come, <paramref name="settle"/> first pays what
    /// the former record left, once, however long ago that was. A clock that was turned back changes nothing.
    /// </summary>
    public T Record<T>(Caller player, string name, Action<T, Edition>? settle = null) where T : EditionRecord, new()
    {
        var (record, edition) = (player.Record<T>(), At(name));
        if (edition.Number <= record.edition)
            return record;
        // The new record stands before anything is paid, so that whoever hears of the payment finds nothing left to pay.
        var renewed = player.Renew(new T { edition = edition.Number });
        if (record.edition is { } former)
            settle?.Invoke(record, Of(name, former));
        return renewed;
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("calendar", "create table calendar(name text primary key, dates text not null, shift integer not null) without rowid");
        setup.On<ServerStarted>(_ => GoOnCounting(), order: int.MinValue);
        if (Array.Find(Needed, name => !Has(name)) is { } missing)
            throw Catalogue.Fault(File, missing, "it is missing, and the game can't do without it");
        foreach (var (name, entry) in Entries)
        {
            var problem = entry.Problem;
            if (problem is null && entry.feature != "" && !FeatureSwitches.Exists(entry.feature))
                problem = $"there is no switch \"{entry.feature}\"";
            if (problem is not null)
                throw Catalogue.Fault(File, name, problem);
        }
    }

    /// <summary>
    /// What players have done is kept under their edition's number. If that fell with an entry's new dates, it would stand for the editions of years.
    /// </summary>
    void GoOnCounting()
    {
        present.Clear();
        foreach (var (name, entry) in Entries)
        {
            var dates = RecordJson.WriteSet(entry);
            if (Server.Database.Query<(string Dates, long Shift)>($"select dates, shift from calendar where name = {name}") is [var former])
            {
                shifts[name] = (int)former.Shift;
                if (dates == former.Dates)
                    continue;
                var (last, next) = (RecordJson.Read<CalendarEntry>(former.Dates).At(name, Server.Now), entry.At(name, Server.Now));
                // One that begins as before, or runs by its new dates too, goes on. Any other begins anew, and what was before it is over.
                var goesOn = next.Start == last.Start || (next.Start <= Server.Now && next.Start < last.End);
                shifts[name] += last.Number - (goesOn ? next.Number : entry.LastGone(Server.Now));
            }

            Server.Database.Execute($"insert or replace into calendar values({name}, {dates}, {shifts.GetValueOrDefault(name)})");
        }
    }

    CalendarEntry Entry(string name) => Entries.GetValueOrDefault(name)
        ?? throw new ArgumentException($"\"{name}\" is none of the entries in {File}.json.", nameof(name));
}

/// <summary>What a player has done in one edition of a calendar entry. Each entry derives its own; <see cref="Calendar.Record{T}"/> gives it.</summary>
public abstract class EditionRecord
{
    /// <summary>The number of its edition; none before the player's first.</summary>
    public int? edition;
}
