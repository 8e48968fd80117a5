namespace Harbinet.Ads;

public enum HeaderBiddingInterstitialType { Video, Static }

public readonly record struct HeaderBiddingSlotIds(string interstitialStatic, string interstitialVideo, string rewardedVideo)
{
    public string GetRewardedSlotId() => rewardedVideo;

    public string GetInterstitialSlotId(HeaderBiddingInterstitialType type) => type switch
    {
        HeaderBiddingInterstitialType.Video => interstitialVideo,
        HeaderBiddingInterstitialType.Static => interstitialStatic,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "An interstitial is a video or static."),
    };
}

public abstract class HeaderBiddingInterstitialTypeSelector
{
    public abstract Task<HeaderBiddingInterstitialType> SelectInterstitialType();
}

/// <summary>A network that bids for a slot before the platform loads.</summary>
public interface IHeaderBiddingNetwork
{
    /// <summary>The key under which the platform takes its bids.</summary>
    string NetworkKey { get; }

    void Initialize(string appId);

    /// <param name="videoSize">None for a still picture.</param>
    /// <param name="answered">Gets the bid, or else why there is none.</param>
    IDisposable Request(string slotId, (int Width, int Height)? videoSize, Action<string?, string?> answered);
}

/// <summary>One request for a bid, as a task.</summary>
public sealed class HeaderBiddingRequestWrapper : IDisposable
{
    readonly TaskCompletionSource<(string? Bid, string? Error)> answer = new();
    readonly IDisposable request;

    public HeaderBiddingRequestWrapper(IHeaderBiddingNetwork network, string slotId, bool isVideo) =>
        request = network.Request(
            slotId, isVideo ? (Screen.Width, Screen.Height) : null, (bid, error) => answer.TrySetResult((bid, error)));

    public Task<(string? Bid, string? Error)> Task => answer.Task;

    public void Dispose() => request.Dispose();
}

/// <summary>Hands the platform a bid before each load. Without a bid the load goes on.</summary>
public sealed class HeaderBidding
{
    readonly IHeaderBiddingNetwork network;
    readonly HeaderBiddingSlotIds slots;
    readonly Func<Task<HeaderBiddingInterstitialType>> selectType;

    public HeaderBidding(
        IHeaderBiddingNetwork network, string appId, HeaderBiddingSlotIds slots, Func<Task<HeaderBiddingInterstitialType>> selectType)
    {
        (this.network, this.slots, this.selectType) = (network, slots, selectType);
        network.Initialize(appId);
    }

    public async Task Bid(AdMediationAdUnit unit, IAdMediationPlatform platform)
    {
        var isRewarded = unit == AdMediationAdUnit.RewardedVideo;
        var type = isRewarded ? HeaderBiddingInterstitialType.Video : await selectType();
        var slotId = isRewarded ? slots.GetRewardedSlotId() : slots.GetInterstitialSlotId(type);
        using var request = new HeaderBiddingRequestWrapper(network, slotId, type == HeaderBiddingInterstitialType.Video);
        var (bid, error) = await request.Task;
        if (bid is null)
            Log.Warning($"[ADV] No bid for the {type} {unit}: {error}");
        else
            platform.SetMetadata(network.NetworkKey, bid);
    }
}
