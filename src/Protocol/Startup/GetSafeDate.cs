namespace Zivazo;

/// <summary>Asks the server for the time.</summary>
public sealed class GetSafeDateEventDataInput : BaseDataInput
{
    public override string EventName => "GetSafeDate";
}

public sealed class GetSafeDateEventDataOutput : BaseDataOutput
{
    /// <summary>In the round-trip form.</summary>
    public string? date;

    public string? Date => date;
}
