using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Harbinet.Server.Host;

/// <summary>
/// Lets commands into a running server. Coming from this machine proves nothing, since a proxy's visitors do too; being able
/// to read the key in the server's folder does. There is another key after each start.
/// </summary>
sealed class CommandDoor(string folder)
{
    const string KeyFile = "command-key";
    const int Refused = 422;

    readonly byte[] key = Encoding.ASCII.GetBytes(MakeKey(Path.Combine(folder, KeyFile)));

    /// <summary>What the server answered, on the other side of the door.</summary>
    /// <exception cref="IOException">The server is just leaving, or has another key by now.</exception>
    public static async Task<(string Text, bool IsDone)> Ask(Uri server, string folder, CommandRequest command)
    {
        var secret = await File.ReadAllTextAsync(Path.Combine(folder, KeyFile));
        // The address comes from the same folder, and a certificate names the machine as others call it.
        using var handler =
            new HttpClientHandler { UseProxy = false, ServerCertificateCustomValidationCallback = (_, _, _, _) => server.IsLoopback };
        using var client = new HttpClient(handler) { Timeout = TimeSpan.FromSeconds(30) };
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(server, WebPath.Command))
        {
            Headers = { Authorization = new("Bearer", secret) },
            Content = new StringContent(RecordJson.Write(command)),
        };
        try
        {
            using var response = await client.SendAsync(request);
            var text = await response.Content.ReadAsStringAsync();
            return (int)response.StatusCode switch
            {
                StatusCodes.Status200OK => (text, true),
                Refused => (text, false),
                _ => throw new IOException($"The server answered with status {(int)response.StatusCode}."),
            };
        }
        catch (Exception error) when (error is HttpRequestException or SocketException)
        {
            throw new IOException(error.Message, error);
        }
    }

    public async Task<WebReply> Serve(ServerCore core, WebCall call)
    {
        if (call.Method != "POST" || !CryptographicOperations.FixedTimeEquals(key, Encoding.ASCII.GetBytes(call.BearerToken ?? "")))
            return WebReply.Failure(CallFailure.NotFound, "There is nothing at this address.");
        var reply = new TaskCompletionSource<WebReply>(TaskCreationOptions.RunContinuationsAsynchronously);
        core.Command(
            RecordJson.Read<CommandRequest>(call.Text), (text, isDone) => reply.TrySetResult(WebReply.Plain(text, isDone ? 200 : Refused)));
        return await reply.Task;
    }

    static string MakeKey(string path)
    {
        var secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        // A file that exists would keep the rights that it has.
        File.Delete(path);
        using var file = new StreamWriter(path, options);
        file.Write(secret);
        return secret;
    }
}
