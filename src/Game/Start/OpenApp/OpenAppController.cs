using System.Globalization;
using Harbinet.Ads;
using Harbinet.Analytics.Events;
using Harbinet.CloudOps;

namespace Harbinet.App;

/// <summary>
/// The start-up step that greets the server and gets the player. When it has completed, the inventory, the user data and the
/// configuration are there as well.
/// </summary>
public sealed class OpenAppController : AppLoadingOperation
{
    /// <summary>The player, the variants of the A/B tests, and the audiences.</summary>
    public Action<RuzuraDeze, Dictionary<string, string>?, string[]>? openAppDataReceived = ServiceLocator.OnOpenAppDataReceived;

    /// <summary>Of two variants of one test the later counts.</summary>
    public static Dictionary<string, string>? CreateABTestDict(IReadOnlyCollection<ABTestVariantDefinition>? abTests) =>
        abTests is null or { Count: 0 }
            ? null
            : abTests.GroupBy(static test => test.definition).ToDictionary(static same => same.Key, static same => same.Last().variant);

    public override void Run()
    {
        Log.Info("[OPENAPP] Sending Open App");
        ServiceLocator.NotificationController.RequestLink();
        // The loading screen is in front already; an overlay would only darken it.
        ServerEventHandler.GetEvent<OpenApp2EventDataInput, OpenApp2EventDataOutput<RuzuraDeze>>(this)
            .ShowBlackOverlay(false)
            .Then(OnAnswer)
            .Catch(FailLoading)
            .Send(Request());
    }

    static OpenApp2EventDataInput Request()
    {
        var attribution = Services.Get<IAttributionService>();
        return new()
        {
            acquisitionChannel = attribution.LatestAcquisitionChannel,
            acquisitionCampaign = attribution.LatestAcquisitionCampaign,
            timezone = Application.TimeZone.GetUtcOffset(ServiceLocator.NowProvider.UtcNow).ToString("c", CultureInfo.InvariantCulture),
            deviceId = Application.DeviceId,
            deviceOs = PlatformHelper.GetOS(),
            deviceOsVersion = PlatformHelper.GetOSVersion(),
            deviceModel = Application.DeviceModel,
        };
    }

    void OnAnswer(OpenApp2EventDataOutput<RuzuraDeze> answer)
    {
        Log.Info("[OPENAPP] Received Open App response");
        var user = answer.user ?? throw new InvalidDataException("The server has not said who the player is.");
        openAppDataReceived?.Invoke(user, CreateABTestDict(answer.abTests), [.. answer.audiences]);
        ServiceLocator.UserManager?.Status = OnlineStatus.Offline;
        SetAnalyticsParams(user, answer.couponResetInfo);
        ServiceLocator.HasCompany = answer.hasCompany;
        foreach (var lost in answer.lapsed)
            ServiceLocator.LapsedGoods.Add(lost.id, lost.amount);
        TakeSocialPicture(user);
        ServiceLocator.CurrencyResetHandler.Initialize(answer.resetData, answer.TransactionDelta).Forget();
        ServiceLocator.FeatureBlockModel.Initialize(answer.featureBlocks);
        ServiceLocator.RateUsV2DataModel.Initialize(answer.rating);

        Log.Info("[OPENAPP] WaitServicesInitialization");
        WaitServicesInitialization(Services.Get<ISorvelInventory>().Initialized, Services.Get<ISorvelUserdata>().Initialized).Forget();
    }

    /// <summary>A game without its configuration has no table and no price, so that failure ends the loading.</summary>
    async Task WaitServicesInitialization(params Task[] mirrors)
    {
        try
        {
            Log.Info("[OPENAPP] WaitServicesInitialization Start");
            await Task.WhenAll(mirrors);
            // Last: another login meanwhile brings another one, and whoever loads without it would wait for it without a word.
            await Services.Get<ISorvelConfig>().GetManifest();
            Log.Info("[OPENAPP] All complete");
            ServiceLocator.MainConfig.LoadFromCache();
            Log.Info("[OPENAPP] MainConfig.LoadFromCache() complete");
            // Over a slow line this takes a minute, and each of its calls ends by itself.
            StopTimeOut();
            await ServiceLocator.MainConfig.LoadFromServer();
            Log.Info("[OPENAPP] MainConfig.LoadFromServer() complete");
            SetupTranslations();
            AppLinks.Current = ServiceLocator.MainConfig.links;
            Completed = true;
        }
        catch (Exception error)
        {
            if (!IsDestroyed)
                FailLoading(error);
        }
    }

    static void SetupTranslations()
    {
        if (ServiceLocator.MainConfig.translations is { Length: > 0 } phrases)
            ServiceLocator.PhraseLocalization.AddServersTexts(phrases.Select(static phrase => (phrase.ConfigName, phrase.values)));
    }

    static void TakeSocialPicture(RuzuraDeze user)
    {
        if (user is { SocialNetwork: { } network, SocialNetworkId: { Length: > 0 } id })
            ServiceLocator.SocialManager.GetUserPicUrl(network, id).Done(static url =>
            {
                if (url.Length > 0)
                    Services.Get<ISorvelClient>().UpdateAccountAsync(avatarUrl: url).Forget();
            });
    }

    static void SetAnalyticsParams(RuzuraDeze user, CouponResetInfo? couponReset)
    {
        if (couponReset is { ResetPerformed: true, ResetAmount: var amount })
            ServiceLocator.Analytics.SendEvent(
                new MetagameTransaction("coupon", amount, "", "coupon"), TransactionCtx.Instance.WithCouponsSeasonal(amount));
        if (user.OpenCount == 1)
            ServiceLocator.Analytics.SendEvent(ProfileCreate.GetWith(ProfileCreate_AuthType.device));
    }
}
