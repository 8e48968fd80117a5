using System.Buffers;
using System.IO.Pipelines;
using System.Net.Sockets;
using System.Net.WebSockets;

namespace Harbinet.Protocol;

/// <summary>The way to a server over HTTP and a WebSocket.</summary>
public sealed class NetworkLine : IServerLine
{
    public const int DefaultPort = 7350;

    /// <summary>In bytes, for all replies together: twenty endless ones would fill the memory, or the disk.</summary>
    const long MostInMemory = 128 << 20, MostInFiles = 512 << 20;

    /// <summary>For large files on slow lines.</summary>
    static readonly TimeSpan LongestDownload = TimeSpan.FromMinutes(20);

    readonly HomeServer? home;
    readonly Uri? address;
    long inMemory, inFiles;

    NetworkLine(string key, Uri? address, HomeServer? home)
    {
        (Key, this.address, this.home) = (key, address, home);
        Http = new(Handler(Timeout.InfiniteTimeSpan)) { Timeout = TimeSpan.FromMinutes(2) };
        Sockets = new(Handler(TimeSpan.Zero));

        // No redirections: a login goes to this server and to no other.
        SocketsHttpHandler Handler(TimeSpan connectionLifetime) => new()
        {
            UseProxy = !IsLocal, UseCookies = false, AllowAutoRedirect = false, ConnectTimeout = TimeSpan.FromSeconds(10),
            PooledConnectionLifetime = connectionLifetime,
        };
    }

    /// <summary>
    /// In bytes of this program's objects. A server can add to balances, lists and chats without end. Beyond this it counts as out of reach,
    /// until the game has begun anew, here or elsewhere.
    /// </summary>
    public static long MostMemory { get; set; } = long.MaxValue;

    public string Key { get; }

    public bool IsLocal => address?.IsLoopback ?? true;

    internal HttpClient Http { get; }

    internal static bool HasRoom
    {
        get
        {
            if (GC.GetTotalMemory(forceFullCollection: false) < MostMemory)
                return true;
            // Most of it may only be waiting to be collected.
            GC.Collect();
            return GC.GetTotalMemory(forceFullCollection: false) < MostMemory;
        }
    }

    /// <summary>Each takes a new connection: after a change of the network those from before are dead, and nobody says so.</summary>
    internal HttpMessageInvoker Sockets { get; }

    public static NetworkLine ToHome(HomeServer home) => new("home", null, home);

    /// <param name="typed">"host", "host:port" or an address that begins with http:// or https://.</param>
    /// <returns>Null when it is none of these.</returns>
    public static NetworkLine? To(string typed) =>
        // A machine that happens to be called "home" must not be shown the home server's login.
        AddressOf(typed) is { } uri ? new(typed == "home" ? uri.ToString() : typed, uri, null) : null;

    /// <summary>The same for all ways to write it.</summary>
    /// <inheritdoc cref="To"/>
    public static Uri? AddressOf(string typed)
    {
        // It becomes part of the command by which a player invites friends.
        if (!typed.All(static letter => char.IsLetterOrDigit(letter) || ".-_:/[]%".Contains(letter)))
            return null;
        var hasScheme = typed.Contains("://", StringComparison.Ordinal);
        if (!Uri.TryCreate(hasScheme ? typed : "http://" + typed, UriKind.Absolute, out var uri)
            || uri is not { Scheme: "http" or "https", PathAndQuery: "/", UserInfo: "" })
            return null;
        return !hasScheme && uri.IsDefaultPort && !typed.TrimEnd('/').EndsWith(":80", StringComparison.Ordinal)
            ? new UriBuilder(uri) { Port = DefaultPort }.Uri
            : uri;
    }

    public Task<WebReply> Request(WebCall call, CancellationToken cancel = default) =>
        Task.Run(() => Reach(server => Send(call, server, cancel), cancel), cancel);

    public ISocketLine Open(string token, Action? changed = null) => new NetworkSocket(this, token, changed);

