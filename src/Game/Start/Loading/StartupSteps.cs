using Harbinet.Avatars;
using Harbinet.Emoji;
using Harbinet.Home;

namespace Harbinet.App;

/// <summary>
/// What happens while the loading screen shows. Steps that don't wait for each other run at once; the first screen waits for all.
/// </summary>
static class StartupSteps
{
    public static void AddTo(StepList steps)
    {
        // What needs no player.
        var server = steps.Add<Support.BackendServerSelection>(static choice => choice.useTimeoutSystem = false);
        var manifests = steps.Add<DownloadManifestController>(after: server);
        steps.Add<InitializeCameraModeEventOperation>();
        steps.Add<PreOpenAppPopup>(after: server);

        // The player, the configuration and the features' data.
        var signIn = steps.Add<global::Zivazo.BackendMigrationAppLoadingOperation>(after: server);
        steps.Add<global::Zivazo.SocialNetworkManagerInitializer>(after: signIn);
        var openApp = steps.Add<OpenAppController>(after: signIn);
        var modules = steps.Add<GenericRunTimeDataGetter>(after: openApp);
        var deletion = steps.Add<AccountDeletion.AccountDeletionAppLoadingOperation>(after: openApp);
        steps.Add<Account.ConnectWithSocialNewPlayer>(after: deletion);
        steps.Add<UpdateRecommandedOperation>(after: modules);
        var language = steps.Add<DefaultLanguageSetter>(after: openApp);
        steps.Add<MultiDeviceBlocker>(after: signIn);
        steps.Add<BackendRuntimeDataDownloader>(after: signIn);
        steps.Add<Support.BanSystemInitialization>(after: signIn);
        steps.Add<Support.DebugOverlay>(after: openApp);
        steps.Add<Support.BugReport.MurvikToolStart>(after: openApp);
        steps.Add<ContactUsAppLoadingOperation>(watchdog =>
            (watchdog.referenceAppLoadingOperation, watchdog.timeoutSeconds, watchdog.useTimeoutSystem) = (openApp, 12, false));

        // Content packs.
        steps.AddDownloaders(manifests, openApp);
        steps.Add<FailedBundlesRetryDownloadInitializer>();

        // Player.
        steps.Add<EmojiManagerAppLoadingOp>(after: openApp);
        steps.Add<AvatarAppLoadingOperation>(after: openApp);
        var club = steps.Add<Club.ClubAppLoadingOperation>(after: modules);
        var chats = steps.Add<Social.ChatsControllerInitializer>(
            static step => step.chatManagers.AddRange(
                [global::Zivazo.ServiceLocator.FriendChatManager, global::Zivazo.ServiceLocator.ClubChatManager]),
            openApp, modules, club);
        steps.Add<UserPresenceInitializer>(chats, club);

        // Economy and store.
        steps.Add<Store.StoreInitializer>(after: openApp);

        // Home.
        steps.Add<SettingsController>();
        steps.Add<HomeEnteredTimeResetter>();
        steps.Add<HomeFrame>(after: modules);

        // Events.
        steps.Add<Tournament.TournamentsInitializer>(after: openApp);

        steps.Add<MiniGames.CoinsFeverAppLoadingOperation>(after: openApp);

        // The restaurant's tower.
        steps.Add<Restaurant.FoodPalaceInitializerAppLoadingOp>(after: openApp);

        // Advertisements and analytics.
        steps.Add<Ads.AdConsentInitializer>();
        steps.Add<Ads.AdMediationSegmentationInitializer>(after: openApp);
        if (Ads.AdControllerInitializer.IsWanted)
            steps.Add<Ads.AdControllerInitializer>(after: openApp);
        steps.Add<SendAnalyticsPlayerData>(after: language);
        var links = steps.Add<Account.CloudInitializer>();
        steps.Add<Account.FacebookLinkFetcher>(after: links);
        steps.Add<global::Zivazo.Analytics.CrashReportPropertiesSend>(after: openApp);
    }
}
