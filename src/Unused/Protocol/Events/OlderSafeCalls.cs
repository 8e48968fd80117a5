using Harbinet.Foundation;

namespace Harbinet.Events;

/// <summary>An older form that nothing sends: the safe itself asks without ids, and is answered with one safe.</summary>
public sealed class Safe_GetDataEventDataInput : BaseDataInput
{
    [Stored("piggyIds")] public List<string> PiggyIds { get; set; } = [];

    public override string EventName => "Safe_GetData";
}

public sealed class Safe_GetDataInputEventDataOutput : BaseDataOutput
{
    [Stored("piggys")] public List<SafeData> Piggys { get; set; } = [];
}
