using System.Security.Cryptography;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>Signs in with a secret that only this profile knows, another for each server. The device's id would not do: it travels.</summary>
public sealed class DeviceAuthenticationProvider(ISorvelClientV2 client) : IAuthenticationProvider
{
    public const string Name = Identity.Device;

    const int SecretLength = 64;

    public string AccountType => Name;

    public bool MustDisconnectDevice => false;

    public Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction =>
        (session, secret, retry, cancellation) =>
            client.CallAs(session, AccountCall.Link, RecordJson.Write(new Identity(Name, secret)), null, retry, cancellation);

    public async Task<IAuthenticationHandle> Authenticate(params string[] parameters)
    {
        var secret = ReadSecret();
        return new Handle(client, this, secret) { Session = await client.SignIn(new(Name, secret), create: false) };
    }

    /// <summary>Not among the preferences: clearing those must not lose the account.</summary>
    static string ReadSecret()
    {
        var path = Path.Combine(ChosenServer.DataFolder, "device-secret");
        if (!File.Exists(path))
            PrivateFile.Write(path, System.Text.Encoding.ASCII.GetBytes(RandomNumberGenerator.GetHexString(SecretLength)));
        return File.ReadAllText(path).Trim();
    }

    sealed class Handle(ISorvelClientV2 client, IAuthenticationProvider provider, string secret) : AbstractAuthenticationHandle(client, provider)
    {
        public override string Token => secret;

        /// <summary>Names the secret without giving it away.</summary>
        public override string SocialId =>
            Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(secret)))[..16];
    }
}
