using Harbinet.Foundation;

namespace Zivazo;

/// <summary>Makes the typed calls of the game's server.</summary>
public static class ServerEventHandler
{
    /// <summary>Takes a call's name and its request as JSON and brings the answer. Without it every call fails.</summary>
    public static Func<string, string, Task<string>>? Server { get; set; }

    public static ServerEvent<TInput, TOutput> GetEvent<TInput, TOutput>() where TInput : BaseDataInput where TOutput : BaseDataOutput => new();
}

/// <summary>
/// One call: say what follows, then send it. Either the success or the failure is told, on the main thread. A failure that
/// nobody catches is reported.
/// </summary>
public sealed class ServerEvent<TInput, TOutput> where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    static readonly TimeSpan DefaultTimeOut = TimeSpan.FromSeconds(30);

    Action<TOutput>? then;
    Action<Exception>? caught;

    public ServerEvent<TInput, TOutput> Then(Action<TOutput> callback)
    {
        then += callback;
        return this;
    }

    public ServerEvent<TInput, TOutput> Catch(Action<Exception> callback)
    {
        caught += callback;
        return this;
    }

    public async void Send(TInput input, TimeSpan? timeOut = null)
    {
        try
        {
            var server = ServerEventHandler.Server ?? throw new InvalidOperationException($"There is no server to send {input.EventName} to.");
            var answer = await server(input.EventName, input.Json).WaitAsync(timeOut ?? DefaultTimeOut);
            then?.Invoke(BaseDataOutput.Read<TOutput>(answer));
        }
        catch (Exception error)
        {
            ExceptionHandler.Guard(() => (caught ?? ExceptionHandler.HandleException)(error));
        }
    }
}
