namespace Zivazo;

/// <summary>The restaurant tower and its pantry.</summary>
public sealed class FoodPalaceManager
{
    /// <summary>The pictures of the ingredients, by their ids.</summary>
    public Harbinet.Economy.TextSpriteSheet Ingredients { get; } = new();

    /// <summary>The player's tower has come from the server.</summary>
    public bool Initialized { get; set; }

    public List<FloorCompleteState> Floors { get; } = [];

    public long TotalIngredients { get; set; }

    public int ConfigPantrySize { get; set; } = 100;

    public FloorCompleteState[] GetFloorsState() => [.. Floors];

    /// <summary>Whether the floor offers a video that shortens its production.</summary>
    public bool CanReduceTime(int floor) => false;

    public bool HasIngredientSprite(string id) => Ingredients.GetSprite(ShortCode(id)) is not null;

    /// <summary>Writes the ingredient's icon into the label, alone or through a format; false when it has none.</summary>
    public bool SetIngredientSprite(Harbinet.Engine.TextLabel label, string id, bool iconOnly, string? format = null)
    {
        if (!HasIngredientSprite(id))
            return false;
        var icon = string.Format(Consts.ingredientFormat, ShortCode(id));
        label.Text = iconOnly || format is null ? icon : string.Format(format, icon);
        return true;
    }

    /// <summary>The figure of a chef, for offers in the store.</summary>
    public Harbinet.Engine.SceneObject? GetStoreChefTemplate(string? id) => null;

    /// <summary>What the pantry holds, for analytics.</summary>
    public Harbinet.Analytics.Events.UserCtx_Ingredient GetIngredientsCtx() => default;

    public void AddIngredients(Dictionary<string, long> ingredients) { }

    /// <summary>Brings the shown state up to date.</summary>
    public void PrepareData(Harbinet.Restaurant.ServerData_FoodPalace? state = null) { }

    static string ShortCode(string id) => id[(id.LastIndexOf('.') + 1)..];

    /// <summary>Whether the pantry was full before so many ingredients came.</summary>
    public bool IsEndMatchStockFull(long earned) => false;

    public IReadOnlyList<string> AllTableIngredients(string shortCode) => [];

    public IReadOnlyList<string> NewTableIngredients(string shortCode) => [];

    public int MaxIngredientDrop(string shortCode) => 5;

    public static string IconOf(string ingredientId) => "icons/ingredients";
}
