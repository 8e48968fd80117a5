using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

public sealed class SafeOpenEventDataInput : BaseDataInput
{
    public override string EventName => "SafeOpen";
}

public sealed class SafeOpenEventDataOutput : BaseDataOutput;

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

public sealed class SafeData;
