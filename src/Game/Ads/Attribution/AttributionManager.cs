using Harbinet.Account;
using Harbinet.Foundation;

namespace Harbinet.Ads;

/// <summary>Starts attribution once the player's consent is known, remembers channel and campaign, and passes links on.</summary>
public sealed class AttributionManager : Component, IAttributionService, IServiceProvider<IAttributionService>
{
    public const string NOT_FOUND_VALUE = "notSet";

    const string channelKey = "AChannel", campaignKey = "ACampaign";

    public bool initializeOnStart = true;

    readonly IAttributionPlatform _platform = new DefaultAttributionPlatform();
    readonly TaskCompletionSource _initialized = new();
    Task<string>? _userInviteLink;
    bool _initializing;

    public event Action<DeepLinkType, Dictionary<string, object?>>? OnDeepLinkSuccess;

    public event Action<DeepLinkType, string>? OnDeepLinkFailure;

    public AttributionPlugIn PlugIn { get; } = new();

    public string LatestAcquisitionChannel => Preferences.GetString(channelKey, NOT_FOUND_VALUE);

    public string LatestAcquisitionCampaign => Preferences.GetString(campaignKey, NOT_FOUND_VALUE);

    public Task Initialized => _initialized.Task;

    public Type ServiceType => typeof(IAttributionService);

    public IAttributionService Get() => this;

    public bool CanGet() => true;

    public bool Exists() => true;

    public void TearDown() { }

    public async Task Initialize()
    {
        if (!_initializing)
        {
            _initializing = true;
            var starting = StartService();
            await Task.WhenAny(starting);
            _initialized.SetFromTask(starting);
        }

        await Initialized;
    }

    public void SendEvent(string eventName, Dictionary<string, string> values) =>
        PlugIn.LogEvent(eventName, values.Select(value => (value.Key, (object?)value.Value)));

    public async Task<string> GenerateUserInviteLink(Dictionary<string, string> parameters, int timeOutSeconds)
    {
        if (_userInviteLink is { IsCompleted: false })
            throw new InvalidOperationException("a UserInvite generation is already running");
        var link = _userInviteLink = AttributionPlugIn.GenerateUserInviteLink(parameters);
        var end = Time.Now + timeOutSeconds;
        await Frames.Until(() => link.IsCompleted || Time.Now >= end);
        return link.IsCompleted ? await link : throw new TimeoutException($"No invitation link came within {timeOutSeconds} s.");
    }

    protected override void OnStart()
    {
        if (initializeOnStart)
            Initialize().Forget();
    }

    async Task StartService()
    {
        PlugIn.SetUserId(Application.DeviceId);
        PlugIn.AppOpenAttribution += payload => Receive(DeepLinkType.Direct, payload);
        PlugIn.AppOpenAttributionFailure += error => OnDeepLinkFailure?.Invoke(DeepLinkType.Direct, error);
        await Services.Get<IConsentService>().Initialize();
        PlugIn.Start();
        await _platform.SetupUninstallMeasurement();
    }

    void Receive(DeepLinkType type, string payload)
    {
        var data = RecordJson.ParseMap(payload);
        SaveConversionData(data);
        OnDeepLinkSuccess?.Invoke(type, data);
    }

    static void SaveConversionData(Dictionary<string, object?> data)
    {
        string Either(string key, string otherKey) =>
            (data.GetValueOrDefault(key) ?? data.GetValueOrDefault(otherKey))?.ToString() ?? NOT_FOUND_VALUE;

        Preferences.SetString(campaignKey, Either("campaign_id", "campaign"));
        Preferences.SetString(channelKey, Either("media_source", "af_status"));
    }
}
