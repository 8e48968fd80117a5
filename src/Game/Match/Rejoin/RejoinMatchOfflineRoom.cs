using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>
/// Continues a live match on this device: the moves of the running deal come first, and the player keeps the seat of the
/// live match.
/// </summary>
public sealed class RejoinMatchOfflineRoom : OfflineRoom
{
    public RejoinMatchOfflineRoom(
        IOfflineMatchOrderProvider matchOrderProvider,
        ITimer timer,
        MatchConfig matchConfig,
        IMultiplayer multiplayer,
        Queue<GameAction> startingMoveQueue,
        int myIndex)
        : base(matchOrderProvider, timer, matchConfig, multiplayer)
    {
        movesQueue = startingMoveQueue;
        MyIndex = myIndex;
    }

    public override int MyIndex { get; }
}
