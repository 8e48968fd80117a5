/*
 * Dresses an offer button with a chef. SetContainerData reads the chef's name from the container's
 * offer data, GenericChefConfig turns it into a ChefArgs, and that supplies the sprite for both
 * header images and the template for the figure built under chefTransform.
 */
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Store.StoreV3;

namespace Zivazo.StoreV2;

/// <param name="chefTemplateString">Names the chef's figure in the restaurant.</param>
public sealed record ChefArgs(string id, Sprite? sprite, string chefTemplateString);

public sealed class GenericChefConfig(ChefArgs defaultObject, params ChefArgs[] args)
{
    /// <summary>
    /// The first entry with a matching id wins; a null or unknown name gives the default, so
    /// callers needn't check for null.
    /// </summary>
    public ChefArgs Get(string? objectName) => Array.Find(args, chef => chef.id == objectName) ?? defaultObject;
}

/// <summary>The button of an offer that one of the restaurant's chefs presents.</summary>
public sealed class StoreChefOfferConfiguration : OfferButton
{
    public GenericChefConfig config = null!;
    public Image? leftHeaderSprite, rightHeaderSprite;
    public Transform? chefTransform;
    public Vector2 chefOffset;
    public Vector3 chefScale = Vector3.One;

    SceneObject? chefTemplateInstance;

    public override void SetContainerData(ContainerInstance container, PurchasableInstance purchasable, FromPositionType positionType)
    {
        base.SetContainerData(container, purchasable, positionType);
        var chef = config.Get(container.GetProperties<StorePanelControllerV3.PriorityOfferData>()?.ChefTemplateId);
        leftHeaderSprite?.Sprite = chef.sprite;
        rightHeaderSprite?.Sprite = chef.sprite;
        // A figure that was built is kept, so a repeated call renews the header sprites without
        // stacking a second figure.
        if (chefTransform is null || chefTemplateInstance is not null)
            return;
        chefTemplateInstance = ServiceLocator.FoodPalaceManager.GetStoreChefTemplate(chef.chefTemplateString)?.Build(chefTransform);
        chefTemplateInstance?.RectTransform?.AnchoredPosition = chefOffset;
        chefTemplateInstance?.Transform.LocalScale = chefScale;
    }
}
