using System.Buffers;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Harbinet.Server.Accounts;
using Harbinet.Support.BugReport;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Extensions;
using Microsoft.AspNetCore.Http.Features;

namespace Harbinet.Server.Host;

/// <summary>Turns HTTP requests and sockets into the core's inputs.</summary>
sealed class FrontDoor(Task<ServerLoop> opening, ServerSettings settings, CommandDoor commands, ServerLog log, CancellationToken stopping)
{
    const int FewSenders = 10_000;

    /// <summary>
    /// For so much of a message counts what comes from an address. A whole club may be behind it, and whoever starts the game asks for
    /// fifty things.
    /// </summary>
    const double ShareOfAddress = 0.1;

    /// <summary>What a connection takes while its message isn't whole yet.</summary>
    const int BytesOfConnection = 16 << 10;

    /// <summary>So much of a file is under way at once. It also bounds how many are open.</summary>
    const int PieceOfFile = 64 << 10;

    /// <summary>Whoever sends a long message so slowly is cut off.</summary>
    public static readonly TimeSpan LongestArrival = TimeSpan.FromMinutes(1);

    static readonly TimeSpan LongestUpload = TimeSpan.FromMinutes(20);

    readonly Dictionary<string, Allowance> allowances = [];

    /// <summary>For long messages, and all requests with a body, until their turn.</summary>
    readonly SharedRoom longMessages = new(most: 32 << 20, ofAnyLine: 256 << 10);

    /// <summary>
    /// For answers that nobody reads. A line may always have two of the longest, which tell a game its whole configuration.
    /// </summary>
    readonly SharedRoom unread = new(most: 64 << 20, ofAnyLine: 512 << 10);

    int mostSenders = FewSenders;
    long lastVisit = Stopwatch.GetTimestamp();
    int visitors;

    /// <summary>How long no socket has been open and no request under way.</summary>
    public TimeSpan AloneFor => Volatile.Read(ref visitors) > 0 ? TimeSpan.Zero : Stopwatch.GetElapsedTime(Volatile.Read(ref lastVisit));

    public async Task Serve(HttpContext context)
    {
        Interlocked.Increment(ref visitors);
        try
        {
            var core = (await opening).Core;
            var address = LineOf(context.Connection.RemoteIpAddress);
            var head = CallOf(context.Request, null);
            var isFile = core.TakesFile(head);
            // A file isn't counted by its length: what takes files bounds them.
            var (token, length) = (head.BearerToken, isFile ? 0 : LengthOf(context));
            var login = token is null ? null : NameOf(token);
            if (address.Length > 0 && !AllowanceOf(address).Take(length, ShareOfAddress)
                || login is not null && !AllowanceOf(login).Take(length))
                await Send(context, address, TooMany(length));
            else if (context.Request.Path == WebPath.Socket && context.WebSockets.IsWebSocketRequest)
                await new SocketPeer(core, address, AllowanceOf(login ?? address), patience => PlaceFor(address, patience), unread, log)
                    .Serve(context, token, stopping);
            else if (isFile)
                await Send(context, address, await TakeFile(core, head, context, address));
            else
                await Send(context, address, await Ask(core, context, address));
        }
        finally
        {
            Volatile.Write(ref lastVisit, Stopwatch.GetTimestamp());
            Interlocked.Decrement(ref visitors);
        }
    }

    /// <summary>Reading a long body to its end, only to refuse the next one, would be work without end: its line is closed.</summary>
    static WebReply TooMany(long length)
    {
        var refusal = WebReply.Failure(CallFailure.TooMany, "Too many requests.").With("Retry-After", "1");
        return length > WebSocketEnvelopes.Short ? refusal.With("Connection", "close") : refusal;
    }

    /// <summary>
    /// The name by which the limits know a login. A made-up one may be somebody's address, begin like somebody's login, or be as long as
    /// all headers together.
    /// </summary>
    static string NameOf(string token) => Convert.ToHexString(Sessions.Hash(token));

    /// <summary>A body counts as the longest if its length isn't told, and also if that is greater: then it is refused unread.</summary>
    static long LengthOf(HttpContext context) => Math.Min(Envelope.MaxSize, context.Request.ContentLength
        ?? (context.Features.GetRequiredFeature<IHttpRequestBodyDetectionFeature>().CanHaveBody ? Envelope.MaxSize : 0));

    /// <summary>
    /// The name by which the limits know a sender: with IPv6 a home gets at least 256 networks of 2^64 addresses each. Many phones share
    /// the next larger part. Empty for this machine.
    /// </summary>
    public static string LineOf(IPAddress? remote)
    {
        if (remote is null || IPAddress.IsLoopback(remote))
            return "";
        if (remote.IsIPv4MappedToIPv6)
            remote = remote.MapToIPv4();
        if (remote.AddressFamily != AddressFamily.InterNetworkV6)
            return $"{remote}";
        var bytes = remote.GetAddressBytes();
        // The machines of a local network share that part, too, and each can make up addresses without end. By the
        // last byte they are 256 at most.
        Array.Clear(bytes, 7, remote.IsIPv6LinkLocal || remote.IsIPv6UniqueLocal ? 8 : 9);
        return $"{new IPAddress(bytes)}/56";
    }

