namespace Zivazo;

/// <summary>Tells whether the festival is on.</summary>
public sealed class FestivalDataGetter() : BaseRunTimeTypedDataGetter<FestivalData>(FestivalData.Module)
{
    public DateTime Start => Data?.schedule?.Start ?? DateTime.MinValue;

    public DateTime End => Data?.schedule?.End ?? DateTime.MinValue;

    /// <summary>Fetches the next festival when this one is over.</summary>
    public DataRenewal<FestivalData> Renewal => field ??= new(this, _ => End);

    public bool IsActive => ServiceLocator.NowProvider.UtcNow is var now && Start < now && now < End;

    protected override void OnDataReceived(FestivalData data) { }
}
