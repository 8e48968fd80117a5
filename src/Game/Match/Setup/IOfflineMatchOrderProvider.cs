namespace Zivazo;

/// <summary>Who sits where in a match on this device.</summary>
public interface IOfflineMatchOrderProvider
{
    PlayerInfo[] MatchOrder { get; }
}
