/*
 * Builds the mediation service from configured fields and disposes of it on teardown.
 * CreateInstance adds header bidding only when it is configured, and gives it
 * SelectHeaderBiddingInterstitialType as a callback. The derived provider decides whether the test
 * suite is available, and hands out a service without advertisements on devices short of memory.
 */
namespace Harbinet.Ads;

public class AdMediationServiceProvider : LazyScriptableService<IAdMediationService>
{
    public AdMediationMetadata[] metadata = [];

    /// <summary>Without it no bids are asked for.</summary>
    public string headerBiddingAppId = "";
    public IHeaderBiddingNetwork? headerBiddingNetwork;
    public HeaderBiddingSlotIds headerBiddingSlotIds;

    protected virtual bool HasTestSuite => false;
    public HeaderBiddingInterstitialType headerBiddingDefaultInterstitialType;
    public HeaderBiddingInterstitialTypeSelector? headerBiddingInterstitialTypeSelector;

    public override void TearDown()
    {
        instance?.Dispose();
        base.TearDown();
    }

    public async Task<HeaderBiddingInterstitialType> SelectHeaderBiddingInterstitialType()
    {
        // Runs anew for each interstitial bid. If the selector fails, the default type is used,
        // since an exception passed on would make LoadAd return false.
        try
        {
            return headerBiddingInterstitialTypeSelector is { } selector
                ? await selector.SelectInterstitialType()
                : headerBiddingDefaultInterstitialType;
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            return headerBiddingDefaultInterstitialType;
        }
    }

    protected override IAdMediationService CreateInstance()
    {
        // Both an app id and a network are needed. With either missing, the service gets null and
        // loads without bids.
        var bidding = headerBiddingAppId.Length > 0 && headerBiddingNetwork is { } network
            ? new HeaderBidding(network, headerBiddingAppId, headerBiddingSlotIds, SelectHeaderBiddingInterstitialType)
            : null;
        return new AdMediationService(ServiceLocator.AdPlatform, metadata, bidding) { HasTestSuite = HasTestSuite };
    }
}

public sealed class ZivazoAdMediationServiceProvider : AdMediationServiceProvider
{
    /// <summary>It holds for services that are made from then on.</summary>
    public static PersistentBool EnableTestSuite => new("AdMediationTestSuite", false);

    protected override bool HasTestSuite => EnableTestSuite.Value;

    /// <summary>
    /// On a device short of memory each call makes a new object, which holds no state, and the base
    /// class creates nothing that TearDown would have to dispose of.
    /// </summary>
    public override IAdMediationService Get() => ZivazoAdController.HasEnoughMemory ? base.Get() : new NoAdMediationService();
}
