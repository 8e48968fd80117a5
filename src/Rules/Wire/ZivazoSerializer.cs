using System.Runtime.CompilerServices;
using Google.Protobuf;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// The Protocol Buffers form of moves and states. Moves are what the players of a match send each other; what
/// arrives is either read whole or refused with a <see cref="WireFormatException"/>, and still has to be judged
/// by the validator. It keeps no state: one instance serves everybody.
/// </summary>
public sealed class ZivazoSerializer
{
    /// <summary>Many times the longest real message. It keeps a stranger's bytes from growing into a pile of objects.</summary>
    public const int LongestMessage = 16 * 1024;

    // The keys pick a type's operations and never appear in the bytes; 0 to 10 are taken by the subtypes' bodies.
    static readonly Dictionary<int, (Type Type, Message Message)> messages = new()
    {
        [11] = (typeof(Card), CardMessages.Card),
        [12] = (typeof(GameState), StateMessages.GameState),
        [13] = (typeof(GameAction), MoveMessages.GameAction),
        [14] = (typeof(MatchState), StateMessages.MatchState),
        [15] = (typeof(GameInitializer), StateMessages.GameInitializer),
        [16] = (typeof(GameFinalScore), StateMessages.GameFinalScore),
        [17] = (typeof(SerializedCard), CardMessages.SerializedCard),
        [18] = (typeof(Player), StateMessages.Player),
        [19] = (typeof(Team), StateMessages.Team),
        [20] = (typeof(Zone), StateMessages.Zone),
        [21] = (typeof(GameMode), new EnumMessage<GameMode>()),
        [22] = (typeof(GamePhase), new EnumMessage<GamePhase>()),
        [23] = (typeof(Contract), StateMessages.Contract),
        [24] = (typeof(SetOfDeclarations), CardMessages.SetOfDeclarations),
        [25] = (typeof(Trick), CardMessages.Trick),
        [26] = (typeof(SuitType), new EnumMessage<SuitType>()),
        [27] = (typeof(Declaration), CardMessages.Declaration),
        [28] = (typeof(TargetScoreZivazoCoinche), new EnumMessage<TargetScoreZivazoCoinche>()),
        [29] = (typeof(ContractSuit), new EnumMessage<ContractSuit>()),
        [30] = (typeof(Discard), CardMessages.Discard),
        [31] = (typeof(DeclarationType), new EnumMessage<DeclarationType>()),
    };

    static readonly Dictionary<Type, int> keys = messages
        .SelectMany(entry => entry.Value.Message.Subtypes.Prepend(entry.Value.Type), (entry, type) => (type, entry.Key))
        .ToDictionary(entry => entry.type, entry => entry.Key);

    /// <summary>The key of a type, -1 when it has no message. A move and a zone have the key of their base.</summary>
    public int GetKeyImpl(Type type) => keys.GetValueOrDefault(type, -1);

    public void Serialize(int key, object value, CodedOutputStream writer) => Find(key).Write(value, writer);

    /// <summary>Reads into the given object or a new one, up to the end of the input.</summary>
    public object Deserialize(int key, object? into, CodedInputStream reader)
    {
        try
        {
            return Find(key).Read(into, reader);
        }
        catch (InvalidProtocolBufferException e)
        {
            throw new WireFormatException($"Not a valid {messages[key].Type.Name}: {e.Message}", e);
        }
    }

    public byte[] ToBytes(object value)
    {
        if (GetKeyImpl(value.GetType()) is var key && key < 0)
            throw new WireFormatException($"A {value.GetType().Name} has no form on the wire");
        var bytes = new MemoryStream();
        using (var writer = new CodedOutputStream(bytes, leaveOpen: true))
            Serialize(key, value, writer);
        return bytes.ToArray();
    }

    /// <summary>Reads one message that fills the bytes, into the given object or a new one.</summary>
    public T FromBytes<T>(byte[] bytes, T? into = default)
    {
        if (bytes.Length > LongestMessage)
            throw new WireFormatException($"A message of {bytes.Length} bytes is too long; {LongestMessage} is the limit");
        return Deserialize(GetKeyImpl(typeof(T)), into, new(bytes)) is T value
            ? value
            : throw new WireFormatException($"The message doesn't hold a {typeof(T).Name}");
    }

    public T DeepClone<T>(T value) where T : notnull => FromBytes<T>(ToBytes(value));

    /// <summary>
    /// The first move would load the library, perhaps after an update that was built beside this program has brought another one.
    /// </summary>
#pragma warning disable CA2255 // The game and the server have no call in common that each makes at its start.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void LoadLibrary() => GC.KeepAlive(typeof(CodedInputStream));

    static Message Find(int key) =>
        messages.TryGetValue(key, out var entry) ? entry.Message : throw new WireFormatException($"No message has the key {key}");
}
