namespace Zivazo;

/// <summary>How the season dresses the coupon factory.</summary>
public sealed class CouponFactory
{
    public SceneTemplate? background;

    /// <summary>Explains what a press gives.</summary>
    public SceneTemplate? prizeInfo;

    /// <summary>The ground of the popup that closes the event.</summary>
    public SceneTemplate? concluded;

    public SceneTemplate? foxTemplate;

    // Presses for the cards of each size.
    public SceneTemplate? playableSmall;
    public SceneTemplate? playableMedium;
    public SceneTemplate? playableBig;

    // Frames of the screen's parts.
    public Sprite? ingredientBox;
    public Sprite? eventBox;
    public Sprite? couponQuantityContainer;
    public Sprite? tableInfoContainer;
    public Sprite? tableContainer;

    public Color textColor = Color.White;
    public Color titlesColor = Color.White;
    public Color couponCounterTextColor = Color.White;

    /// <summary>Named as the items' pictures are.</summary>
    public Sprite[] ingredients = [];

    public Sprite? homeButton;
    public Sprite? eventButton;

    /// <summary>The items' counter in the top bar.</summary>
    public Sprite? label;

    public Sprite? couponFactoryStartInfoPopupSprite;
    public TableLook? table;
    public bool hasIngredientTextShadow;
    public bool tableContainerIsSliced;

    public static CouponFactory? Current => ServiceLocator.SeasonBundle.BundleConfig?.couponFactory;

    public SceneTemplate? PressFor(RecipeSize size) => size switch
    {
        RecipeSize.Small => playableSmall,
        RecipeSize.Medium => playableMedium,
        _ => playableBig,
    };

    public Sprite? PictureOf(string imageId) => Array.Find(ingredients, picture => picture.Name == imageId);
}
