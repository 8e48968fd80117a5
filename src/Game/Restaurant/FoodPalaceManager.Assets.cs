using Harbinet.Foundation;
using Harbinet.Restaurant;

namespace Zivazo;

// The pictures of the tower, by floor, cook and dish. Floors go by the name after the last dot, except for their rooms.
public sealed partial class FoodPalaceManager
{
    /// <param name="floorId">Whole, as the rooms are named.</param>
    public PictureTemplate? GetFloorTemplate(string floorId) => BundleConfig?.FloorTemplates.Find(room => room.name == floorId);

    public FloorLift? GetFloorBackground(string floorId)
    {
        var name = FloorName(floorId);
        if (BundleConfig is not { FloorBackgrounds: { Count: > 0 } floors })
            throw new ArgumentException($"[FoodPalaceManager] requesting floor {name} but floor array is null or empty");
        return floors.Find(floor => floor.FloorId == name) ?? (IsServerBundle ? null : floors[0]);
    }

    public ChefTemplate GetChefController(string floorId)
    {
        var name = FloorName(floorId);
        if (BundleConfig is not { ChefFoodPalaceTemplates: { Count: > 0 } chefs })
            throw new ArgumentException($"[FoodPalaceManager] requesting floor {name} but chef array is null or empty");
        return chefs.Find(chef => chef.name == name) ?? (IsServerBundle ? null : chefs[0])
            ?? throw new IndexOutOfRangeException($"[FoodPalaceManager] requesting floor {name} but chef not found");
    }

    public PictureTemplate? GetChefPic(string floorId) => BundleConfig?.GetChefPic(FloorName(floorId), isDefault: !IsServerBundle);

    public PictureTemplate? GetGenericChefPic() => BundleConfig?.GetGenericChefPic();

    /// <summary>An index beyond either end gives the cook there.</summary>
    public ChefTemplate GetFloorChef(int floorIndex)
    {
        var chefs = BundleConfig?.ChefFoodPalaceTemplates;
        return chefs is { Count: > 0 }
            ? chefs.Nearest(floorIndex)
            : throw new InvalidOperationException(
                $"GetFloorChefException: floorIndex: {floorIndex} Initialized:{Initialized}, _foodPalceAssetsConfig is null: "
                + $"{BundleConfig is null}, chefFoodPalaceTemplates is null: {chefs is null}, "
                + $"chefFoodPalaceTemplatesLen: {chefs?.Count}");
    }

    /// <param name="recipeId">The id of a recipe, or the key of its picture.</param>
    public Sprite? GetRecipeSprite(string recipeId)
    {
        var pictures = BundleConfig?.RecipesDictionary;
        if (pictures is not null)
        {
            if (pictures.TryGetValue(recipeId, out var picture))
                return picture;
            if (ServiceLocator.MainConfig.fp_recipes.FirstOrDefault(recipe => recipe.ConfigId == recipeId) is { } recipe)
            {
                if (pictures.TryGetValue(recipe.image_id, out picture))
                    return picture;
                if (!IsServerBundle)
                    return pictures.Values.FirstOrDefault();
            }
        }

        throw new InvalidOperationException(
            $"GetRecipeSpriteException: recipeId: {recipeId} Initialized:{Initialized}, _foodPalceAssetsConfig is null: "
            + $"{BundleConfig is null}, dictionary is null: {pictures is null}, "
            + $"containsKey :{pictures?.ContainsKey(recipeId)}, dictionaryLen: {pictures?.Count}");
    }

    public PictureTemplate? GetStoreChefTemplate(string? cookId) => BundleConfig?.GetChefTemplateStore(cookId);

    public Sprite? GetWallBackground() => BundleConfig?.GetWallBackground();

    public Sprite? GetUnderconstructionBackground() => BundleConfig?.GetUnderConstructionBackground();

    public Sprite? GetBasementSprite() => BundleConfig?.BasementSprite;

    public ChefTemplate GetGenericChef() => BundleConfig?.GenericChefTemplate ?? new();

    static string FloorName(string floorId) => floorId[(floorId.LastIndexOf('.') + 1)..];
}
