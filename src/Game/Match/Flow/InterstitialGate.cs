namespace Zivazo;

/// <summary>Decides at the start of a match whether an advertisement may follow it.</summary>
static class InterstitialGate
{
    const int LeastMegabytes = 1536;

    public static bool Allows(MatchSceneContext match)
    {
        var (player, now) = (ServiceLocator.RuzuraDeze!, ServiceLocator.NowProvider.UtcNow);
        var skipsVideos = Preferences.GetInt("DevSkipVideoForTesting");
        var isAdFree = player.NoAdsExpireDate >= now;
        var notEnoughMemory = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20 < LeastMegabytes;
        var delay = ServiceLocator.MainConfig.videoRewards.interstitialDelay;
        var hasDelayPassed = delay >= 0 && now - ServiceLocator.ZivazoAdController.LastShown >= TimeSpan.FromSeconds(delay);
        var isAllowed = Decide();
        Log.Info($"""
            _matchConfig.isAccessFlowGame: {match.isAccessFlowGame}
            _context.isTutorial: {match.isTutorial}
            table.shortCode: {match.table!.ShortCode}
            NoAdsExpireDate: {player.NoAdsExpireDate:O}
            NoAdsExpireDate condition: {!isAdFree}
            IsDeveloper: {player.IsDeveloper}
            PlayerPref: {skipsVideos}
            hasDelayPassed: {hasDelayPassed}
            delay: {delay}
            notEnoughMemory: {notEnoughMemory}
            CanShowInterstitials: {isAllowed}
            """);
        return isAllowed;

        bool Decide()
        {
            if (player.IsDeveloper)
                return skipsVideos != 1;
            if (match.isAccessFlowGame || isAdFree || match.isTutorial || notEnoughMemory)
                return false;
            if (match.IsChooseTableMatch && ServiceLocator.AfterMatchRunner.IsEnabled)
                return ServiceLocator.AfterMatchRunner.HasInterstitial;
            return hasDelayPassed && !match.table!.HasGameFeature(TableGameFeature.HideInterstitials);
        }
    }
}
