using System.Security.Cryptography;

namespace Harbinet.Protocol;

/// <summary>The content packs of one group: each name with the hash of its zip.</summary>
public sealed class PackManifest
{
    /// <summary>A group's address: platform, group, picture format, version. A pack's name or <see cref="FileName"/> follows.</summary>
    public const string LiveAddress = "/packs/{0}/{1}/{2}/{3}/";

    /// <inheritdoc cref="LiveAddress"/>
    public const string DevelopmentAddress = "/packs-dev/{0}/{1}/{2}/{3}/";

    public const string FileName = "manifest";

    public Dictionary<string, string> packs = [];

    /// <summary>Packs hold data. A game refuses one with anything else in it.</summary>
    public static bool MayHold(string file) => Path.GetExtension(file) is ".json" or ".svg" or ".ogg";

    /// <summary>128 bits as 32 hexadecimal digits.</summary>
    public static string HashOf(ReadOnlySpan<byte> zip) => Convert.ToHexStringLower(SHA256.HashData(zip), 0, 16);

    /// <inheritdoc cref="HashOf(ReadOnlySpan{byte})"/>
    public static string HashOf(Stream zip) => Convert.ToHexStringLower(SHA256.HashData(zip), 0, 16);
}
