namespace Zivazo;

public static class DateTimeIntervalExtension
{
    /// <summary>From the first start to the last end of the phases of these types; empty when there are none.</summary>
    public static DateTimeInterval Get(this IEnumerable<SerializedDateTimeInterval>? phases, params TimeWindowPhaseType[] phaseTypes)
    {
        var kept = (phases ?? []).Where(phase => phase.PhaseType is { } type && phaseTypes.Contains(type)).ToList();
        return kept.Count == 0 ? default : new DateTimeInterval(kept.Min(static phase => phase.From), kept.Max(static phase => phase.To));
    }
}

public static class TimeWindowPhaseExtension
{
    public static DateTimeInterval ToDateTimeInterval(this TimeWindowPhase phase) =>
        new(phase.Start.ToUniversalTime(), phase.End.ToUniversalTime());
}
