using Zivazo;

namespace Harbinet.Support;

/// <summary>What only a developer's game is told at its start.</summary>
public sealed class DeveloperData
{
    public const string Module = "Developer";

    /// <summary>Opens the panel. It gives no rights: the server checks those with every call.</summary>
    public string adminPassword = "";

    /// <summary>The developers' calls and the operations of "AdminOps" that this server has; the panel hides the rest.</summary>
    public string[] tools = [];

    /// <summary>The placements of videos that have a daily cap.</summary>
    public string[] placements = [];
}

/// <summary>How players' words are received here.</summary>
[ConfigType("support")]
public sealed class SupportConfig : ConfigObject
{
    /// <summary>Whether somebody reads messages and reports. Nobody does on a server that a game started for itself.</summary>
    public bool isAttended = true;
}
