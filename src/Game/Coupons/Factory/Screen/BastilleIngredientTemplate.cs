namespace Zivazo;

/// <summary>One of the items that a recipe takes, and how many of them the player has.</summary>
public class BastilleIngredientTemplate : Component
{
    static readonly Color Missing = Color.Hex("C2352B");

    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;
    public float interIngredientDelay = 0.08f;
    public Image itemImage = null!, frameImage = null!;
    public TextLabel quantityText = null!, nameText = null!;
    public SceneObject checkMark = null!, greenOutline = null!;

    PaymentAmount cost = null!;
    ISorvelInventory? heard;

    /// <summary>Its place on the card.</summary>
    public int Index { get; private set; }

    /// <param name="baseDelay">Before the first of the card pops in.</param>
    public void Fill(PaymentAmount cost, float baseDelay, int index, bool animate)
    {
        (this.cost, Index) = (cost, index);
        var (item, look) = (couponFactoryDataGetter.GetItemInventory(cost.id), CouponFactory.Current);
        var owned = item?.Quantity ?? 0;
        var isEnough = owned >= cost.amount;
        checkMark.SetActive(isEnough);
        greenOutline.SetActive(isEnough);
        if (item is not null)
            nameText.Text = item.localizationKey.GetLocalization();
        if (look is not null)
        {
            nameText.Color = look.textColor;
            nameText.Shadow = look.hasIngredientTextShadow ? new TextShadow(Theme.Night) : null;
            (itemImage.Sprite, frameImage.Sprite) = (item is null ? null : look.PictureOf(item.imageId), look.ingredientBox);
        }

        ShowQuantity(owned, cost.amount);
        quantityText.Color = isEnough ? Theme.Gain : Missing;
        if (!animate)
            return;
        Transform.LocalScale = Vector3.Zero;
        Transform.TweenScale(1, 0.25).SetDelay(interIngredientDelay * index + baseDelay).SetEase(Ease.OutBack).SetTarget(this);
    }

    public CouponFactoryItemQuantity? OwnedFactoryItem(string id) =>
        couponFactoryDataGetter.ItemInventory.FirstOrDefault(item => item.id == id);

    protected void ShowQuantity(long owned, long needed) => quantityText.Text = $"{owned}/{needed}";

    protected override void OnEnable()
    {
        heard = Services.GetIfExists<ISorvelInventory>();
        heard?.InventoryUpdated += OnInventoryUpdated;
    }

    protected override void OnDisable() => heard?.InventoryUpdated -= OnInventoryUpdated;

    protected virtual void OnInventoryUpdated(InventoryService.InventoryUpdate update)
    {
        if (cost is not null)
            Fill(cost, 0, Index, animate: false);
    }

    /// <summary>The picture above its name and number upright, beside them across.</summary>
    public static Element Build<T>() where T : BastilleIngredientTemplate, new() => Driven<T>(static item => Area(
        Picture("ui/well", Theme.Mint).Inset(-5).Do(built => item.greenOutline = built),
        Picture("ui/well").Fill().Out<Image>(built => item.frameImage = built),
        Picture("factory/paper").Out<Image>(built => item.itemImage = built)
            .Either(static it => it.Size(78, 78).At(new Vector2(0.5f, 1), 0, -48),
                static it => it.Size(74, 74).At(new Vector2(0, 0.5f), 46)),
        Text("", Theme.SmallestText, weight: FontWeight.SemiBold).Out<TextLabel>(built => item.nameText = built)
            .Either(static it => it.Bottom(28, 40, 6), static it => it.Fill(84, 52, 8, 10)),
        Text("", 30, weight: FontWeight.ExtraBold).Out<TextLabel>(built => item.quantityText = built)
            .Either(static it => it.Bottom(38, 6, 6), static it => it.Fill(84, 10, 8, 42)),
        Picture("ui/step-done").Size(38, 40).At(Vector2.One, -6, -6).Do(built => item.checkMark = built)));
}
