namespace Harbinet.Restaurant;

/// <summary>The pictures of the restaurant tower: its rooms, cooks, dishes and ingredients. Floors are looked up by name.</summary>
public sealed class FoodPalaceAssetsConfig : BaseBundleConfig
{
    public List<FloorLift> floorBackgrounds = [];

    /// <summary>The rooms, by the floors' whole ids.</summary>
    public List<PictureTemplate> floorTemplates = [];

    public Sprite? underConstructionBackground;
    public Sprite? wall;
    public List<ChefTemplate> chefFoodPalaceTemplates = [];

    /// <summary>A cook who has no floor yet, or is on the way to one.</summary>
    public ChefTemplate genericChefTemplate = new();

    public List<PictureTemplate> _chefTemplateStore = [];
    public List<PictureTemplate> _ingredients = [];
    public List<RecipeEntry> recipes = [];
    public List<PictureTemplate> chefPics = [];
    public PictureTemplate genericChefPic = new();
    public Sprite? basementSprite;

    Dictionary<string, Sprite?>? _recipesDictionary;
    PictureSheet? ingredientSheet;

    public List<PictureTemplate> FloorTemplates => floorTemplates;

    public List<FloorLift> FloorBackgrounds => floorBackgrounds;

    public List<ChefTemplate> ChefFoodPalaceTemplates => chefFoodPalaceTemplates;

    public List<PictureTemplate> chefTemplateStore => _chefTemplateStore;

    public ChefTemplate GenericChefTemplate => genericChefTemplate;

    public Sprite? BasementSprite => basementSprite;

    /// <summary>One icon for each ingredient, by its short name.</summary>
    public PictureSheet ingredients => ingredientSheet ??= new(_ingredients);

    public Dictionary<string, Sprite?> RecipesDictionary =>
        _recipesDictionary ??= recipes.ToDictionary(static entry => entry.key, static entry => entry.sprite);

    public Sprite? GetUnderConstructionBackground() => underConstructionBackground;

    public Sprite? GetWallBackground() => wall;

    public PictureTemplate GetGenericChefPic() => genericChefPic;

    /// <summary>The picture of the cook; an unknown one gets the first cook's.</summary>
    public PictureTemplate? GetChefTemplateStore(string? name) =>
        _chefTemplateStore.Find(entry => entry.name == name) ?? _chefTemplateStore.FirstOrDefault();

    /// <param name="isDefault">The copy that ships with the game stands in, so any portrait is better than none.</param>
    public PictureTemplate? GetChefPic(string floorName, bool isDefault) =>
        chefPics.Find(entry => entry.name == floorName) ?? (isDefault ? chefPics.FirstOrDefault() : null);
}

public sealed class FloorLift
{
    /// <summary>The floor's name, without what stands before the dot.</summary>
    public string floorId = "";

    /// <summary>Outer walls of the floor's own; most have none.</summary>
    public Sprite? _side;

    /// <summary>The lamp over the doors.</summary>
    public Sprite? _topLifter;

    public Sprite? _rightLifter;

    public string FloorId => floorId;
    public Sprite? Side => _side;
    public Sprite? TopLifter => _topLifter;
    public Sprite? RightLifter => _rightLifter;
}

public sealed class RecipeEntry
{
    public string key = "";
    public Sprite? sprite;
}

/// <summary>The pictures of one cook, who is named after the floor.</summary>
public sealed class ChefTemplate
{
    public string name = "";
    public Sprite? stand, walk1, walk2;

    /// <summary>Only a cook with a floor works and sleeps.</summary>
    public Sprite? work, sleep;
}

/// <summary>A named picture that screens put where they need it.</summary>
public sealed class PictureTemplate
{
    public string name = "";
    public Sprite? picture;

    public SceneObject Build(Transform parent)
    {
        var built = SceneObject.Rect(name, parent);
        built.RectTransform!.SizeDelta = picture?.Rect.Size ?? default;
        built.AddComponent<Image>(image => (image.Sprite, image.RaycastTarget) = (picture, false));
        return built;
    }
}

/// <summary>Lets texts show a pack's pictures by their names.</summary>
public sealed class PictureSheet(IReadOnlyList<PictureTemplate> entries) : ITextSpriteSheet
{
    public Sprite? GetSprite(string? name) =>
        entries.FirstOrDefault(entry => entry.name == name)?.picture
        ?? entries.FirstOrDefault(entry => entry.name.Equals(name, StringComparison.OrdinalIgnoreCase))?.picture;
}
