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
    public string t = "";
    public string n = "";
    public string i = "";
    public string v = "";
    public string c = "";
}
