namespace Harbinet.Ads;

public enum DeepLinkType
{
    /// <summary>The game was opened through a link.</summary>
    Direct,

    /// <summary>What is known of how it came to be installed.</summary>
    Deferred,
}

/// <summary>Knows by which way the player came to the game.</summary>
public interface IAttributionService
{
    event Action<DeepLinkType, Dictionary<string, object?>>? OnDeepLinkSuccess;

    event Action<DeepLinkType, string>? OnDeepLinkFailure;

    /// <summary>"notSet" when unknown, like the campaign.</summary>
    string LatestAcquisitionChannel { get; }

    string LatestAcquisitionCampaign { get; }

    Task Initialized { get; }

    Task Initialize();

    void SendEvent(string eventName, Dictionary<string, string> values);

    Task<string> GenerateUserInviteLink(Dictionary<string, string> parameters, int timeOutSeconds);
}

public interface IAttributionPlatform
{
    Task<bool> SetupUninstallMeasurement();
}

/// <summary>A desktop tells nobody when a game is removed.</summary>
public sealed class DefaultAttributionPlatform : IAttributionPlatform
{
    public Task<bool> SetupUninstallMeasurement() => Task.FromResult(false);
}
