using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Events;

namespace Zivazo;

// What the player asks of the factory.
public sealed partial class CouponFactoryDataGetter
{
    string FeatureId => Configuration.featureId;

    /// <summary>The server expects the seconds twice.</summary>
    static string Now => DateTimeUtils.ConvertDateToString(ServiceLocator.NowProvider.UtcNow, "yyyy-MM-ddTHH:mm:ss.ss'Z'");

    /// <param name="callback">Hears in any case, and whether it was done; so with the other calls.</param>
    public void StartRecipe(string recipeId, Action<bool>? callback) =>
        Ask<CouponFactory_StartRecipeEventDataInput, CouponFactory_StartRecipeEventDataOutput>(
            new() { SlotId = SlotOf(recipeId), FeatureId = FeatureId, Now = Now }, callback, answer =>
            {
                Data?.SetSlots(answer.Slots);
                StartRecipeAnalytics(recipeId, answer.TransactionDelta);
                ServiceLocator.AnalyticsWrapper.CouponFactoryRecipeStart();
            });

    public void WatchVideo(string recipeId, Action<bool>? callback) =>
        Ask<CouponFactory_WatchVideoEventDataInput, CouponFactory_WatchVideoEventDataOutput>(
            new()
            {
                BonusId = Array.Find(Configuration.recipes, recipe => recipe.id == recipeId)?.videoTimeBonusId ?? "",
                SlotId = SlotOf(recipeId), FeatureId = FeatureId, Now = Now,
            },
            callback, answer => Data?.SetSlots(answer.Slots));

    public void RedeemRecipe(string recipeId, Action<bool>? callback) =>
        Ask<CouponFactory_RedeemRecipeEventDataInput, CouponFactory_RedeemRecipeEventDataOutput>(
            new() { SlotId = SlotOf(recipeId), FeatureId = FeatureId, Now = Now }, callback, answer =>
            {
                Data?.SetSlots(answer.Slots);
                RedeemRecipeAnalytics(recipeId, answer.TransactionDelta);
            });

    /// <summary>Turns the items that are left into coins, once play is over.</summary>
    public async Task<CouponFactory_RedeemRemainingEventDataOutput> RedeemRemaining()
    {
        var answer = await ServerEventHandler
            .CallEventAsync<CouponFactory_RedeemRemainingEventDataInput, CouponFactory_RedeemRemainingEventDataOutput>(
                new() { Now = Now });
        RedeemRemainingAnalytics(answer.TransactionDelta);
        return answer;
    }

    public void RedeemTutorialCoupon(Action<bool>? callback) =>
        Ask<CouponFactory_RedeemTutorialEventDataInput, CouponFactory_RedeemTutorialEventDataOutput>(
            new() { Now = Now }, callback, answer =>
            {
                RedeemRecipeAnalytics("tutorial", answer.TransactionDelta);
                Data?.SetTutorialDone();
            });

    public void StartRecipeAnalytics(string recipeId, TransactionCtx? transaction)
    {
        ServiceLocator.Analytics.SendEvent(
            MetagamePlay.GetWith($"start_{Configuration.seasonId}.{recipeId}", analytics_type), Feature.CouponFactory, transaction);
        ServiceLocator.AnalyticsWrapper.MetaGamePlay(analytics_type);
    }

    public void RedeemRecipeAnalytics(string recipeId, TransactionCtx? transaction) => Redeemed(recipeId, transaction);

    public void RedeemRemainingAnalytics(TransactionCtx? transaction) => Redeemed("all_items", transaction);

    static string SlotOf(string recipeId) => recipeId.Replace("conversionSystemRecipe", "conversionSystemSlot", StringComparison.Ordinal);

    static void Ask<TInput, TOutput>(TInput request, Action<bool>? callback, Action<TOutput> answered)
        where TInput : BaseDataInput where TOutput : BaseDataOutput =>
        ServerEventHandler.GetEvent<TInput, TOutput>()
            .Then(answer =>
            {
                answered(answer);
                callback?.Invoke(true);
            })
            .Catch(error =>
            {
                if (error is not TimeoutException)
                    CallFailures.Tell(error);
                callback?.Invoke(false);
            })
            .Send(request);

    void Redeemed(string what, TransactionCtx? transaction) =>
        ServiceLocator.Analytics.SendEvent(
            PrizeRedeem.GetWith($"{Configuration.seasonId}.{what}", analytics_type), Feature.CouponFactory, transaction);
}