    /// <param name="patience">Ends what is coming when its place is lost. Lives longer than the place.</param>
    SharedRoom.Place PlaceFor(string address, CancellationTokenSource patience) =>
        longMessages.PlaceFor(address, () => patience.CancelAfter(TimeSpan.Zero), BytesOfConnection);

    async Task<WebReply> Ask(ServerCore core, HttpContext context, string address)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted);
        using var place = PlaceFor(address, patience);
        try
        {
            return await Ask(core, context, address, await ReadBody(context, place, patience));
        }
        catch (BadHttpRequestException error)
        {
            // The reports' queue gives up what is refused with 400, and tries all else again.
            var status = error.StatusCode == CallFailure.TooLarge && BugAddress.Owns(context.Request.Path)
                ? CallFailure.BadRequest
                : error.StatusCode;
            return WebReply.Failure(status, error.Message);
        }
    }

    async Task<WebReply> Ask(ServerCore core, HttpContext context, string address, byte[] body)
    {
        if (context.Request.Path == WebPath.Command)
            return await commands.Serve(core, CallOf(context.Request, body));
        var reply = new TaskCompletionSource<WebReply>(TaskCreationOptions.RunContinuationsAsynchronously);
        core.Serve(CallOf(context.Request, body), address, answer => reply.TrySetResult(answer));
        return await reply.Task.WaitAsync(context.RequestAborted);
    }

    static async Task<byte[]> ReadBody(HttpContext context, SharedRoom.Place place, CancellationTokenSource patience)
    {
        if (LengthOf(context) == 0)
            return [];
        patience.CancelAfter(LongestArrival);
        var (body, length) = (ArrayPool<byte>.Shared.Rent(WebSocketEnvelopes.Short), 0);
        place.Hold(body.Length);
        try
        {
            while (await context.Request.Body.ReadAsync(body.AsMemory(length), patience.Token) is > 0 and var read)
            {
                if ((length += read) < body.Length)
                    continue;
                place.Hold(length * 2);
                body = WebSocketEnvelopes.Doubled(body);
            }

            place.Settle();
            return body[..length];
        }
        catch (OperationCanceledException) when (!context.RequestAborted.IsCancellationRequested)
        {
            throw new BadHttpRequestException("The request came too slowly.", CallFailure.Unavailable);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(body);
        }
    }

    static async Task<WebReply> TakeFile(ServerCore core, WebCall head, HttpContext context, string address)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted);
        patience.CancelAfter(LongestUpload);
        // The length is checked before the first byte is read.
        context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = null;
        return (await core.TakeFile(head, address, context.Request.Body, context.Request.ContentLength, patience.Token))
            .With("Date", DateTime.UtcNow.ToString("R"));
    }

    static WebCall CallOf(HttpRequest request, byte[]? body)
    {
        var call = new WebCall(request.Method, request.GetEncodedPathAndQuery(), body);
        foreach (var (name, values) in request.Headers)
            call.Headers[name] = values.ToString();
        return call;
    }

    async Task Send(HttpContext context, string address, WebReply reply)
    {
        using var place = unread.PlaceFor(address, context.Abort, BytesOfConnection);
        place.Hold(reply.File is null && !reply.IsKept ? reply.Body.Length : PieceOfFile);
        context.Response.StatusCode = reply.Status;
        foreach (var (name, value) in reply.Headers)
            context.Response.Headers[name] = value;
        if (reply.File is { } file)
        {
            context.Response.ContentLength = new FileInfo(file).Length;
            await context.Response.SendFileAsync(file, context.RequestAborted);
            return;
        }

        if (reply.Body.Length == 0)
            return;
        context.Response.ContentLength = reply.Body.Length;
        // As a whole, it would be copied for everybody who is slow to read it.
        for (var at = 0; at < reply.Body.Length; at += PieceOfFile)
            await context.Response.Body.WriteAsync(
                reply.Body.AsMemory(at, Math.Min(PieceOfFile, reply.Body.Length - at)), context.RequestAborted);
    }

    /// <param name="sender">An address or a login: a new socket brings its login no new allowance.</param>
    Allowance AllowanceOf(string sender)
    {
        lock (allowances)
        {
            if (allowances.Count > mostSenders)
                ForgetRested();
            if (!allowances.TryGetValue(sender, out var allowance))
                allowances[sender] = allowance = new(settings.messagesPerSecond);
            return allowance;
        }
    }

    void ForgetRested()
    {
        foreach (var (sender, allowance) in allowances)
            if (allowance.IsRested)
                allowances.Remove(sender);
        mostSenders = Math.Max(FewSenders, allowances.Count * 2);
    }
}
