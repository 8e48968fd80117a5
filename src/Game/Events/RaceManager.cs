namespace Zivazo;

/// <summary>The horse race of the clubs.</summary>
public sealed class RaceManager
{
    public int LeagueCount { get; set; }

    public string IngredientForDay => "";

    /// <param name="callback">Gets the id of the ingredient that this week's race takes; not called between two races.</param>
    public void GetRaceIngredient(Action<string> callback) { }
}
