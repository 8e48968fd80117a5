namespace Harbinet.Competition;

public sealed class XR_SetShownNewVanityEventDataInput : BaseDataInput
{
    public override string EventName => "XR_SetShownNewVanity";
}

public sealed class XR_SetShownNewVanityEventDataOutput : BaseDataOutput;
