using System.Security.Cryptography;
using System.Text;
using Harbinet.Foundation;

namespace Zivazo;

public sealed class ReadConfigObjectsRequest
{
    [Bound(1000)] public string[] configIds = [];
}

public sealed class ReadConfigObjectsResponse
{
    public RawConfigObject[] objects = [];
}

/// <summary>A configuration object as it travels: type, name, id, version, and its content as JSON inside a text.</summary>
public sealed class RawConfigObject
{
    /// <summary>
    /// The object whose version stands for the whole catalogue. Others also change by themselves, with the dates of events that come again.
    /// </summary>
    public const string Catalogue = "version.catalogue";

    public string t = "";
    public string n = "";
    public string i = "";
    public string v = "";
    public string c = "";

    /// <summary>It follows from the content, so that whoever has kept that can tell whether it is still what the server means.</summary>
    public static string VersionOf(string id, string content) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{id}\n{content}")), 0, 12);
}
