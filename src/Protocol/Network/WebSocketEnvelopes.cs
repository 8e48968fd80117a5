using System.Buffers;
using System.Net.WebSockets;

namespace Harbinet.Protocol;

public static class WebSocketEnvelopes
{
    public const int Short = 4096;

    /// <summary>The next message; null when the other side has closed. A waiting socket holds no buffer.</summary>
    /// <param name="grow">Told how many bytes a message is about to hold, whenever those are more than <see cref="Short"/>.</param>
    /// <exception cref="InvalidDataException">The message is too large, or no envelope.</exception>
    public static async ValueTask<Envelope?> ReceiveEnvelope(
        this WebSocket socket, int largest, CancellationToken cancel, Action<int>? grow = null)
    {
        var part = await socket.ReceiveAsync(Memory<byte>.Empty, cancel).ConfigureAwait(false);
        var (buffer, length) = (ArrayPool<byte>.Shared.Rent(Short), 0);
        try
        {
            while (!part.EndOfMessage)
            {
                if (length == buffer.Length)
                {
                    grow?.Invoke(length * 2);
                    buffer = Doubled(buffer);
                }

                // It fills all that it gets before it notes that the line is alive: on a slow one, more would take longer than a ping may.
                part = await socket.ReceiveAsync(buffer.AsMemory(length, Math.Min(buffer.Length - length, Short)), cancel)
                    .ConfigureAwait(false);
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

    /// <summary>Takes the place of a buffer from the pool.</summary>
    public static byte[] Doubled(byte[] buffer)
    {
        var larger = ArrayPool<byte>.Shared.Rent(buffer.Length * 2);
        buffer.CopyTo(larger, 0);
        ArrayPool<byte>.Shared.Return(buffer);
        return larger;
    }
}
