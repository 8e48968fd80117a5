namespace Harbinet.App;

/// <summary>The names of some content packs, and the picture formats that each platform would like its packs in.</summary>
[ConfigType("bundlesName")]
public sealed class Serialization_bundles_name : ConfigObject
{
    public static readonly IReadOnlyDictionary<PackPlatform, string> FallbackConfig = new Dictionary<PackPlatform, string>
    {
        [PackPlatform.Desktop] = AssetBundleManagerV2.TextureFormat,
        [PackPlatform.Android] = "ETC2_RGBA8",
        [PackPlatform.IPhone] = "ASTC_4x4",
    };

    public string trophies = "";
    public string clubs_icons = "";
    public string food_palace = "";
    public string tcw_table_tournament = "";
    public PlatformFormats[] platforms = [];

    public PlatformFormats[] Platforms => platforms;

    public sealed class PlatformFormats
    {
        public string platform = "";

        /// <summary>The best first.</summary>
        public string[] formats = [];

        /// <summary>A name that is spelled in any other way matches no device.</summary>
        public PackPlatform Platform => Enum.TryParse<PackPlatform>(platform, out var known) ? known : PackPlatform.Unknown;

        public string[] Formats => formats;
    }
}

public enum PackPlatform
{
    Unknown,
    Desktop,
    Android,
    IPhone,
}
