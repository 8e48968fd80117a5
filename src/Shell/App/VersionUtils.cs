namespace Harbinet.App;

public static class VersionUtils
{
    public static bool AppVersionIsGreaterOrEqualThan(string checkVersion) =>
        AppVersionIsGreaterOrEqualThan(Application.Version, checkVersion);

    /// <summary>Here 2.9 is lower than 2.9.0. A text that is no version locks nobody out.</summary>
    public static bool AppVersionIsGreaterOrEqualThan(string appVersion, string checkVersion)
    {
        try
        {
            return Version.Parse(appVersion) >= Version.Parse(checkVersion);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException)
        {
            Log.Error("[VERSION CHECK] " + error.Message);
            return true;
        }
    }
}
