using Harbinet.Economy;

namespace Zivazo.CurrencyAnimation;

/// <summary>One reward tile: it pops in, counts its amount, and sends it off in particles.</summary>
public sealed class RewardGainedTemplate : Component
{
    const float IndexDelay = 0.2f;
    const float PopDuration = 0.5f;
    const float AmountRollDuration = 0.5f;
    const float ParticleTimeDistance = 0.06f;
    const float ParticleFlyDuration = 0.7f;

    Image image = null!;
    TextLabel quantityText = null!;

    internal static SceneObject Tile(Transform parent)
    {
        var tile = Area().Size(300, 340).Named("Reward tile")(parent).AddComponent<RewardGainedTemplate>();
        tile.Transform.Build(
            Picture("icons/coin").Size(260, 260).At(new Vector2(0.5f), 0, 30).Out<Image>(it => (tile.image = it).PreserveAspect = true),
            WhiteText("", 76).Bottom(90, -20).Out<TextLabel>(it => tile.quantityText = it));
        return tile.SceneObject;
    }

    /// <param name="index">From 1; a later tile waits longer.</param>
    public async Task Animate(
        AnimationParams mainParams, CustomRewardAnimationParams reward, int index, int particlesAmount, CancellationToken cancellation)
    {
        Transform.LocalScale = new Vector3(mainParams.Scale);
        if (!string.IsNullOrEmpty(reward.RewardId))
            SceneObject.AddComponent<CurrencySource>(source => source.type = CurrencyOf(reward.RewardId));
        (image.Enabled, image.Sprite, image.Transform.LocalScale) = (reward.DisplayImageSprite, reward.Sprite, Vector3.Zero);
        if (mainParams.UseBlackOverlay)
            foreach (var lifted in (mainParams.AdditionalEnhancements ?? []).Append(reward.Target?.SceneObject).OfType<SceneObject>())
                GetComponentInParent<ObjectEnhancer>()!.Enhance(lifted);
        await Frames.Delay((reward.OverrideParticleDelay < 0 ? IndexDelay : reward.OverrideParticleDelay) * index, this, cancellation);
        await image.Transform.TweenScale(1, reward.DisplayImageSprite ? PopDuration : 0).SetEase(Ease.OutBack).Ended(this, cancellation);
        if (reward.DisplayTextAmount)
            await quantityText.TweenNumber(0, reward.Amount, AmountRollDuration, CoreEngineFormatter.FormatNumber)
                .Ended(this, cancellation);
        if (!reward.Target.IsPresent())
            return;
        reward.From?.GetComponent<CurrencyPoint>()?.CurrentAmount -= reward.Amount;
        await GenerateParticleSequence(reward, reward.Target, particlesAmount).Ended(this, cancellation);
        reward.OnParticleSequenceCompleted?.Invoke();
    }

    static CurrencyType CurrencyOf(string rewardId) => rewardId switch
    {
        Consts.CurrencyCoins or "coins" => CurrencyType.Coins,
        Consts.CurrencyTokens or "tokens" => CurrencyType.Tokens,
        _ when rewardId.Contains("ingredient", StringComparison.OrdinalIgnoreCase) => CurrencyType.Ingredients,
        _ when rewardId.Contains("horserace", StringComparison.OrdinalIgnoreCase) => CurrencyType.Ingredients,
        _ => CurrencyType.XP,
    };

    /// <summary>The last particle carries what the division leaves over, so the counter grows by exactly the amount.</summary>
    Sequence GenerateParticleSequence(CustomRewardAnimationParams reward, Transform target, int particlesAmount)
    {
        var counter = target.GetComponent<CurrencyPoint>();
        var landing = new Vector3((counter?.Target ?? target).ScreenPoint(), 0);
        var time = reward.OverrideParticleFlyTime < 0 ? ParticleFlyDuration : reward.OverrideParticleFlyTime;
        var stream = new Sequence();
        for (var k = 0; k < particlesAmount; k++)
        {
            var value = reward.Amount / particlesAmount + (k == particlesAmount - 1 ? reward.Amount % particlesAmount : 0);
            var particle = Picture("icons/coin", Color.White.WithAlpha(0)).Size(140, 140)(image.Transform).GetComponent<Image>()!;
            (particle.Sprite, particle.PreserveAspect) = (reward.ParticleSprite ?? reward.Sprite, true);
            var start = ParticleTimeDistance * k;
            stream.Insert(start, particle.TweenFade(1, time / 4).SetEase(Ease.OutQuad))
                .Insert(start, particle.Transform.TweenMove(landing, time).SetEase(Ease.OutQuad))
                .Insert(start + time / 2, particle.Transform.TweenScale(0, time / 2).SetEase(Ease.OutQuad))
                .InsertCallback(start + time, () => counter.OrNull()?.CurrentAmount += value);
        }

        stream.SetTarget(this);
        return stream;
    }
}

static class TweenWaits
{
    public static Task Ended(this Tween tween, EngineObject owner, CancellationToken cancellation) =>
        Frames.Until(() => !tween.IsActive, owner, cancellation);
}
