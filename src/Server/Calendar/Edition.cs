namespace Harbinet.Server;

/// <summary>One turn of something that repeats. It follows from the clock alone.</summary>
/// <param name="Number">Counts the periods from the entry's first, and goes on when that gets other dates.</param>
/// <param name="Variant">Empty for an entry without variants.</param>
/// <param name="Announced">From here on players are told of it.</param>
/// <param name="Gone">Until here its prizes can be collected; the next is told of no sooner.</param>
public sealed record Edition(string Name, int Number, string Variant, DateTime Announced, DateTime Start, DateTime End, DateTime Gone)
{
    /// <summary>Such as "adventure_20270104".</summary>
    public string Id => FormattableString.Invariant($"{Name}_{Start:yyyyMMdd}");

    public Window Play => new(Start, End);

    /// <summary>As <see cref="Play"/> was meant to be. An edition that other dates cut short is a copy, and keeps it.</summary>
    public Window Planned { get; init; } = new(Start, End);

    public bool IsCutShort => Play != Planned;

    /// <summary>From its announcement until it is gone.</summary>
    public Window Visible => new(Announced, Gone);

    /// <summary>When it is over, and what was earned can still be collected.</summary>
    public Window Collect => new(End, Gone);
}

/// <summary>Its start belongs to it, its end no longer does.</summary>
public readonly record struct Window(DateTime Start, DateTime End)
{
    public bool Holds(DateTime moment) => Start <= moment && moment < End;

    /// <summary>For an event that names its windows.</summary>
    public TimeWindowPhase ToPhase(string id) => new() { id = id, start = Write(Start), end = Write(End) };

    public TimeWindow ToRecord() => new() { start = Write(Start), end = Write(End) };

    public static string Write(DateTime date) => DateTime.SpecifyKind(date, DateTimeKind.Utc).ToString("O");
}
