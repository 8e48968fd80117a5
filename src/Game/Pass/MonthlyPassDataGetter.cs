namespace Zivazo;

/// <summary>The monthly pass.</summary>
public sealed class MonthlyPassDataGetter
{
    public bool NeedsReload => false;

    public DateTime MonthEndDate { get; set; }

    public void ProgressUpdate() { }

    /// <summary>Nothing until the pass is known.</summary>
    public MonthlyPassStepClientData? CurrentStep => null;
}

public sealed record MonthlyPassStepClientData(int StepIndex, long Progress, long PointsRequired);
