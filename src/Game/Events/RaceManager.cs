namespace Zivazo;

/// <summary>The horse race of the clubs.</summary>
public sealed class RaceManager
{
    public int LeagueCount { get; set; }

    public Serialization_HRConfig? hrConfig { get; set; }

    public string IngredientForDay => "";

    /// <summary>Whether matches bring hay, which a booster multiplies.</summary>
    public bool IsIngredientEventActive => false;

    public float HayBoosterMultiplier => 1;

    public DateTime GetHayBoosterEndDate() => DateTime.MinValue;

    /// <param name="callback">Gets the id of the ingredient that this week's race takes; not called between two races.</param>
    public void GetRaceIngredient(Action<string> callback) { }
}

public sealed class Serialization_HRConfig
{
    public string startClamp = "";

    public bool IsRaceStarted => ServiceLocator.NowProvider.UtcNow > startClamp.ToDateTime();
}
