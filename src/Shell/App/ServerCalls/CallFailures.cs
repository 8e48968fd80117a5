using Harbinet.Protocol;

namespace Zivazo;

/// <summary>How the player hears that a call has failed.</summary>
public static class CallFailures
{
    /// <summary>Another try may succeed: the server has decided nothing.</summary>
    public static bool MayPass(Exception failure) => failure is TimeoutException || Harbinet.Multiplayer.SocketFailure.IsOfTheLine(failure);

    /// <summary>The server has understood, and another try would bring the same answer.</summary>
    public static bool IsRefusal(Exception failure) =>
        failure is ServerErrorException or RpcException { StatusCode: CallFailure.BadRequest or CallFailure.Forbidden };

    /// <summary>The phrase for the player: the server's reason where it has one that everybody understands.</summary>
    public static string TextOf(Exception failure, string key = "RequestError") =>
        failure is RpcException { StatusCode: CallFailure.DiskFull } ? "server_disk_full" : key;

    /// <summary>Says so, unless the server's answer has said why.</summary>
    public static void Tell(Exception failure, string key = "RequestError")
    {
        if (failure is not ServerErrorException { Error.HasToast: true })
            ToastManager.ShowLocalized(TextOf(failure, key), ToastType.Error);
    }

    /// <summary>Tells the player of a failure. The call still fails, so that its cause reaches the log.</summary>
    public static async Task<T> ToastedOnFailure<T>(this Task<T> call)
    {
        try
        {
            return await call;
        }
        catch (Exception error)
        {
            Tell(error);
            throw;
        }
    }
}
