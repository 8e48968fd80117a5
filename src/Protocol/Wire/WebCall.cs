using System.Text;
using Harbinet.Foundation;

namespace Harbinet.Protocol;

/// <summary>An HTTP request to our server.</summary>
/// <param name="Target">Path and query, beginning with a slash.</param>
public sealed record WebCall(string Method, string Target, byte[]? Body = null)
{
    public const int LongestFile = 64 << 20;

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Hears, on any thread, how much of the reply has arrived, from 0 to 1.</summary>
    public Action<float>? Progress { get; init; }

    /// <summary>Takes the reply's body, which then needs no room in memory. Whoever gives it closes it.</summary>
    public Stream? Into { get; init; }

    /// <summary>In bytes; more is not read. Only pictures and packs come near to this.</summary>
    public int LongestReply { get; init; } = 4 << 20;

    public string Path => Target.Split('?', 2)[0];

    public string Text => Encoding.UTF8.GetString(Body ?? []);

    public string? BearerToken =>
        Headers.GetValueOrDefault("Authorization") is { } value && value.StartsWith("Bearer ", StringComparison.Ordinal)
            ? value[7..]
            : null;

    public static WebCall Get(string target) => new("GET", target);

    public static WebCall Post(string target, string json) =>
        new WebCall("POST", target, Encoding.UTF8.GetBytes(json)).With("Content-Type", "application/json");

    /// <summary>
    /// A call without a login, or with another than the socket's. A reply other than 200 holds a <see cref="CallFailure"/>.
    /// </summary>
    public static WebCall ToCall(Envelope call, string? token)
    {
        var request = Post(WebPath.Call + Uri.EscapeDataString(call.Name), call.Payload).With(WebPath.CallIdHeader, call.Id);
        return token is null ? request : request.With("Authorization", "Bearer " + token);
    }

    public WebCall With(string header, string value)
    {
        Headers[header] = value;
        return this;
    }

    public string? Query(string name) => System.Web.HttpUtility.ParseQueryString(Target.Split('?', 2) is [_, var query] ? query : "")[name];
}

public sealed record WebReply(int Status, byte[] Body)
{
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The path of a file that takes the body's place, on the server's side.</summary>
    public string? File { get; init; }

    /// <summary>The server has the body in its memory anyway: whoever is slow to read it takes no room with it.</summary>
    public bool IsKept { get; init; }

    public bool IsSuccess => Status is >= 200 and < 300;

    public string Text => Encoding.UTF8.GetString(Body);

    public static WebReply Bytes(byte[] body, string contentType, int status = 200) =>
        new WebReply(status, body).With("Content-Type", contentType);

    /// <exception cref="FileNotFoundException">It would be sent too late for the log to say so.</exception>
    public static WebReply OfFile(string path) => System.IO.File.Exists(path)
        ? new(200, []) { File = path }
        : throw new FileNotFoundException($"{path} has gone since the start.");

    public static WebReply Plain(string text, int status = 200) => Bytes(Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8", status);

    public static WebReply JsonText(string json, int status = 200) =>
        Bytes(Encoding.UTF8.GetBytes(json), "application/json; charset=utf-8", status);

    public static WebReply Json(object record, int status = 200) => JsonText(RecordJson.WriteSet(record), status);

    public static WebReply Failure(int status, string message) => Json(new CallFailure(status, message), status);

    public WebReply With(string header, string value)
    {
        Headers[header] = value;
        return this;
    }
}

/// <summary>The server's own addresses; the web services of the features name theirs.</summary>
public static class WebPath
{
    /// <summary>
    /// POST a <see cref="SignInRequest"/> for a <see cref="SessionGrant"/>; 404 when nobody is found and none was to be made, 401
    /// when the proof is worth nothing.
    /// </summary>
    public const string SignIn = "/v1/sign-in";

    /// <summary>POST a <see cref="RefreshRequest"/> for a new <see cref="SessionGrant"/>; 401 when the refresh token has expired.</summary>
    public const string Refresh = "/v1/refresh";

    public const string Call = "/v1/call/";
    public const string Socket = "/v1/socket";

    /// <summary>
    /// Answers 200, with the server's time in <see cref="ExactDateHeader"/>. Every reply tells it in whole seconds, in "Date".
    /// </summary>
    public const string Health = "/v1/health";

    /// <summary>POST what whoever runs the server has typed, with the key from the server's folder.</summary>
    public const string Command = "/v1/command";

    public const string CallIdHeader = "X-Call-Id";
    public const string ExactDateHeader = "X-Exact-Date";
}
