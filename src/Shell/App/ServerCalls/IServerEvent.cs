namespace Zivazo;

public enum EventState
{
    NotStarted = 0,
    Loading = 1,
    Ended = 2,
}

[Flags]
public enum ServerType
{
    None = 0,
    GamaSerin = 1,
    Backend = 2,
    Test = 3,
}

/// <summary>
/// One typed call of the server: say what follows, then send it. A cancelled call runs no callback, and one whose time is
/// over only <see cref="Catch"/>: whatever a call locks must be freed there as well as in <see cref="Finally"/>.
/// </summary>
public interface IServerEvent<TInput, TOutput> where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    ServerType ServerType { get; }

    EventState EventState { get; }

    /// <param name="timeout">30 seconds unless given; zero or less for no limit.</param>
    void Send(TInput input, TimeSpan? timeout = null);

    void Cancel();

    /// <summary>Also for an answer whose error isn't fatal.</summary>
    IServerEvent<TInput, TOutput> Then(Action<TOutput>? callback);

    /// <summary>The failure has been reported by then.</summary>
    IServerEvent<TInput, TOutput> Catch(Action<Exception>? callback);

    IServerEvent<TInput, TOutput> Finally(Action? callback);

    /// <summary>Unless this is switched off, the screen is blocked during the call.</summary>
    IServerEvent<TInput, TOutput> ShowBlackOverlay(bool show = true);
}

public static class ServerEventEnds
{
    /// <summary>Like <c>Finally</c>, but after a time-out too. It goes after the <c>Catch</c> that it is to follow.</summary>
    public static IServerEvent<TInput, TOutput> Always<TInput, TOutput>(this IServerEvent<TInput, TOutput> call, Action? callback)
        where TInput : BaseDataInput where TOutput : BaseDataOutput
    {
        return call.Catch(EndIfTimedOut).Finally(callback);

        void EndIfTimedOut(Exception error)
        {
            if (error is TimeoutException)
                callback?.Invoke();
        }
    }
}

/// <summary>The server has refused a call with a fatal error. The message is that error as JSON.</summary>
public sealed class ServerErrorException(ServerError error) : Exception(Harbinet.Foundation.RecordJson.Write(error))
{
    public ServerError Error => error;
}