    /// <summary>Runs something against the server's address. A home server that is gone, or was just leaving, is started again.</summary>
    internal async Task<T> Reach<T>(Func<Uri, Task<T>> attempt, CancellationToken cancel)
    {
        for (var triesLeft = home is null ? 0 : 1; ; triesLeft--)
        {
            if (!HasRoom)
                throw new ServerUnreachableException($"{Key} has filled the game's memory, and isn't asked any more.");
            var server = address ?? await home!.Find().WaitAsync(cancel).ConfigureAwait(false);
            try
            {
                return await attempt(server).ConfigureAwait(false);
            }
            // A connection that is cut off in its first moment ends with a bare SocketException.
            catch (Exception error) when (error is HttpRequestException or IOException or SocketException or WebSocketException
                || (error is OperationCanceledException && !cancel.IsCancellationRequested))
            {
                home?.Forget(server);
                if (triesLeft == 0)
                    throw new ServerUnreachableException($"The server at {server.Authority} doesn't answer.", error)
                    {
                        Problem = error is HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError }
                            ? ServerProblem.Insecure
                            : ServerProblem.None,
                    };
            }
        }
    }

    async Task<WebReply> Send(WebCall call, Uri server, CancellationToken cancel)
    {
        using var request = new HttpRequestMessage(
            new(call.Method), $"{server.GetLeftPart(UriPartial.Authority)}/{call.Target.TrimStart('/')}");
        if (call.Body is not null)
            request.Content = new ByteArrayContent(call.Body);
        // A large file that the server doesn't want isn't sent.
        request.Headers.ExpectContinue = call.Body?.Length > Envelope.MaxSize;
        foreach (var (name, value) in call.Headers)
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content?.Headers.TryAddWithoutValidation(name, value);

        using var response = await Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel).ConfigureAwait(false);
        var reply = new WebReply((int)response.StatusCode, await Read(response.Content, call, cancel).ConfigureAwait(false));
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            reply.Headers[name] = values.ToString();
        return reply;
    }

    async Task<byte[]> Read(HttpContent content, WebCall call, CancellationToken cancel)
    {
        // The client's own limits have ended with the headers.
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        // Whoever follows its progress notices when it has stalled.
        limit.CancelAfter(call.Progress is null ? Http.Timeout : LongestDownload);
        // A reply that doesn't say its length must still be seen to move.
        var expected = content.Headers.ContentLength ?? call.LongestReply;
        var length = 0L;
        try
        {
            await using var source = await content.ReadAsStreamAsync(limit.Token).ConfigureAwait(false);
            if (call.Into is null)
                return await Collect(source, Hear, limit.Token).ConfigureAwait(false);
            await Save(source, call.Into, Hear, limit.Token).ConfigureAwait(false);
            return [];
        }
        finally
        {
            Count(-length);
        }

        void Hear(long more)
        {
            length += more;
            if (Count(more) > (call.Into is null ? MostInMemory : MostInFiles) || length > call.LongestReply)
                throw new IOException($"The reply is longer than {call.LongestReply >> 20} MB, or one of too many.");
            call.Progress?.Invoke((float)length / expected);
        }

        long Count(long more) => call.Into is null ? Interlocked.Add(ref inMemory, more) : Interlocked.Add(ref inFiles, more);
    }

    /// <summary>Keeps what it reads in short pieces: in one array that grows, a long reply takes several times its length.</summary>
    static async Task<byte[]> Collect(Stream source, Action<long> hear, CancellationToken cancel)
    {
        var reader = PipeReader.Create(source);
        try
        {
            for (var length = 0L; ;)
            {
                var result = await reader.ReadAsync(cancel).ConfigureAwait(false);
                var read = result.Buffer;
                hear(read.Length - length);
                if (result.IsCompleted)
                    return read.ToArray();
                length = read.Length;
                reader.AdvanceTo(read.Start, read.End);
            }
        }
        finally
        {
            await reader.CompleteAsync().ConfigureAwait(false);
        }
    }

    static async Task Save(Stream source, Stream file, Action<long> hear, CancellationToken cancel)
    {
        // A former try may have left something.
        file.SetLength(0);
        var piece = new byte[1 << 16];
        while (await source.ReadAsync(piece, cancel).ConfigureAwait(false) is > 0 and var count)
        {
            hear(count);
            file.Write(piece, 0, count);
        }
    }
}
