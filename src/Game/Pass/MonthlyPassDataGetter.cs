namespace Zivazo;

/// <summary>The monthly pass.</summary>
public sealed class MonthlyPassDataGetter
{
    public bool NeedsReload => false;

    public DateTime MonthEndDate { get; set; }

    public void ProgressUpdate() { }

    /// <summary>What the pass's table gives for the horse race today, and how much of it.</summary>
    public string RaceDailyIngredientId => "currency.ingredient.eggs";

    public Harbinet.FoundationEngine.IntRange HorseRaceDonationRange => new(1, 3);

    public void Reload(bool showOverlay, Action? callback) => callback?.Invoke();

    /// <summary>Nothing until the pass is known.</summary>
    public MonthlyPassStepClientData? CurrentStep => null;
}

public sealed record MonthlyPassStepClientData(int StepIndex, long Progress, long PointsRequired);
