using Harbinet.Ads;
using Harbinet.Server.Home;
using Harbinet.Server.Store;

namespace Harbinet.Server.Videos;

/// <summary>
/// Rewarded videos. A finished view leaves a credit, and paying a "video." cost uses one up. That proves the time which has
/// passed, not attention; the daily caps bound the rest.
/// </summary>
sealed class VideoViews : Feature
{
    const string CostPrefix = "video.";

    /// <summary>Each has a daily cap.</summary>
    public IEnumerable<string> Placements => File.dailyCaps.Keys;

    VideosFile File => VideosFile.Of(Server);

    protected internal override void SetUp(Setup setup)
    {
        if (!File.clips.Any(clip => clip.feature == "") || File.clips.Any(clip => clip.seconds < 1))
            throw Catalogue.Fault(VideosFile.Name, "clips", "each lasts a second at least, and one needs no feature");
        if (!File.dailyCaps.ContainsKey(File.tablePlacement))
            throw Catalogue.Fault(VideosFile.Name, "tablePlacement", "there is no such placement");

        setup.Cost(CostPrefix, CanPay, Pay, exists: id => File.dailyCaps.ContainsKey(id[CostPrefix.Length..]));
        setup.On<Purchased>(sale =>
        {
            if (sale.Purchasable.Container?.tags.Contains("Adv_Table") == true)
                VideoCredits.Of(sale.Player).Give(File.tablePlacement, Server.Now);
        });
    }

    static bool CanPay(Caller player, PaymentAmount cost) =>
        player.IsDeveloper || (cost.amount <= 1 && VideoCredits.Of(player).Usable(cost.id[CostPrefix.Length..]) is not null);

    static void Pay(Caller player, PaymentAmount cost, string because)
    {
        if (!CanPay(player, cost))
            throw new Refusal("videoNotWatched", $"No video was watched for {cost.id}.");
        var credits = VideoCredits.Of(player);
        if (credits.Usable(cost.id[CostPrefix.Length..]) is { } used)
            credits.validUntil.Remove(used);
    }

    [Call(VideoCall.Start)]
    VideoStartResponse Start(Caller player, VideoStartRequest request)
    {
        if (!File.dailyCaps.TryGetValue(request.placement, out var cap))
            throw new Refusal("unknownPlacement");
        var credits = VideoCredits.Of(player);
        var isPaid = credits.Renew(request.placement, Server.Now);
        if (!isPaid && credits.watchedToday.GetValueOrDefault(request.placement) >= cap)
            throw new Refusal(VideoCall.Capped);

        var clips = Array.FindAll(File.clips, clip => clip.feature == "" || Server.Feature<FeatureSwitches>().IsOn(player, clip.feature));
        var (clipId, seconds, _) = clips[credits.watchedEver % clips.Length];
        credits.view = new(Server.NewId(), request.placement, Server.Now.AddSeconds(isPaid ? 0 : seconds), isGranted: isPaid);
        return new(credits.view.id, clipId, isPaid ? 0 : seconds);
    }

    [Call(VideoCall.Finish)]
    VideoFinishResponse Finish(Caller player, VideoFinishRequest request)
    {
        var credits = VideoCredits.Of(player);
        if (credits.view is not { } view || view.id != request.viewId || Server.Now < view.ends)
            return new(granted: false);
        if (view.isGranted)
            return new(granted: true);

        credits.view = view with { isGranted = true };
        credits.Give(view.placement, Server.Now);
        credits.watchedToday[view.placement] = credits.watchedToday.GetValueOrDefault(view.placement) + 1;
        credits.watchedEver++;
        return new(granted: true);
    }
}
