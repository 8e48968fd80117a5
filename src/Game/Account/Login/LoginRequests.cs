using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>The login sheet's way to the server.</summary>
static class LoginRequests
{
    const double PatienceSeconds = 20;

    /// <summary>Either a grant, or the server's refusal. Status 0 stands for no answer at all.</summary>
    public static async Task<(LoginGrant? Grant, LoginRefusal? Refusal)> Send(string path, string name, string password)
    {
        var key = Services.Get<ISorvelConnectionDatabase>().CurrentParameterSet.serverKey;
        using var cancel = new CancellationTokenSource();
        try
        {
            var request = ChosenServer.Request(
                WebCall.Post(path, RecordJson.Write(new LoginRequest(name, password, key))), cancel.Token);
            var isLate = await Task.WhenAny(request, Frames.RealDelay(PatienceSeconds, cancel.Token)) != request;
            if (isLate)
                return (null, new(0, "The server does not answer."));
            var reply = await request;
            return reply.IsSuccess
                ? (RecordJson.Read<LoginGrant>(reply.Text), null)
                : (null, RecordJson.Read<LoginRefusal>(reply.Text) with { status = reply.Status });
        }
        catch (Exception error) when (error is ServerUnreachableException or System.Text.Json.JsonException)
        {
            return (null, new(0, error.Message));
        }
        finally
        {
            cancel.Cancel();
        }
    }
}
