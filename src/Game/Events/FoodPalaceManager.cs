namespace Zivazo;

/// <summary>The restaurant tower and its pantry.</summary>
public sealed class FoodPalaceManager
{
    public void AddIngredients(Dictionary<string, long> ingredients) { }

    /// <summary>Brings the shown state up to date.</summary>
    public void PrepareData() { }
}
