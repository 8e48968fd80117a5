namespace Zivazo;

/// <summary>The monthly pass.</summary>
public sealed class MonthlyPassDataGetter
{
    public bool NeedsReload => false;

    public void ProgressUpdate() { }
}
