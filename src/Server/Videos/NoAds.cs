using Harbinet.Players;
using Harbinet.Sorvel;

namespace Harbinet.Server.Videos;

/// <summary>The reward "noAds.7d": so much more time without advertising.</summary>
sealed class NoAds : Feature
{
    const string Prefix = "noAds.";

    protected internal override void SetUp(Setup setup) => setup.Reward(Prefix, Grant, static id => TimeOf(id) > TimeSpan.Zero);

    static TimeSpan TimeOf(string id) => Duration.Parse(id[Prefix.Length..]);

    static IEnumerable<RewardAmount> Grant(Caller player, RewardAmount reward, string because)
    {
        var end = player.Data.Date(PlayerKeys.NoAdsDate) is { } running && running > player.Now ? running : player.Now;
        player.Data.Set(PlayerKeys.NoAdsDate, end + reward.amount * TimeOf(reward.id));
        return [reward];
    }
}
