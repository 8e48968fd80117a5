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
        "day", "week", "month", "season", "festival", "fire", "adventure", "tournament", "plinko", "factory", "duels",
        "duelHappyHour", "championship", "race", "hay", "war", "warBattles", "warHappyHour", "dishes", "wheel", "fever",
    ];

    readonly Dictionary<string, (DateTime AskedAt, Edition Edition)> present = [];

    /// <summary>The dates that each entry has had, the present ones last.</summary>
    readonly Dictionary<string, List<Dates>> history = [];

    Dictionary<string, CalendarEntry> Entries => Server.Catalogue.Read<Dictionary<string, CalendarEntry>>(File);

    public bool Has(string name) => Entries.ContainsKey(name);

    /// <summary>The edition that isn't gone yet, else the next: now, or at another moment.</summary>
    public Edition At(string name, DateTime? moment = null)
    {
        var now = moment ?? Server.Now;
        // The store asks for every offer at every change, and the answer changes once a day at most.
        if (!present.TryGetValue(name, out var known) || now < known.AskedAt || now >= known.Edition.Gone)
            present[name] = known =
                (now, Of(name, (history[name].FindLast(dates => dates.Since <= now) ?? history[name][0]).NumberAt(now)));
        return known.Edition;
    }

    /// <summary>An edition that is over keeps the dates that it had.</summary>
    public Edition Of(string name, int number)
    {
        var known = history[name];
        var place = Math.Max(0, known.FindLastIndex(dates => dates.Number <= number));
        var edition = known[place].Of(name, number);
        // By its new dates it may have begun before the former one was over.
        if (place > 0 && number == known[place].Number && Of(name, number - 1).End is var former && edition.Play.Holds(former))
            edition = edition with { Start = former };
        if (place + 1 == known.Count || edition.Gone <= known[place + 1].Since)
            return edition;
        // The next dates ended it before its time.
        var end = known[place + 1].Since;
        return edition with { End = end < edition.End ? end : edition.End, Gone = end };
    }

    /// <summary>
    /// Whether the player has got so far. A closed feature promises and grants nothing, sends nothing, and refuses its calls.
    /// </summary>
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
        setup.Tables("calendar",
            "create table calendar(name text primary key, dates text not null, shift integer not null) without rowid",
            """
            create table calendar_dates(name text not null, number integer not null, since integer not null, dates text not null,
                primary key(name, since)) without rowid;
            insert into calendar_dates select name, shift, 0, dates from calendar;
            drop table calendar;
            """);
        setup.On<ServerStarted>(_ => GoOnCounting(), order: int.MinValue);
        setup.Version("calendar", Entries);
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
    /// What players have done is kept under their edition's number. If that fell with an entry's new dates, it would
    /// stand for the editions of years.
    /// </summary>
    void GoOnCounting()
    {
        var now = Server.Now;
        foreach (var (name, entry) in Entries)
        {
            var rows = Server.Database.Query<(long Number, long Since, string Json)>(
                $"select number, since, dates from calendar_dates where name = {name} order by since");
            var known = history[name] = [.. rows.Select(static row =>
                new Dates((int)row.Number, new(row.Since, DateTimeKind.Utc), RecordJson.Read<CalendarEntry>(row.Json)))];
            var (json, next) = (RecordJson.WriteSet(entry), entry.At(name, now));
            var number = next.Number;
            if (rows is [.., var latest])
            {
                if (latest.Json == json)
                    continue;
                // One that hasn't begun yet, or runs by its new dates too, goes on. Any other is over.
                var last = Of(name, known[^1].NumberAt(now));
                number = last.Start > now || (next.Start <= now && next.Start < last.End) ? last.Number : last.Number + 1;
            }

            known.Add(new(number, now, entry));
            Server.Database.Execute($"insert or replace into calendar_dates values({name}, {number}, {now}, {json})");
        }
    }

    CalendarEntry Entry(string name) => Entries.GetValueOrDefault(name)
        ?? throw new ArgumentException($"\"{name}\" is none of the entries in {File}.json.", nameof(name));

    /// <param name="Number">The number of the edition that was the present one when these dates came.</param>
    sealed record Dates(int Number, DateTime Since, CalendarEntry Entry)
    {
        /// <summary>What is added to the count of the entry's periods.</summary>
        readonly int shift = Number - Entry.At("", Since).Number;

        public int NumberAt(DateTime moment) => Entry.At("", moment).Number + shift;

        public Edition Of(string name, int number) => Entry.Edition(name, number - shift) with { Number = number };
    }
}

/// <summary>
/// What a player has done in one edition of a calendar entry. Each entry derives its own; <see cref="Calendar.Record{T}"/> gives it.
/// </summary>
public abstract class EditionRecord
{
    /// <summary>The number of its edition; none before the player's first.</summary>
    public int? edition;
}
