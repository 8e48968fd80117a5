using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Shows a reward by its picture and quantity, or by a template where one is made for it.</summary>
public sealed class PurchasableRewardVisualizer : PurchasableVisualizer
{
    public Image? image;
    public Transform? templateSocket;

    /// <summary>Pictures by reward id. Without it the image keeps the picture that it has.</summary>
    public GenericSpriteConfig? currencySprites;

    public GenericTemplateConfig? templateConfig;

    /// <summary>A number even for a prize that has words for its quantity.</summary>
    public bool forceNumericQuantity;

    /// <summary>A prize's own picture keeps the size of the image instead of taking the prize's scale.</summary>
    public bool keepsImageSize;

    PrizeTemplate? shownTemplate;

    public override void Visualize(PurchasableInstance? purchasable, BaseAmount? amount)
    {
        if (amount is null)
            return;
        var prize = new PrizeContainer([amount]).Prizes.FirstOrDefault();
        ShowTemplate(purchasable, amount);
        ShowPicture(amount.id, prize);
        if (shownTemplate is { CanDisplayQuantity: true })
            quantityContainer.SetActiveIfNot(false);
        else
            SetText(amount.id, forceNumericQuantity || prize is null ? CoreEngineFormatter.FormatNumber(amount.amount) : prize.Text);
    }

    void ShowTemplate(PurchasableInstance? purchasable, BaseAmount reward)
    {
        Destroy(shownTemplate?.SceneObject);
        shownTemplate = null;
        if (templateSocket is null || templateConfig?.GetAll().Find(template => template.IsVisualizable(reward.id)) is not { } fitting)
            return;
        shownTemplate = fitting.view(templateSocket).GetComponent<PrizeTemplate>()!;
        shownTemplate.Transform.LocalPosition = new Vector3(fitting.OffsetModifer, 0);
        shownTemplate.Transform.LocalScale = new Vector3(fitting.ScaleModifer);
        shownTemplate.SetData(purchasable, reward);
    }

    void ShowPicture(string id, Prize? prize)
    {
        if (image is null || currencySprites is null)
            return;
        var own = currencySprites.GetAll().Find(sprite => sprite.Name == id);
        if (own is null && !keepsImageSize)
            image.Transform.LocalScale = new Vector3(prize?.Scale ?? 1);
        image.Sprite = own ?? prize?.Sprite;
        image.SetActiveIfNot(image.Sprite is not null && shownTemplate is null);
    }
}
