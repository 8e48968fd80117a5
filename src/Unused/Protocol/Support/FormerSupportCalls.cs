using Harbinet.Foundation;

namespace Harbinet.Support;

public sealed class AdminOpBackendEventDataOutput : BaseDataOutput;

public sealed class AutoBan_GetInfoEventDataInput : BaseDataInput
{
    public override string EventName => "AutoBan_GetInfo";
}

public sealed class AutoBan_WarningReadEventDataInput : BaseDataInput
{
    [Stored("scriptDataName")] public string ScriptDataName { get; set; } = "";

    public override string EventName => "AutoBan_WarningRead";
}

public sealed class AutoBan_WarningReadEventDataOutput : BaseDataOutput;

public sealed class News_GetImagesEventDataInput : BaseDataInput
{
    public override string EventName => "News_GetImages";
}

public sealed class News_GetImagesEventDataOutput : BaseDataOutput;
