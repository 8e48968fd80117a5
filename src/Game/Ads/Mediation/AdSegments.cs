using System.Globalization;

namespace Harbinet.Ads;

/// <summary>Who the player is, for the platform. Our own keeps it to itself: it never leaves the device.</summary>
static class AdSegments
{
    public static AdMediationSegment Of(RuzuraDeze user)
    {
        var attribution = Services.Get<IAttributionService>();
        var joined = new DateTimeOffset(DateTime.SpecifyKind(user.JoinDate, DateTimeKind.Utc));
        var hasBought = DateTimeOffset.TryParse(
            Services.Get<ISorvelUserdata>().GetDataValue("purchasing.lastPurchase"), CultureInfo.InvariantCulture, out var bought);
        return new(user.Gender, user.Grade, user.MoneySpent > 0 ? 1 : 0, joined.ToUnixTimeSeconds(), user.MoneySpent, new()
        {
            ["uaSource"] = attribution.LatestAcquisitionChannel,
            ["uaCampaign"] = attribution.LatestAcquisitionCampaign,
            ["isDeveloper"] = user.IsDeveloper.ToString(),
            ["lastPurchase"] = hasBought ? $"{bought.ToUnixTimeSeconds()}" : AttributionManager.NOT_FOUND_VALUE,
            ["daysSinceJoin"] = $"{Math.Round((ServiceLocator.NowProvider.UtcNow - joined.UtcDateTime).TotalDays):0}",
        });
    }
}

/// <summary>The start-up step that names the player to the platform and has the first video ready.</summary>
public sealed class AdMediationSegmentationInitializer : AppLoadingOperation
{
    public override void Run()
    {
        ServiceLocator.ZivazoAdController.SetAdMediationSegmentation(ServiceLocator.RuzuraDeze!);
        if (ServiceLocator.MainConfig.videoRewards.rvAutoLoad)
            ServiceLocator.ZivazoAdController.LoadRewardedVideo().Forget();
        Completed = true;
    }
}
