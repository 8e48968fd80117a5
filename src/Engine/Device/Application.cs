using System.Diagnostics;
using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Harbinet.Engine;

public enum DevicePlatform
{
    Linux,
    Windows,
    MacOS,
}

public enum NetworkReachability
{
    NotReachable,
    ReachableViaCarrier,
    ReachableViaLocalNetwork,
}

/// <summary>What the running game knows of itself and of the device under it.</summary>
public static partial class Application
{
    static DeviceLanguage? language;
    static string? deviceId;
    static NetworkReachability reachability;
    static long reachabilityAskedAt = long.MinValue;

    static Application() => World.Emptied += static () => (IsQuitRequested, QuitReason, PretendedNetwork) = (false, null, null);

    /// <summary>The player whose settings and files are used; one machine may have several.</summary>
    public static string Profile { get; private set; } = "";

    /// <summary>The profile's own folder, for files that stay.</summary>
    public static string PersistentDataPath { get; private set; } = Path.Combine(Path.GetTempPath(), $"zivazo-{Environment.ProcessId}");

    public static string Version { get; } = typeof(Application).Assembly.GetName().Version!.ToString(3);

    public static DevicePlatform Platform { get; } = OperatingSystem.IsWindows() ? DevicePlatform.Windows
        : OperatingSystem.IsMacOS() ? DevicePlatform.MacOS : DevicePlatform.Linux;

    /// <summary>Names the game among all programs.</summary>
    public const string Identifier = "com.harbinet.zivazo";

    /// <summary>Pictures a second while something moves; the display may show fewer.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>The kind of machine, as far as it tells.</summary>
    public static string DeviceModel { get; } = $"{Platform} {RuntimeInformation.OSArchitecture}";

    public static int SystemMemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The operating system in its own words, with its version.</summary>
    public static string OperatingSystemText => RuntimeInformation.OSDescription;

    /// <summary>The language of the device; tests and developers may set another one.</summary>
    public static DeviceLanguage Language
    {
        get => language ??= DeviceLanguages.Of(CultureInfo.CurrentUICulture);
        set => language = value;
    }

    public static TimeZoneInfo TimeZone => TimeZoneInfo.Local;

    /// <summary>True until the game ends.</summary>
    public static bool IsPlaying => !World.IsQuitting;

    /// <summary>Set once <see cref="Quit"/> was called; the window closes after the frame.</summary>
    public static bool IsQuitRequested { get; private set; }

    /// <summary>What the player must mend before the game can go on. It is said once the window has closed.</summary>
    public static string? QuitReason { get; private set; }

    public static string? LaunchLink { private get; set; }

    /// <summary>Names this installation and profile, the same at each start.</summary>
    public static string DeviceId => deviceId ??= ReadDeviceId();

    /// <summary>Opens an address. Tests put in their own.</summary>
    public static Action<Uri> Browser { get; set; } = static address =>
        Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    /// <summary>Tests say here what network the device has.</summary>
    public static NetworkReachability? PretendedNetwork { get; set; }

    public static NetworkReachability NetworkReachability
    {
        get
        {
            if (PretendedNetwork is { } pretended)
                return pretended;

            // Asking the system takes its time, and screens ask in each frame.
            if (reachabilityAskedAt == long.MinValue || Environment.TickCount64 - reachabilityAskedAt > 2000)
            {
                reachabilityAskedAt = Environment.TickCount64;
                reachability = NetworkInterface.GetIsNetworkAvailable()
                    ? NetworkReachability.ReachableViaLocalNetwork
                    : NetworkReachability.NotReachable;
            }

            return reachability;
        }
    }

    /// <summary>Asks for the player's attention. A desktop can't vibrate; its window shows this in its own way.</summary>
    public static event Action? Vibrated;

    public static void Vibrate() => Vibrated?.Invoke();

    /// <summary>The link that the game was started with; it is handed out once.</summary>
    public static string? TakeLaunchLink()
    {
        var link = LaunchLink;
        LaunchLink = null;
        return link;
    }

    /// <summary>Takes up a profile: its folder and its settings.</summary>
    public static void UseProfile(string name, string folder)
    {
        Directory.CreateDirectory(folder);
        (Profile, PersistentDataPath, deviceId) = (name, folder, null);
        Preferences.Open(folder);
    }

    /// <summary>Shows a web page or starts a mail; anything else that a text might name is not opened.</summary>
    /// <returns>False when nothing was opened; the log says why.</returns>
    public static bool OpenUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https" or "mailto")
            || AttachesFile(address))
        {
            Log.Warning($"'{url}' is no web or mail address, or attaches a file, and was not opened.");
            return false;
        }

        try
        {
            Browser(address);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error, $"Opening {address}");
            return false;
        }
    }

    /// <summary>
    /// Some mail programs add the files that an address names, or put them into the letter, and the player may send them without noticing.
    /// Linux takes the fields apart once more, so that it may stand in any of them, and reads letters that are written as numbers after a
    /// backslash.
    /// </summary>
    static bool AttachesFile(Uri address) =>
        address.Scheme == "mailto" && Attachment().IsMatch(Uri.UnescapeDataString(address.AbsoluteUri));

    /// <summary>
    /// Set by whoever has something to lose: it answers true when it has put a question to the player, and the game goes on.
    /// </summary>
    public static Func<bool>? AskBeforeQuitting { get; set; }

    /// <summary>The player wants to close the window.</summary>
    public static void AskToQuit()
    {
        if (AskBeforeQuitting?.Invoke() != true)
            Quit();
    }

    public static void Quit()
    {
        IsQuitRequested = true;
        World.NeedsDrawing();
    }

    public static void Quit(string reason)
    {
        QuitReason = reason;
        Quit();
    }

    static string ReadDeviceId()
    {
        // Not among the preferences: clearing those must not make the player a stranger.
        var (path, fresh) = (Path.Combine(PersistentDataPath, "device-id"), Guid.NewGuid());
        try
        {
            var (lines, place) = (File.Exists(path) ? File.ReadAllLines(path) : [], PlaceOfData());
            var isKnown = Guid.TryParse(lines.FirstOrDefault(), out var id);
            if (isKnown && lines.ElementAtOrDefault(1) == place)
                return id.ToString("N");
            // A copy of the folder is another device; one from before the place was written down stays what it was.
            if (isKnown && lines.Length == 1)
                fresh = id;
            Directory.CreateDirectory(PersistentDataPath);
            File.WriteAllLines(path, [fresh.ToString("N"), place]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // This one does for now, and the next start makes another.
            Log.Warning($"This device's id can't be kept: {error.Message}");
        }

        return fresh.ToString("N");
    }

    /// <summary>The machine and the folder, in a form that tells nobody their names.</summary>
    static string PlaceOfData()
    {
        const string machineId = "/etc/machine-id";
        var machine = File.Exists(machineId) ? File.ReadAllText(machineId).Trim()
            // A Mac has another name in another network.
            : OperatingSystem.IsMacOS() ? "" : Environment.MachineName;
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{machine}\n{Path.GetFullPath(PersistentDataPath)}")))[..32];
    }

    [GeneratedRegex(@"(attach\w{0,9}|insert|message)\s*=|\\[0-7x]", RegexOptions.IgnoreCase)]
    private static partial Regex Attachment();
}
