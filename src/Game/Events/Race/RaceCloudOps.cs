using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Competition;

namespace Harbinet.Events;

/// <summary>The race's calls that take and pay something, and what analytics hear of them.</summary>
public sealed class RaceCloudOps
{
    const int DateLength = 10;
    const string MetagameType = "reindeer_competition";

    /// <summary>The week in which the player's club races, as analytics name it.</summary>
    static string Week => "week_" + (ServiceLocator.RuzuraDeze?.HorseRaceSlot ?? "").PadRight(DateLength)[..DateLength].TrimEnd();

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    /// <summary>Gives so much of an ingredient to the club's horse.</summary>
    /// <param name="failed">Nothing was given, as far as anybody knows: the caller looks again.</param>
    public void Feed(string ingredientId, int amount, Action? callback, Action<Exception>? failed = null) =>
        ServerEventHandler.GetEvent<XR_FeedEventDataInput, XR_FeedEventDataOutput>()
            .Then(answer =>
            {
                var transaction = $"{ServiceLocator.RuzuraDeze?.UserId}_{DateTimeUtils.ConvertDateToString(Now, "yyyyMMddHHmmssfff")}";
                Report(MetagameTransaction.GetWith(ingredientId, -amount, Week, MetagameType, transaction), answer);
                callback?.Invoke();
            })
            .Catch(failed)
            .Send(new() { Amount = amount, IngredientId = ingredientId });

    /// <summary>Closes the last race for the player.</summary>
    /// <inheritdoc cref="Feed"/>
    public void Redeem(Action<XR_RedeemResult, ReceivedCollectiblesContainer?>? callback, Action<Exception>? failed = null) =>
        ServerEventHandler.GetEvent<XR_RedeemEventDataInput, XR_RedeemEventDataOutput>()
            .ShowBlackOverlay()
            .Then(answer =>
            {
                var result = answer.Result ?? throw new InvalidOperationException("The race's end was answered without a result.");
                if (result.redeemed)
                {
                    var monday = DateTimeUtils.ConvertDateToString(Now.StartOfWeek(DayOfWeek.Monday), "yyyy-MM-dd");
                    Report(PrizeRedeem.GetWith($"week_{monday}_rank_{result.rank}", MetagameType), answer);
                }

                callback?.Invoke(result, answer.Collectibles);
            })
            .Catch(failed)
            .Send(new());

    /// <summary>None while the club isn't in a race.</summary>
    public static ClubraceCtx? GetAnalyticsRaceContext() =>
        ServiceLocator.RuzuraDeze?.HorseRaceSlot is { } slot && !string.IsNullOrWhiteSpace(slot) ? ClubraceCtx.GetWith(slot) : null;

    internal static void Report(AnalyticsEvent told, BaseDataOutput answer)
    {
        AnalyticsContext?[] contexts = GetAnalyticsRaceContext() is { } race ? [answer.TransactionDelta, race] : [answer.TransactionDelta];
        ServiceLocator.Analytics.SendEvent(told, Feature.HorseRace, contexts);
    }
}
