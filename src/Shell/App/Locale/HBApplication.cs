/*
 * Answers which platform the build is for, which culture the player gets and which system the
 * device runs. The platform comes from the type registry and is found once; culture and system are
 * read anew from the engine at each call.
 */
using System.Globalization;
using Harbinet.Foundation.TypeRegistry;
using Harbinet.FoundationEngine.Platforms;

namespace Harbinet.FoundationEngine;

/// <summary>What the game tells others about where it runs.</summary>
public static class HBApplication
{
    static readonly Lazy<Platform> platform = new(FindPlatform);

    /// <summary>
    /// Runs before the first use of any static member here, so the assembly is registered by the
    /// time the lazy field calls FindPlatform.
    /// </summary>
    static HBApplication() => Registry.RegisterAssembly(typeof(HBApplication).Assembly);

    public static Platform Platform => platform.Value;

    /// <summary>The culture in which the player is answered.</summary>
    public static string UserCulture
    {
        get
        {
            if (LanguageTable.Of(Application.Language).Application is { } culture)
                return culture;
            Log.Warning($"Unknown language {Application.Language}. defaulting to {CultureInfo.CurrentCulture}");
            // The invariant culture has an empty name, which becomes "en-US".
            return CultureInfo.CurrentCulture.Name is { Length: > 0 } name ? name : "en-US";
        }
    }

    static Platform FindPlatform() => Registry.Get(typeof(IPlatform)) is { } registered
        ? ((IPlatform)Activator.CreateInstance(registered)!).Value
        : Platform.Unknown;
}

public static class PlatformHelper
{
    public static string GetOS() => Application.Platform switch
    {
        DevicePlatform.MacOS => "OSX",
        DevicePlatform.Windows => "Windows",
        _ => "Unknown",
    };

    /// <summary>Only handheld devices tell their version.</summary>
    public static string GetOSVersion() => "Unknown";
}
