using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>The answer to a call, as its text.</summary>
public sealed record RpcAnswer(string Payload)
{
    /// <summary>An empty text counts as an answer without content. A <see cref="BaseDataOutput"/> gets its dictionary too.</summary>
    public T Read<T>()
    {
        var json = string.IsNullOrEmpty(Payload) ? "{}" : Payload;
        var record = RecordJson.Read<T>(json);
        if (record is BaseDataOutput output)
            output.BaseDictionary = RecordJson.Parse(json) as Dictionary<string, object?>;
        return record;
    }
}

/// <summary>
/// How often a call is sent again when the server can't be reached or is in trouble; each wait is twice the one before. A
/// call keeps its id, so the server carries it out once.
/// </summary>
/// <param name="Listener">Hears the number of each retry before it is made.</param>
public sealed record RetryConfiguration(int BaseDelayMs, int MaxAttempts, Action<int>? Listener = null)
{
    const int LongestDelayMs = 30_000;

    /// <summary>
    /// Some fifteen seconds for what can't be sent: enough for a server to start again, and over before a server event's time is.
    /// </summary>
    public static readonly RetryConfiguration Default = new(500, 5);

    public static readonly RetryConfiguration None = new(0, 0);

    /// <summary>In seconds, after so many retries.</summary>
    public double DelayAfter(int retries) => Math.Min(BaseDelayMs * Math.Pow(2, retries), LongestDelayMs) / 1000;
}

/// <summary>The server has not carried out a call. A feature's refusal is none: that is an answer with an "error".</summary>
public class RpcException(string message, int statusCode = 0, Exception? inner = null) : Exception(message, inner)
{
    internal RpcException(CallFailure failure) : this(failure.message, failure.status) { }

    /// <summary>As in HTTP; 0 where the server has said nothing.</summary>
    public int StatusCode => statusCode;
}

/// <summary>The server makes no more players for this address within the hour.</summary>
public sealed class TooManyNewPlayersException(RpcException refusal) : RpcException(refusal.Message, refusal.StatusCode, refusal);

/// <summary>Takes remarks about calls that went wrong.</summary>
public interface IRpcLogger
{
    void LogEvent(string format, params object[] args);

    void LogException(Exception exception, string format, params object[] args);

    void LogRpcEvent(string rpcId, string format, params object[] args);

    void LogRpcException(string rpcId, Exception exception, string format, params object[] args);
}
