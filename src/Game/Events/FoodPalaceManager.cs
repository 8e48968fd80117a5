namespace Zivazo;

/// <summary>The restaurant tower and its pantry.</summary>
public sealed class FoodPalaceManager
{
    /// <summary>The pictures of the ingredients, by their ids.</summary>
    public Harbinet.Economy.TextSpriteSheet Ingredients { get; } = new();

    public void AddIngredients(Dictionary<string, long> ingredients) { }

    /// <summary>Brings the shown state up to date.</summary>
    public void PrepareData() { }
}
