using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Ads;

public enum TelevisionStepState { InProgress, Redeemable, Completed, Cooldown, Locked }

/// <summary>One rung of the Television's ladder as it stands just now.</summary>
/// <param name="CooldownDuration">How long it waits after the step before it.</param>
public sealed record TelevisionStep(
    PurchasableInstance Purchasable, int Order, TelevisionStepState State, TimeSpan NextStepCooldownDuration, TimeSpan CooldownDuration)
{
    public int MaxVideoAmount => (int)Purchasable.Costs[0].amount;

    public RewardAmount[] Rewards => Purchasable.Rewards;

    /// <param name="progress">Videos watched and not yet spent on a step.</param>
    public static TelevisionStep[] Ladder(IEnumerable<PurchasableInstance> purchasables, long progress, bool isCoolingDown)
    {
        var steps = purchasables
            .Select(static step => (Offer: step, Is: step.GetProperties<TelevisionPurchasableStepProperties>() ?? new()))
            .OrderBy(static step => step.Is.order).ToArray();
        return [.. steps.Select((step, i) => new TelevisionStep(step.Offer, step.Is.order, GetState(i), CooldownOf(i + 1), CooldownOf(i)))];

        TimeSpan CooldownOf(int i) =>
            i < steps.Length && steps[i].Is.cooldown.Length > 0 ? App.Duration.ParseToTimeSpan(steps[i].Is.cooldown) : TimeSpan.Zero;

        TelevisionStepState GetState(int i) =>
            steps[i].Offer.remaining == 0 ? TelevisionStepState.Completed
            : i > 0 && steps[i - 1].Offer.remaining > 0 ? TelevisionStepState.Locked
            : i > 0 && isCoolingDown ? TelevisionStepState.Cooldown
            : progress >= steps[i].Offer.Costs[0].amount ? TelevisionStepState.Redeemable
            : TelevisionStepState.InProgress;
    }

    /// <summary>The first that is neither done nor locked, else the last; none of an empty ladder.</summary>
    public static TelevisionStep? CurrentOf(TelevisionStep[] ladder) =>
        Array.Find(ladder, static step => step.State is not (TelevisionStepState.Completed or TelevisionStepState.Locked))
        ?? ladder.LastOrDefault();
}
