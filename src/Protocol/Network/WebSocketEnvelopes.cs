using System.Buffers;
using System.Net.WebSockets;

namespace Harbinet.Protocol;

public static class WebSocketEnvelopes
{
    /// <summary>The next message; null when the other side has closed. A waiting socket holds no buffer.</summary>
    /// <exception cref="InvalidDataException">The message is too large, or no envelope.</exception>
    public static async ValueTask<Envelope?> ReceiveEnvelope(this WebSocket socket, int largest, CancellationToken cancel)
    {
        var part = await socket.ReceiveAsync(Memory<byte>.Empty, cancel).ConfigureAwait(false);
        var (buffer, length) = (ArrayPool<byte>.Shared.Rent(4096), 0);
        try
        {
            while (!part.EndOfMessage)
            {
                if (length == buffer.Length)
                    buffer = Doubled(buffer);
                part = await socket.ReceiveAsync(buffer.AsMemory(length), cancel).ConfigureAwait(false);
                if ((length += part.Count) > largest)
                    throw new InvalidDataException($"A message has at most {largest} bytes.");
            }

            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            return Envelope.FromBytes(buffer.AsSpan(0, length)) ?? throw new InvalidDataException("The message is no envelope.");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    static byte[] Doubled(byte[] buffer)
    {
        var larger = ArrayPool<byte>.Shared.Rent(buffer.Length * 2);
        buffer.CopyTo(larger, 0);
        ArrayPool<byte>.Shared.Return(buffer);
        return larger;
    }
}
