using System.Net.WebSockets;
using System.Runtime.CompilerServices;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;

namespace Harbinet.Server.Host;

/// <summary>One player's WebSocket. A client that floods, talks nonsense or doesn't read is cut off alone.</summary>
/// <param name="unread">For what clients have been told and don't read.</param>
sealed class SocketPeer(
    ServerCore core, string address, Allowance allowance, Func<CancellationTokenSource, SharedRoom.Place> placeFor, SharedRoom unread,
    ServerLog log) : IPeer
{
    const int MostWaitingForTheLoop = 16;
    const long MostUnsentCharacters = 4 << 20;

    /// <summary>Most sockets never hold more, and their messages shan't wait for the others' at the shared room.</summary>
    const long FewUnsentCharacters = 64 << 10;

    /// <summary>
    /// Longer messages are written on another thread, and so is the rest of many: a hundred of them would hold up everybody's answers.
    /// </summary>
    const int LongMessage = 8 * 1024;

    const int ManyMessages = 32;

    /// <summary>What a hundred players hear at once is made ready for the wire once.</summary>
    static readonly ConditionalWeakTable<Envelope, byte[]> LongOnes = [];

    /// <summary>Thousands of such lines would keep busy those who serve the others, and drive all else out of the log.</summary>
    static readonly Pace Notes = new(20, TimeSpan.FromSeconds(5));

    // Writing never blocks, and costs less than waking another thread for it.
    readonly Channel<Envelope> outgoing =
        Channel.CreateUnbounded<Envelope>(new() { SingleReader = true, AllowSynchronousContinuations = true });
    readonly TaskCompletionSource<int> admission = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly CancellationTokenSource ending = new();
    SharedRoom.Place? unsentPlace;
    long unsent;

    public string Address => address;

    public async Task Serve(HttpContext context, string? token, CancellationToken stopping)
    {
        core.Open(this, token);
        try
        {
            if (await admission.Task is not StatusCodes.Status101SwitchingProtocols and var refusal)
            {
                context.Response.StatusCode = refusal;
                return;
            }

            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            Gate.LetIn(context);
            using var onStopping = stopping.Register(() => Close(unauthorized: false));
            var writing = Write(socket);
            var farewell = await Read(socket);
            if (farewell is not null)
            {
                if (IsNoted())
                    log.Warning($"A socket from {context.Connection.RemoteIpAddress} was cut off: {farewell.message}");
                Deliver(Envelope.Call("", "", "").Failure(farewell));
            }

            Close(unauthorized: false);
            await writing;
        }
        finally
        {
            core.Close(this);
            await ending.CancelAsync();
            CountUnsent(0);
        }
    }

    public void Accept() => admission.TrySetResult(StatusCodes.Status101SwitchingProtocols);

    public void Deliver(Envelope envelope)
    {
        if (CountUnsent(envelope.Payload.Length) > MostUnsentCharacters)
            Close(unauthorized: false);
        else
            outgoing.Writer.TryWrite(envelope);
    }

    public void Close(bool unauthorized)
    {
        admission.TrySetResult(unauthorized ? CallFailure.Unauthorized : CallFailure.Unavailable);
        if (outgoing.Writer.TryComplete())
            ending.CancelAfter(TimeSpan.FromSeconds(1));
    }

    long CountUnsent(int more)
    {
        lock (outgoing)
        {
            unsent += more;
            if (unsent > FewUnsentCharacters && !ending.IsCancellationRequested)
                (unsentPlace ??= unread.PlaceFor(address, () => ending.CancelAfter(TimeSpan.Zero))).Hold((int)unsent);
            else
                unsentPlace?.Dispose();
            return unsent;
        }
    }

    /// <returns>What the client has done wrong, if that ended it.</returns>
    async Task<CallFailure?> Read(WebSocket socket)
    {
        var room = new SemaphoreSlim(MostWaitingForTheLoop);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ending.Token);
        SharedRoom.Place? place = null;
        try
        {
            while (await socket.ReceiveEnvelope(Envelope.MaxSize, patience.Token, Hold) is { } message)
            {
                place?.Settle();
                patience.CancelAfter(Timeout.InfiniteTimeSpan);
                if (!allowance.Take(message.Payload.Length))
                    return new(CallFailure.TooMany, "Too many messages.");
                await room.WaitAsync(ending.Token);
                var own = Interlocked.Exchange(ref place, null);
                core.Receive(this, message, () =>
                {
                    room.Release();
                    own?.Dispose();
                });
            }
        }
        catch (InvalidDataException error)
        {
            return new(CallFailure.BadRequest, error.Message);
        }
        catch (Exception error) when (IsBreak(error))
        {
            // A departure like any other.
        }
        finally
        {
            place?.Dispose();
        }

        return null;

        void Hold(int bytes)
        {
            if (place is null)
                patience.CancelAfter(FrontDoor.LongestArrival);
            (place ??= placeFor(patience)).Hold(bytes);
        }
    }

    async Task Write(WebSocket socket)
    {
        try
        {
            var written = 0;
            await foreach (var message in outgoing.Reader.ReadAllAsync(ending.Token))
            {
                var isLong = message.Payload.Length > LongMessage;
                if (isLong || ++written % ManyMessages == 0)
                    await Task.Yield();
                var bytes = isLong ? LongOnes.GetValue(message, static message => message.ToBytes()) : message.ToBytes();
                await socket.SendAsync(bytes, WebSocketMessageType.Text, endOfMessage: true, ending.Token);
                CountUnsent(-message.Payload.Length);
            }

            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ending.Token);
        }
        catch (Exception error) when (IsBreak(error))
        {
            await ending.CancelAsync();
            // Its calls may wait for the loop for a while yet, and would keep what nobody reads any more.
            outgoing.Writer.TryComplete();
            while (outgoing.Reader.TryRead(out _)) { }
        }
    }

    static bool IsNoted()
    {
        lock (Notes)
            return Notes.Take(DateTime.UtcNow);
    }

    static bool IsBreak(Exception error) =>
        error is IOException or WebSocketException or OperationCanceledException or ObjectDisposedException;
}
