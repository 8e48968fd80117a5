using System.Collections.Concurrent;
using Harbinet.Foundation;

namespace Harbinet.Protocol.Matches;

/// <summary>
/// What a match message is: its group times four, plus its direction, plus its type. There is one instance for each value.
/// </summary>
public sealed class OpCode
{
    static readonly ILogger Log = LogManager.GetLogger<OpCode>();
    static readonly ConcurrentDictionary<int, OpCode> Known = [];

    OpCode(int value) => Value = value;

    public enum Direction
    {
        ClientToServer = 0,
        ServerToClient = 2,
    }

    public enum Type
    {
        Request = 0,
        Response = 1,
    }

    public int Value { get; }

    public OpCodeGroup Group => Value >> 2;

    public static implicit operator int(OpCode code) => code.Value;

    public static explicit operator OpCode(int value) => Get(((OpCodeGroup)(value >> 2)).Value * 4 + (value & 3));

    public static explicit operator OpCodeGroup(OpCode code) => code.Group;

    public static OpCode From(OpCodeGroup group, Direction direction, Type type)
    {
        var code = Get(group.Value * 4 + ((int)direction & 2) + ((int)type & 1));
        Log.Verbose("OpCode {0} is group {1}, direction {2}, type {3}", code.Value, group.Value, direction, type);
        return code;
    }

    public static OpCode Get(int value) => Known.GetOrAdd(value, static value => new(value));

    public override string ToString() => $"[OpCode: 0x{Value:X} {Group}]";
}

/// <summary>Four codes that belong together.</summary>
public sealed class OpCodeGroup
{
    static readonly Dictionary<int, OpCodeGroup> Known = [];

    public static readonly OpCodeGroup ServerReady = new(1, nameof(ServerReady));
    public static readonly OpCodeGroup Move = new(2, nameof(Move));
    public static readonly OpCodeGroup Chat = new(3, nameof(Chat));
    public static readonly OpCodeGroup Rejoin = new(4, nameof(Rejoin));
    public static readonly OpCodeGroup Turn = new(5, nameof(Turn));
    public static readonly OpCodeGroup TurnTimer = new(6, nameof(TurnTimer));
    public static readonly OpCodeGroup EndMatch = new(7, nameof(EndMatch));
    public static readonly OpCodeGroup AskRematch = new(8, nameof(AskRematch));
    public static readonly OpCodeGroup RematchTimer = new(9, nameof(RematchTimer));
    public static readonly OpCodeGroup RematchReady = new(10, nameof(RematchReady));
    public static readonly OpCodeGroup Pause = new(11, nameof(Pause));
    public static readonly OpCodeGroup Ping = new(12, nameof(Ping));
    public static readonly OpCodeGroup Leave = new(13, nameof(Leave));
    public static readonly OpCodeGroup RestoreMoves = new(14, nameof(RestoreMoves));
    public static readonly OpCodeGroup MigrateMatch = new(15, nameof(MigrateMatch));
    public static readonly OpCodeGroup Error = new(64, nameof(Error));

    // Without this the groups might not be there yet when the first one is looked up by its number.
    static OpCodeGroup() { }

    OpCodeGroup(int value, string description)
    {
        Value = value;
        Description = description;
        Known[value] = this;
    }

    public int Value { get; }
    public string Description { get; }

    public static implicit operator int(OpCodeGroup group) => group.Value;

    public static implicit operator OpCodeGroup(int value) =>
        Known.GetValueOrDefault(value) ?? throw new ArgumentOutOfRangeException(nameof(value), value, "The groups are 1 to 15, and 64.");

    public override string ToString() => $"[OpCodeGroup: {Description} (0x{Value * 4:X})]";
}
