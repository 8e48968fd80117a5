namespace Harbinet.Protocol;

/// <summary>Where this user's profiles and servers keep their data.</summary>
public static class UserFolder
{
    public static string Path
    {
        get
        {
            var data = Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
            return System.IO.Path.Combine(data.Length > 0 ? data : AppContext.BaseDirectory, "Zivazo");
        }
    }

    /// <summary>No profile's name begins with a point.</summary>
    public static string HomeServer => System.IO.Path.Combine(Path, ".server");
}
