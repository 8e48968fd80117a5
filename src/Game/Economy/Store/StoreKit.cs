using Harbinet.Engine;
using Harbinet.Ui.Kit;

namespace Harbinet.Store.Backend;

/// <summary>The parts that whatever sells something is made of.</summary>
public static partial class StoreKit
{
    /// <summary>Makes a button of the kit buy when it is pressed, with the price as its label.</summary>
    public static Element Selling(this Element button, Action<PurchaseButtonV2>? setUp = null) => button.Do(built =>
    {
        var seller = built.AddComponent<PurchaseButtonV2>(it =>
        {
            it.costVisualizers = [PriceOn(built)];
            setUp?.Invoke(it);
        });
        built.GetComponent<Button>()!.OnClick.AddListener(seller.Purchase);
    });

    /// <summary>Lets the first label in an object show a price.</summary>
    static PurchasableCostVisualizer PriceOn(SceneObject shown)
    {
        var label = shown.GetComponentInChildren<TextLabel>(includeInactive: true)!;
        return label.SceneObject.AddComponent<PurchasableCostVisualizer>(it => (it.text, it.showIcon, it.reverseElementsOnFormat) = (label, true, true));
    }
}
