using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>How a gain counts up: at a raised stake first to what it would have been, then the tag comes, then the rest.</summary>
static class GainCount
{
    /// <param name="show">Gets the part of the gain that is counted so far.</param>
    public static Sequence Of(long gain, TableMultiplier? stake, Transform tagSocket, double seconds, Action<long> show)
    {
        var (count, shown) = (new Sequence(), 0L);
        count.SetTarget(tagSocket);
        if (!MultiplierFeatureBlocker.Shows(stake))
            return count.Append(To(gain, seconds));
        return count.Append(To(stake.BaseOf(gain), seconds / 2))
            .AppendInterval(0.4)
            .AppendCallback(() => MultiplierTagController.Put(tagSocket, stake))
            .AppendInterval(0.1)
            .Append(To(gain, seconds / 2));

        Tween To(long end, double time) => Tweens.To(() => shown, value => show(shown = value), end, time).SetEase(Ease.OutCubic);
    }
}
