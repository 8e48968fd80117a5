namespace Zivazo;

public sealed class GetExtractedPrizesEventDataInput : BaseDataInput
{
    public override string EventName => "GetExtractedPrizes";
}

public sealed class GetExtractedPrizesEventDataOutput : BaseDataOutput;
