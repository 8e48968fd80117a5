using Harbinet.Protocol;

namespace Harbinet.App;

public static class ServerLineExtension
{
    /// <summary>Asks one of the server's web services. Null when no answer has come within so many seconds of game time.</summary>
    /// <param name="owner">Once it is destroyed, nobody hears of the answer.</param>
    /// <exception cref="ServerUnreachableException">The server can't be reached.</exception>
    public static Task<WebReply?> Request(this IServerLine line, WebCall call, double seconds, EngineObject owner)
    {
        var deadline = Time.Now + seconds;
        return line.Request(call, () => Time.Now > deadline, owner);
    }

    /// <summary>The same, with a limit that is asked once a frame.</summary>
    public static async Task<WebReply?> Request(this IServerLine line, WebCall call, Func<bool> hasRunOut, EngineObject? owner)
    {
        var cancel = new CancellationTokenSource();
        var request = line.Request(call, cancel.Token);
        await Frames.Until(() => request.IsCompleted || hasRunOut(), owner);
        if (request.IsCompleted)
            return await request;
        cancel.Cancel();
        return null;
    }
}
