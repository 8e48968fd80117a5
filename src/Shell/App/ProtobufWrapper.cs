using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>
/// Moves and states as they travel between the clients of a match; as a text they are Base64. Bytes that hold none are refused.
/// </summary>
public static class ProtobufWrapper
{
    static readonly ZivazoSerializer serializer = new();

    /// <summary>The messages are written by hand, so there is no model whose making could fail.</summary>
    public static bool IsBroken => false;

    public static byte[] SerializeToByteArray<T>(T value) where T : notnull => serializer.ToBytes(value);

    public static string SerializeToString<T>(T value) where T : notnull => Convert.ToBase64String(SerializeToByteArray(value));

    public static GameAction Deserialize(byte[] bytes) => Deserialize<GameAction>(bytes);

    /// <param name="into">Keeps what the bytes don't name.</param>
    public static T Deserialize<T>(byte[] bytes, T? into = default) => serializer.FromBytes(bytes, into);

    /// <inheritdoc cref="Deserialize{T}(byte[], T)"/>
    public static T Deserialize<T>(string text, T? into = default) => Deserialize(Convert.FromBase64String(text), into);

    public static T Clone<T>(T value) where T : notnull => serializer.DeepClone(value);
}
