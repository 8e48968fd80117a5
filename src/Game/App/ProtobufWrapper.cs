using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>Moves as they travel between the clients of a match. Bytes that hold no move are refused with an exception.</summary>
public static class ProtobufWrapper
{
    static readonly ZivazoSerializer Serializer = new();

    public static byte[] SerializeToByteArray(GameAction action) => Serializer.ToBytes(action);

    public static GameAction Deserialize(byte[] bytes) => Serializer.FromBytes<GameAction>(bytes);
}
