using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

public static class GameActionMoveExtension
{
    /// <summary>The move that another client, or this one, has sent.</summary>
    public static GameAction? ToGameAction(this GameActionMove move)
    {
        var action = move.Binary is null ? null : ProtobufWrapper.Deserialize(move.Binary);
        if (action is null)
            Log.Error("Action is null");
        Log.Info($"Receive GameAction={action} from {move}");
        return action;
    }
}
