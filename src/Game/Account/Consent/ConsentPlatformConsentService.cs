namespace Harbinet.Account;

/// <summary>Asks through the game's own <see cref="ConsentPlatform"/>, and only those who let themselves be followed.</summary>
public sealed class ConsentPlatformConsentService(ConsentPlatform platform, IATTService tracking) : IConsentService
{
    readonly ConsentPlatform platform = platform ?? throw new ArgumentNullException(nameof(platform));
    Task<ConsentReadyStatus>? initialization;
    IReadOnlyDictionary<string, bool>? consents;

    public event Action<IReadOnlyDictionary<string, bool>>? OnConsentChanged;

    public IReadOnlyDictionary<string, bool> Consents => consents ??= new Dictionary<string, bool>();

    public async Task<IReadOnlyDictionary<string, bool>> Initialize()
    {
        var status = await Ready();
        return Keep(status.shouldCollectConsent && tracking.IsStatusAuthorized() ? await AskPlayer() : MapOf(status.consents));
    }

    public async Task<IReadOnlyDictionary<string, bool>> ShowConsentPopup()
    {
        if (!tracking.IsStatusAuthorized())
            throw new InvalidOperationException("[ConsentPlatform] ATT has not been accepted");
        await Ready();
        return Keep(await AskPlayer());
    }

    public async Task<string> GetTcString()
    {
        await Initialize();
        var answer = new TaskCompletionSource<string>();
        platform.GetTCFData(answer.SetResult);
        return await answer.Task;
    }

    public void ResetConsent() { }

    /// <exception cref="ArgumentException">Two consents are for the same service.</exception>
    static Dictionary<string, bool> MapOf(IEnumerable<ServiceConsent> consents) =>
        consents.ToDictionary(static consent => consent.templateId, static consent => consent.status);

    /// <summary>Makes the platform ready, once: a failure stands for as long as the service lives.</summary>
    Task<ConsentReadyStatus> Ready()
    {
        if (initialization is not null)
            return initialization;
        var ready = new TaskCompletionSource<ConsentReadyStatus>();
        initialization = ready.Task;
        platform.Initialize(ready.SetResult, message => ready.SetException(new InvalidOperationException(message)));
        return initialization;
    }

    async Task<Dictionary<string, bool>> AskPlayer()
    {
        var answer = new TaskCompletionSource<ServiceConsent[]>();
        platform.ShowFirstLayer(answer.SetResult);
        return MapOf(await answer.Task);
    }

    IReadOnlyDictionary<string, bool> Keep(IReadOnlyDictionary<string, bool> chosen)
    {
        consents = chosen;
        OnConsentChanged?.Invoke(chosen);
        return chosen;
    }
}

/// <summary>Makes the service from the platform on the same object.</summary>
public sealed class ConsentPlatformConsentProvider : Component, IServiceProvider<IConsentService>
{
    public ConsentPlatform platform = null!;

    ConsentPlatformConsentService? service;

    public Type ServiceType => typeof(IConsentService);

    public bool CanGet() => true;

    public bool Exists() => service is not null;

    public void TearDown() => service = null;

    public IConsentService Get() => service ??= new(platform, Services.Get<IATTService>());
}
