namespace Harbinet.Restaurant;

public static class IngredientIcon
{
    /// <summary>
    /// The picture of an ingredient, drawn this high. Until its pack is there, and for one without a picture, the general one.
    /// </summary>
    public static Element Of(string id, float height) => Kit.Icon("icons/ingredients", height).Out<Image>(image => Show(image, id));

    public static void Show(Image image, string id) =>
        image.Sprite = ServiceLocator.FoodPalaceManager.GetIngredientSprite(id) ?? Sprites.Get("icons/ingredients");
}
