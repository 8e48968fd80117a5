using Harbinet.Sorvel.Purchasing;

namespace Harbinet.MiniGames;

/// <summary>The content of one offer's cell in the currency shop; features derive from it to say more of what they sell.</summary>
public class CurrencyPurchasableController : Component
{
    public virtual void SetupUI(PurchasableInstance purchasable) { }
}

/// <summary>A heap of what is sold below its amount.</summary>
public sealed class HeapPurchasableController : CurrencyPurchasableController
{
    TextLabel amount = null!;
    string amountKey = "";

    /// <param name="amountKey">A phrase with a place for the number, such as "{0} balls"; "KEY_one" is the one for a single piece.</param>
    public static Element Build(string picture, string amountKey) => Driven<HeapPurchasableController>(heap =>
    {
        heap.amountKey = amountKey;
        return Area(
            Picture(picture).Fill(16, 8, 16, 72).Out<Image>(static image => image.PreserveAspect = true),
            WhiteText("", 40).Top(56, 12, 16).Out<TextLabel>(label => heap.amount = label));
    });

    public override void SetupUI(PurchasableInstance purchasable)
    {
        var count = purchasable.Rewards.FirstOrDefault()?.amount ?? 0;
        amount.Text = (count == 1 ? amountKey + "_one" : amountKey).GetLocalization(CoreEngineFormatter.FormatNumber(count));
    }
}
