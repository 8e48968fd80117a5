using Harbinet.Analytics.Events;
using Harbinet.FTUE;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Zivazo;

/// <summary>Claims the starter pack for a player who comes home without having had it, and presents it.</summary>
public sealed class AccessFlowV2Authority : Authority, IEntryPointHandler<EnterPanel>
{
    const string StarterPack = "starterPack";

    PurchaseButtonV2? purchaseButton;

    /// <summary>Until a tutorial match has ended.</summary>
    public static PersistentBool tutorialSkipped { get; } = new("tutorialSkipped", true);

    public override float Priority => AuthorityPriority.AccessFlow;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (Services.GetIfRegistered<ISorvelPurchasing>()?.GetPurchasableCached(StarterPack) is not { } pack || !pack.IsAvailable())
            return AuthorityDirective.Continue;

        // It switches its object off when nothing is left to buy, so it gets one of its own.
        purchaseButton ??= new SceneObject(StarterPack, Transform).AddComponent<PurchaseButtonV2>(static button =>
        {
            (button.animateCurrency, button.defaultSuccessToastKey, button.customSuccessToastKey) = (false, false, "");
            button.OnPurchaseSuccess += Present;
        });
        purchaseButton.Purchasable = pack;
        purchaseButton.Purchase(ignoreWaitTime: true, amount: 1);
        return AuthorityDirective.Break;
    }

    static void Present(TransactionResult result)
    {
        ServiceLocator.Analytics.SendEvent(new GlobalAccessflow($"{ServiceLocator.RuzuraDeze?.OpenCount}", "Final", "tutorial"));
        if (tutorialSkipped.Value)
            ServiceLocator.AnalyticsWrapper.TutorialSkipped();
        else
            ServiceLocator.AnalyticsWrapper.TutorialCompleted();
        TutorialRedeemPrizeSceneController.Present(result.rewards);
    }
}
