namespace Harbinet.App;

/// <summary>How the game names itself to its web services. The secrets come from the environment and never reach a log.</summary>
public sealed record PlatformConfig(string apiKey, string stage, string secret, string jwt)
{
    public override string ToString() => stage;
}

public static class PlatformSettings
{
    public static readonly string JWT = Setting("JWT", "");

    /// <summary>The key is a segment of addresses, so there is always one.</summary>
    public static readonly PlatformConfig live = new(Setting("API_KEY", "zivazo"), "live", Setting("SECRET", ""), JWT);

    public static readonly PlatformConfig dev = live with { stage = "dev" };

    public static PlatformConfig GetConfig() => Services.GetIfRegistered<ISorvelClient>()?.IsLive == true ? live : dev;

    static string Setting(string name, string otherwise) => Environment.GetEnvironmentVariable("ZIVAZO_PLATFORM_" + name) ?? otherwise;
}
