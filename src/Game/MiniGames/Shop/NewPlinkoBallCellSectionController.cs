using Harbinet.Analytics;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.MiniGames;

/// <summary>One offer of the currency shop: a card with its content and its price.</summary>
public class NewPlinkoBallCellSectionController : Component
{
    public PurchaseButtonV2 purchaseButton = null!;
    public Transform purchasableContent = null!;
    Image card = null!;

    /// <summary>Puts the card in gold.</summary>
    public bool IsFeatured { set => card.Sprite = Sprites.Get(value ? "store/card-featured" : "store/card"); }

    public static Element Build() => Build<NewPlinkoBallCellSectionController>(static _ => Area());

    public virtual void InitializeCell(
        PurchasableInstance purchasable, Element controller, Action<TransactionResult> purchaseSuccessCallback, Feature feature)
    {
        purchaseButton.Feature = feature;
        purchaseButton.SceneObject.Name = "buy " + purchasable.id;
        purchaseButton.Purchasable = purchasable;
        purchaseButton.OnPurchaseSuccess += purchaseSuccessCallback;
        var content = controller(purchasableContent);
        (content.GetComponentInChildren<CurrencyPurchasableController>(includeInactive: true)
            ?? throw new ArgumentException(
                $"The content '{content.Name}' has no {nameof(CurrencyPurchasableController)}.", nameof(controller)))
            .SetupUI(purchasable);
    }

    protected static Element Build<T>(Func<T, Element> cover) where T : NewPlinkoBallCellSectionController, new() => Driven<T>(cell => Area(
        Picture("store/card").Fill().Out<Image>(image => cell.card = image),
        Area().Fill(16, 118, 16, 18).Do(built => cell.purchasableContent = built.Transform),
        TealButton("", size: 40).Bottom(88, 26, 28).Selling(seller =>
        {
            seller.turnOffIfNotAvailable = false;
            cell.purchaseButton = seller;
        }, asked: () => (cell.purchasableContent.GetComponentInChildren<Image>()?.Sprite,
            cell.purchasableContent.GetComponentInChildren<TextLabel>()?.Text ?? "")),
        cover(cell)));
}

/// <summary>An offer that a video pays. Once it is used up, a timer lies over it until the next one.</summary>
public sealed class NewPlinkoBallVideoCellSectionController : NewPlinkoBallCellSectionController
{
    SceneObject expiredSection = null!;
    TextLabel timerText = null!;
    TimerController timer = null!;

    public static new Element Build() => Build<NewPlinkoBallVideoCellSectionController>(static cell =>
        Picture("ui/plate-dark", Color.White.WithAlpha(0.86f)).Fill(8, 16, 8, 8).Blocking().Hidden()
            .Do(built => cell.expiredSection = built).Containing(
                TimerPill(260).At(new(0.5f)).Out<TimerController>(it => cell.timer = it).Out<TextLabel>(label => cell.timerText = label)));

    public override void InitializeCell(
        PurchasableInstance purchasable, Element controller, Action<TransactionResult> purchaseSuccessCallback, Feature feature)
    {
        base.InitializeCell(purchasable, controller, purchaseSuccessCallback, feature);
        if (purchasable.IsAvailable())
            return;
        expiredSection.SetActive(true);
        timer.OnEndTimer.RemoveAllListeners();
        timer.Initialize(purchasable.Expire.ToUniversalTime(), reset: true);
        timer.StartTimer(timerText);
        timer.OnEndTimer.AddListener(OnTimerEnded);
    }

    /// <summary>What the next period brings, the popup shows when it opens again.</summary>
    public void OnTimerEnded() => expiredSection.SetActive(true);
}
