using Harbinet.Protocol;

namespace Harbinet.Multiplayer;

/// <summary>Tells the server's "no" from a line that has failed, after which another try may succeed.</summary>
static class SocketFailure
{
    public static bool IsRefusal(Exception error) => error is RpcException && !IsOfTheLine(error);

    public static bool IsOfTheLine(Exception error) =>
        error is ServerUnreachableException
            or RpcException { StatusCode: CallFailure.Unauthorized or CallFailure.TooMany or >= CallFailure.Internal };

    /// <summary>For a call that only tidies up what the server drops anyway with the socket.</summary>
    public static async Task Tolerate(Task call, string warning)
    {
        try
        {
            await call;
        }
        catch (Exception error) when (error is RpcException or ServerUnreachableException)
        {
            Log.Warning($"{warning}: {error.Message}");
        }
    }
}
