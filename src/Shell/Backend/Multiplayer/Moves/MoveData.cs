/*
 * Defines the payload of a move and the kinds built on it: game actions, which carry an id for
 * their order, and chat, which has none. The values are set once, in the constructor. The implicit
 * conversions let a caller pass plain text or bytes where a move is expected.
 */
namespace Harbinet.Multiplayer;

/// <summary>What a move carries over the wire: text, bytes or both.</summary>
public class MoveData(string? text, byte[]? binary)
{
    public MoveData(byte[] binary) : this(null, binary) { }

    public string? Text { get; } = text;
    public byte[]? Binary { get; } = binary;
    /// <summary>
    /// Empty text counts as none, whereas an empty array still counts as binary.
    /// </summary>
    public bool IsText => !string.IsNullOrEmpty(Text);
    public bool IsBinary => Binary is not null;
    public int BinaryLength => Binary?.Length ?? 0;

    public static implicit operator MoveData(string text) => new(text, null);

    public static implicit operator MoveData(byte[] binary) => new(binary);

    public override string ToString() => $"[MoveData: Text: {Text ?? "(null)"}, Binary Length: {BinaryLength}]";
}

/// <summary>A move with its sender, who is only known once it has arrived.</summary>
public class Move(string? text, byte[]? binary, Player? sender) : MoveData(text, binary)
{
    public Player? Sender { get; } = sender;
}

public sealed class GameActionMove(int id, string? text, byte[]? binary, Player? sender) : Move(text, binary, sender)
{
    public int Id { get; } = id;

    public override string ToString() =>
        $"[GameActionMove {Id} by {Sender?.PlayerId}, Text: {Text ?? "(null)"}, Binary Length: {BinaryLength}]";
}

public sealed class ChatMove(string? text, byte[]? binary, Player? sender) : Move(text, binary, sender)
{
    /// <summary>
    /// Needed besides the inherited conversion, which yields only a MoveData. The sender is null,
    /// as on any outgoing chat built this way.
    /// </summary>
    public static implicit operator ChatMove(string text) => new(text, null, null);

    public static implicit operator ChatMove(byte[] binary) => new(null, binary, null);

    public override string ToString() => $"[ChatMove by {Sender?.PlayerId}, Text: {Text ?? "(null)"}, Binary Length: {BinaryLength}]";
}
