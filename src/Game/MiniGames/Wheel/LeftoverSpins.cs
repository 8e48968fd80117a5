using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using Zivazo.StoreV2;

namespace Harbinet.LuckyWheel;

sealed class LuckyWheelHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddCheck<LeftoverSpinsAuthority>(CheckPlace.Home);
}

/// <summary>
/// Opens a wheel that still owes a spin, which the wheel then plays, unless it opens by itself now and then anyway. One that is sold
/// out has no button on the home.
/// </summary>
public sealed class LeftoverSpinsAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.LeftoverSpins;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (Services.Get<ISorvelPurchasing>().GetContainerCached(LuckyWheelDataModel.Container) is not { } wheel || !wheel.IsActive()
            || wheel.IsOnSale() && wheel.OpensByItself() || LuckyWheelOfferDisplayer.SourceOfSpins(wheel.Purchasables) is null)
            return AuthorityDirective.Continue;
        ServiceLocator.NavigationSystem.EnqueueNavigation(CloseOfferPopup.SceneName, new HomeOfferSceneContext(wheel));
        return AuthorityDirective.Break;
    }
}
