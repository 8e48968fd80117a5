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
}
