using System.Text.RegularExpressions;
using Harbinet.Foundation;

namespace Harbinet.Backend;

/// <summary>Calls with records, which leave their traces in the log. A payload is a JSON text, a record or a dictionary.</summary>
public static partial class SorvelClientExtensions
{
    public static Task<RpcAnswer> RpcAsync(
        this ISorvelClientV2 client, string id, object? payload = null, RetryConfiguration? retry = null,
        CancellationToken cancellation = default)
    {
        var json = CallLog.JsonOf(payload);
        return CallLog.Around(id, json, () => client.Call(id, json, retry, cancellation));
    }

    public static async Task<T> RpcAsync<T>(
        this ISorvelClientV2 client, string id, object? payload = null, RetryConfiguration? retry = null,
        CancellationToken cancellation = default) =>
        (await client.RpcAsync(id, payload, retry, cancellation)).Read<T>();

    public static Task<T> RpcAsyncDict<T>(this ISorvelClientV2 client, string id, Dictionary<string, object> payload) =>
        client.RpcAsync<T>(id, payload);

    public static Task<T> RpcAsyncDict<T>(this ISorvelClient client, string id, Dictionary<string, object> payload) =>
        client.RpcAsync<Dictionary<string, object>, T>(id, payload);

    /// <summary>For a call whose answer tells nothing.</summary>
    public static Task RpcAsync(this ISorvelClient client, string id, object payload) => client.RpcAsync(id, CallLog.JsonOf(payload));
}

static partial class CallLog
{
    const string Sender = "SORVEL";

    /// <summary>A catalogue's worth of configuration would bury the rest of the log.</summary>
    const int LongestAnswer = 2000;

    public static string JsonOf(object? payload) => payload switch
    {
        null => "{}",
        string json => json,
        _ => RecordJson.Write(payload),
    };

    public static async Task<RpcAnswer> Around(string id, string json, Func<Task<RpcAnswer>> call)
    {
        Log.Info($"{Sender} SEND: id:{id} {json}");
        var answer = await call();
        Log.Info($"{Sender} RECV: id:{id} {Printable(answer.Payload.Length > LongestAnswer ? answer.Payload[..LongestAnswer] + "…" : answer.Payload)}");
        return answer;
    }

    /// <summary>An answer without the keys and passwords that a few of them bring.</summary>
    public static string Printable(string answer) => Secrets.Replace(answer, "\"$1\":\"…\"");

    // One that was cut off has no end.
    [GeneratedRegex("""
        "(adminPassword|accessKey|secret)"\s*:\s*"(?:[^"\\]|\\.)*"?
        """)]
    private static partial Regex Secrets { get; }
}
