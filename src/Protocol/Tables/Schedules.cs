namespace Zivazo;

/// <summary>The start-up module with the schedules of features.</summary>
public sealed class ExternalSchedulesContainer : BaseRunTimeData
{
    public const string Module = "ExternalScheduleModule";

    public SerializedSchedule[] schedules = [];
}

public sealed class SerializedSchedule
{
    public string? _id;
    public string? minVersion;
    public string? featureId;
    public string? featureItem;
    public string? preEvent;
    public string? from;
    public string? to;
    public string? postEvent;
    public string? iterationType;
    public string? iterationKind;
    public string? windowStart;
    public string? windowEnd;
}

/// <summary>The start-up module of the festival.</summary>
public sealed class FestivalData : RunTimeData
{
    public const string Module = "FestivalModule";

    public TimeWindow? schedule;
}
