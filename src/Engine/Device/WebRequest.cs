using System.Buffers;
using System.IO.Pipelines;
using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Harbinet.Engine;

/// <summary>
/// One call of a web service. It never throws once it is sent: afterwards <see cref="IsNetworkError"/> says that no
/// answer came, <see cref="IsHttpError"/> that the answer was a refusal. An address that begins with a slash belongs to
/// <see cref="OwnServer"/>, and is asked from the main thread.
/// </summary>
public sealed class WebRequest : IWaitable, IDisposable
{
    /// <summary>In bytes. A server may name a picture that never ends.</summary>
    const int LongestAnswer = 64 << 20;

    static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        ConnectCallback = NearbyGuard.Connect,
        PooledConnectionLifetime = TimeSpan.FromMinutes(2),
        RequestHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
        UseCookies = false,
    })
    { Timeout = System.Threading.Timeout.InfiniteTimeSpan };

    static CancellationTokenSource visit = new();

    readonly CancellationToken visitEnds = visit.Token;
    readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> answerHeaders = new(StringComparer.OrdinalIgnoreCase);
    readonly CancellationTokenSource cancel = new();
    readonly byte[]? body;
    Encoding encoding = Encoding.UTF8;
    Task? sending;
    volatile bool done;

    public WebRequest(string method, string url, byte[]? body = null, string? contentType = null)
    {
        (Method, Url, this.body) = (method, url, body);
        if (!string.IsNullOrEmpty(contentType))
            SetHeader("Content-Type", contentType);
    }

    public sealed record Question(
        string Method, string Target, byte[]? Body, IReadOnlyDictionary<string, string> Headers, Action<float>? Progress);

    public sealed record Reply(int Status, byte[] Body, IReadOnlyDictionary<string, string> Headers);

    /// <summary>The way to the game's own server, which has no address that lasts, and in a test none at all.</summary>
    public static Func<Question, CancellationToken, Task<Reply>>? OwnServer { get; set; }

    public string Method { get; }

    public string Url { get; }

    /// <summary>Seconds until the request gives up; 0 waits for as long as the network does.</summary>
    public double TimeOut { get; set; }

    public bool IsDone => done;

    /// <summary>Hears, on any thread, how much of the answer has arrived, from 0 to 1.</summary>
    public Action<float>? Progress { get; set; }

    /// <summary>0 without an answer.</summary>
    public int StatusCode { get; private set; }

    public byte[] Bytes { get; private set; } = [];

    public string Text => encoding.GetString(Bytes);

    /// <summary>No answer came: <see cref="Error"/> tells why.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>An answer came, with a status of 400 or more.</summary>
    public bool IsHttpError => StatusCode >= 400;

    public bool IsSuccess => done && !IsNetworkError && !IsHttpError;

    /// <summary>Empty when all went well.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Why no answer came.</summary>
    public Exception? Cause { get; private set; }

    public IReadOnlyDictionary<string, string> AnswerHeaders => answerHeaders;

    public static WebRequest Get(string url) => new("GET", url);

    public static WebRequest Post(string url, string text, string? contentType = null) =>
        new("POST", url, Encoding.UTF8.GetBytes(text), contentType);

    public static WebRequest Put(string url, string text, string? contentType = null) =>
        new("PUT", url, Encoding.UTF8.GetBytes(text), contentType);

    public static WebRequest Patch(string url, string text, string? contentType = null) =>
        new("PATCH", url, Encoding.UTF8.GetBytes(text), contentType);

    /// <exception cref="ArgumentException">The name or the value can't stand in a request.</exception>
    public WebRequest SetHeader(string name, string value)
    {
        if (string.IsNullOrEmpty(name) || !name.All(static c => char.IsAsciiLetterOrDigit(c) || "!#$%&'*+-.^_`|~".Contains(c)))
            throw new ArgumentException($"'{name}' is no name for a header.", nameof(name));
        if (value.Any(static c => char.IsControl(c) && c != '\t'))
            throw new ArgumentException($"The header {name} can't hold line breaks or other control characters.", nameof(value));
        headers[name] = value;
        return this;
    }

    /// <summary>Null when the answer has no such header.</summary>
    public string? GetAnswerHeader(string name) => answerHeaders.GetValueOrDefault(name);

    /// <summary>
    /// Aborts all that are under way to other addresses: the game goes on with another server. What the former one has named could still
    /// lead on to machines that <see cref="NearbyGuard"/> has kept from it.
    /// </summary>
    public static void EndVisit()
    {
        visit.Cancel();
        visit = new();
    }

    public WebRequest Send()
    {
        sending ??= Url.StartsWith('/') ? AskOwnServer() : BesideFrames.Run(Run);
        return this;
    }

    /// <summary>Ends a request under way as a network error.</summary>
    public void Abort() => cancel.Cancel();

    /// <summary>For awaiting the answer; sends when that has not happened yet.</summary>
    public Task ToTask() => Send().sending!;

    public void Dispose()
    {
        if (!done)
            cancel.Cancel();
    }

    async Task Run()
    {
        if (TimeOut > 0)
            cancel.CancelAfter(TimeSpan.FromSeconds(TimeOut));
        var started = Environment.TickCount64;
        using var end = visitEnds.Register(Abort);
        try
        {
            using var message = Message();
            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancel.Token)
                .ConfigureAwait(false);
            Bytes = await Read(answer.Content).ConfigureAwait(false);
            foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers))
                answerHeaders[name] = string.Join(", ", values);
            encoding = EncodingOf(answer.Content.Headers.ContentType);
            StatusCode = (int)answer.StatusCode;
            if (IsHttpError)
                Error = $"HTTP/1.1 {StatusCode} {answer.ReasonPhrase}";
        }
        catch (Exception error)
        {
            (IsNetworkError, Cause) = (true, error);
            Error = error is not OperationCanceledException ? error.GetBaseException().Message
                : TimeOut > 0 && Environment.TickCount64 - started >= TimeOut * 1000 - 50 ? "Request timeout"
                : "Request aborted";
        }

        End();
    }

    async Task AskOwnServer()
    {
        try
        {
            var ask = OwnServer ?? throw new InvalidOperationException("The game has no server.");
            var asking = ask(new(Method, Url, body, headers, Progress), cancel.Token);
            if (TimeOut > 0 && await Task.WhenAny(asking, Frames.RealDelay(TimeOut, cancel.Token)) != asking
                && !cancel.IsCancellationRequested)
                throw new TimeoutException("Request timeout");
            var reply = await asking.WaitAsync(cancel.Token);
            foreach (var (name, value) in reply.Headers)
                answerHeaders[name] = value;
            (Bytes, StatusCode) = (reply.Body, reply.Status);
            if (IsHttpError)
                Error = $"HTTP/1.1 {StatusCode} {(HttpStatusCode)StatusCode}";
        }
        catch (Exception error)
        {
            (IsNetworkError, Cause) = (true, error);
            Error = error is OperationCanceledException ? "Request aborted" : error.Message;
        }

        cancel.Cancel();
        End();
    }

    void End()
    {
        done = true;
        World.NeedsDrawing();
    }

    HttpRequestMessage Message()
    {
        var message = new HttpRequestMessage(new HttpMethod(Method), Url);
        if (body is not null)
            message.Content = new ByteArrayContent(body);
        foreach (var (name, value) in headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                (message.Content ??= new ByteArrayContent([])).Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    async Task<byte[]> Read(HttpContent content)
    {
        // An answer that doesn't say its length must still be seen to move.
        var expected = content.Headers.ContentLength ?? LongestAnswer;
        // It keeps what it reads in short pieces: in one array that grows, a long answer takes several times its length.
        var reader = PipeReader.Create(await content.ReadAsStreamAsync(cancel.Token).ConfigureAwait(false));
        try
        {
            while (true)
            {
                var result = await reader.ReadAsync(cancel.Token).ConfigureAwait(false);
                var length = result.Buffer.Length;
                if (length > LongestAnswer)
                    throw new IOException($"The answer is longer than {LongestAnswer >> 20} MB.");
                if (result.IsCompleted)
                    return result.Buffer.ToArray();
                Progress?.Invoke((float)length / expected);
                reader.AdvanceTo(result.Buffer.Start, result.Buffer.End);
            }
        }
        finally
        {
            await reader.CompleteAsync().ConfigureAwait(false);
        }
    }

    static Encoding EncodingOf(MediaTypeHeaderValue? type)
    {
        try
        {
            return type?.CharSet is { Length: > 0 } name ? Encoding.GetEncoding(name.Trim('"')) : Encoding.UTF8;
        }
        catch (ArgumentException)
        {
            return Encoding.UTF8;
        }
    }
}
