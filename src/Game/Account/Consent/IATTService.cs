namespace Harbinet.Account;

public enum AuthorizationStatus
{
    NotDetermined = 0,
    Restricted = 1,
    Denied = 2,
    Authorized = 3,
}

/// <summary>Whether the player lets the game follow them beyond itself.</summary>
public interface IATTService
{
    /// <summary>The player is about to be asked.</summary>
    event Action? OnPreAuthorization;

    event Action<AuthorizationStatus>? OnPostAuthorization;

    bool IsAuthorizationRequired { get; }

    string CurrentIdentifier { get; }

    AuthorizationStatus CurrentStatus { get; }

    Task<AuthorizationStatus> RequestAuthorization();
}

/// <summary>What the system under the game knows of it.</summary>
public interface IPlatform
{
    bool IsAuthorizationRequired { get; }

    /// <summary>The id by which advertisers would know the device.</summary>
    string CurrentIdentifier { get; }

    AuthorizationStatus CurrentStatus { get; }

    Task RequestAuthorization();
}

/// <summary>A system that asks nobody.</summary>
public sealed record Platform(bool IsAuthorizationRequired, string CurrentIdentifier, AuthorizationStatus CurrentStatus) : IPlatform
{
    public Task RequestAuthorization() => Task.CompletedTask;
}

public static class ATTServiceExtensions
{
    public static bool IsStatusAuthorized(this IATTService service) => service.CurrentStatus > AuthorizationStatus.Denied;

    /// <summary>Asks only where the system wants it.</summary>
    public static async Task<AuthorizationStatus> TryRequestAuthorization(this IATTService service) =>
        service.IsAuthorizationRequired ? await service.RequestAuthorization() : service.CurrentStatus;
}
