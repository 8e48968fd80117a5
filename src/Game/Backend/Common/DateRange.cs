namespace Zivazo;

/// <summary>A time window as the backend writes it.</summary>
public class DateRange
{
    public string? start;
    public string? end;

    public DateTime Start => start.ToDateTime();

    public DateTime End => end.ToDateTime();
}

/// <summary>A named stretch of a larger window.</summary>
public sealed class TimeWindowPhase : DateRange
{
    public string? id;

    public string? Id => id;
}
