namespace Harbinet.Server;

/// <summary>
/// One folder's share of the server. Every subclass is found and made at the start; its methods with
/// <see cref="CallAttribute"/> answer calls. What it keeps in fields is lost with a restart, and changes last
/// (<see cref="GameServer.WhenKept"/>), since a turn that fails is undone only in the database.
/// </summary>
public abstract class Feature
{
    protected internal GameServer Server { get; internal set; } = null!;

    /// <summary>Reads its catalogue and says what it offers and hears. Other features exist, but may not be set up yet.</summary>
    protected internal virtual void SetUp(Setup setup) { }
}
