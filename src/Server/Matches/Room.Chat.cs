using System.Buffers.Binary;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Players;
using Harbinet.Support;

namespace Harbinet.Server.Matches;

/// <summary>At the table players say nothing but emoji that they own.</summary>
sealed partial class Room
{
    /// <summary>The version of the format, which nobody reads, and the emoji's number.</summary>
    const int EmojiLength = sizeof(short) + sizeof(int);

    void TakeChat(Seat sender, SorvelData payload)
    {
        Span<byte> emoji = stackalloc byte[EmojiLength];
        if (payload.GetString(1) is { Length: > 0 } || payload.GetString(2) is not { } base64
            || !Convert.TryFromBase64String(base64, emoji, out var length) || length != EmojiLength)
            return;
        if (server.Player(sender.userId).IsBannedFrom(BanType.Chat))
            return;
        var number = BinaryPrimitives.ReadInt32LittleEndian(emoji[sizeof(short)..]);
        if (server.Feature<EmojiCollections>().Owns(server.Player(sender.userId), number) && sender.Chat.Take(server.Now))
            // Written anew, so that nothing else travels along.
            Relay(
                Message(OpCodes.Chat, new SorvelData().SetString(1, null).SetString(2, Convert.ToBase64String(emoji)).ToString()!, sender));
    }
}
