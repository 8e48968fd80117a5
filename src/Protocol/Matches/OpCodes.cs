using static Harbinet.Protocol.Matches.OpCode.Direction;
using static Harbinet.Protocol.Matches.OpCode.Type;

namespace Harbinet.Protocol.Matches;

/// <summary>The messages of a live match, with what stands at the positions 1, 2 and 3 of their <see cref="SorvelData"/>.</summary>
public static class OpCodes
{
    /// <summary>To its sender: the bytes of a message that was refused.</summary>
    public const int Reject = -1;

    /// <summary>The match has moved; position 0 holds its new id.</summary>
    public const int MatchMigrated = -2;

    /// <summary>A listed match begins. The payload is a <see cref="ListedSeats"/>.</summary>
    public const int MatchStarted = -3;

    /// <summary>A listed match could not be filled; the same payload.</summary>
    public const int MatchmakingFailed = -4;

    /// <summary>Move id, text, Base64 of the move. Reliable.</summary>
    public static readonly OpCode Move = Asked(OpCodeGroup.Move);

    /// <summary>Text, Base64.</summary>
    public static readonly OpCode Chat = Asked(OpCodeGroup.Chat);

    /// <summary>Turn id, seconds. Reliable.</summary>
    public static readonly OpCode Turn = Asked(OpCodeGroup.Turn);

    /// <summary>From the server, every second: turn id, seconds left, the present user ids as JSON.</summary>
    public static readonly OpCode TurnTimer = OpCode.From(OpCodeGroup.TurnTimer, ServerToClient, Response);

    /// <summary>The seconds in which to ask for a rematch. Reliable.</summary>
    public static readonly OpCode EndMatch = Asked(OpCodeGroup.EndMatch);

    /// <summary>The id of the sender's party. Reliable.</summary>
    public static readonly OpCode AskRematch = Asked(OpCodeGroup.AskRematch);

    public static readonly OpCode RematchReady = Asked(OpCodeGroup.RematchReady);

    /// <summary>1 for away, 0 for back.</summary>
    public static readonly OpCode Pause = Asked(OpCodeGroup.Pause);

    public static readonly OpCode Ping = OpCode.From(OpCodeGroup.Ping, ServerToClient, Request);
    public static readonly OpCode Pong = OpCode.From(OpCodeGroup.Ping, ServerToClient, Response);
    public static readonly OpCode Leave = Asked(OpCodeGroup.Leave);

    /// <summary>1, the id of the last move that the sender holds.</summary>
    public static readonly OpCode RestoreMoves = Asked(OpCodeGroup.RestoreMoves);

    static OpCode Asked(OpCodeGroup group) => OpCode.From(group, ClientToServer, Request);
}
