namespace Harbinet.Account;

public sealed class ATTService(IPlatform platform) : IATTService
{
    public event Action? OnPreAuthorization;

    public event Action<AuthorizationStatus>? OnPostAuthorization;

    public bool IsAuthorizationRequired => platform.IsAuthorizationRequired;

    public string CurrentIdentifier => platform.CurrentIdentifier;

    public AuthorizationStatus CurrentStatus => platform.CurrentStatus;

    public async Task<AuthorizationStatus> RequestAuthorization()
    {
        OnPreAuthorization?.Invoke();
        await platform.RequestAuthorization();
        OnPostAuthorization?.Invoke(platform.CurrentStatus);
        return platform.CurrentStatus;
    }
}

/// <summary>A desktop has no such prompt, and nobody to follow the player for.</summary>
public sealed class ATTServiceProvider : LazyScriptableService<IATTService>
{
    protected override IATTService CreateInstance() => new ATTService(new Platform(false, "", AuthorizationStatus.Authorized));
}
