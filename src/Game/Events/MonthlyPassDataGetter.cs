namespace Zivazo;

/// <summary>The monthly pass.</summary>
public sealed class MonthlyPassDataGetter
{
    public bool NeedsReload => false;

    public DateTime MonthEndDate { get; set; }

    public void ProgressUpdate() { }
}
