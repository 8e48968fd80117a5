namespace Harbinet.Restaurant;

/// <summary>Pictures by the ids of ingredients.</summary>
public sealed class SpriteIDConfig
{
    public sealed record IngredientSpriteID(string id, Sprite? sprite);

    public List<IngredientSpriteID> spritesID = [];
    public Sprite? defaultSprite;

    public Sprite? GetSprite(string id) => spritesID.Find(entry => entry.id == id)?.sprite ?? defaultSprite;
}
