using Harbinet.Analytics.Events;
using Harbinet.Events;
using Harbinet.Restaurant;

namespace Zivazo;

/// <summary>The parts that any answer may carry beside its error.</summary>
public static class CommonAnswerParts
{
    extension(BaseDataOutput answer)
    {
        /// <summary>What the call has spent and granted, for analytics only.</summary>
        public TransactionCtx? TransactionDelta => answer.Get<TransactionCtx>("transactionDelta");

        public ServerData_FoodPalace? FoodPalace => answer.Get<ServerData_FoodPalace>("foodPalace");

        public ReceivedCollectiblesContainer? Collectibles => answer.Get<ReceivedCollectiblesContainer>("collectibles");

        public CouponResponse? Coupon => answer.Get<CouponResponse>("coupon");

        public CouponFactoryDataContainer? CouponFactory => answer.Get<CouponFactoryDataContainer>("couponFactory");
    }

    /// <summary>Hands each part to its feature; one that fails doesn't keep the others, or the caller, from theirs.</summary>
    internal static void HandleDefaultValues(BaseDataOutput answer)
    {
        Hand(() => answer.FoodPalace, static state => ServiceLocator.FoodPalaceManager.PrepareData(state));
        Hand(() => answer.Collectibles,
            static received => ServiceLocator.CollectiblesDataGetter.AddCollectibles(received.collectibles, true));
        Hand(() => answer.Coupon, static coupons => ServiceLocator.CouponsDataGetter.UpdateData(coupons));
    }

    static void Hand<T>(Func<T?> read, Action<T> take) where T : class => ExceptionHandler.Guard(() =>
    {
        if (read() is { } part)
            take(part);
    });
}
