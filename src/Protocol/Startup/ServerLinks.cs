using Zivazo;

namespace Harbinet.Protocol;

/// <summary>Where whoever runs a server wants its players to be sent. Any of the addresses may be empty.</summary>
[ConfigType(Type)]
public sealed class ServerLinks : ConfigObject
{
    public const string Type = "links";

    public string supportMail = "";

    /// <summary>Where a newer version of the game is to be had.</summary>
    public string downloadPage = "";

    public string communityPage = "";
    public string termsPage = "";
}
