using System.Security.Cryptography;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>The game can't keep its files, most likely because the disk is full.</summary>
public sealed class UnusableProfileException(string folder, Exception cause)
    : IOException($"Nothing can be kept in {folder}: {cause.Message}", cause)
{
    public string Folder => folder;
}

/// <summary>
/// Signs in with a secret that only this profile knows, another for each server. The device's id would not do: it travels.
/// </summary>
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

    /// <summary>A secret that was damaged lies here, and its account can only be reached by a login or a code.</summary>
    public static bool HasLostSecret => File.Exists(DamagedPath);

    /// <summary>Not among the preferences: clearing those must not lose the account.</summary>
    static string SecretPath => Path.Combine(ChosenServer.DataFolder, "device-secret");

    static string DamagedPath => SecretPath + ".damaged";

    static string ReadSecret()
    {
        try
        {
            if (File.Exists(SecretPath) && File.ReadAllText(SecretPath).Trim() is var known)
            {
                if (known.Length == SecretLength && known.All(char.IsAsciiHexDigit))
                    return known;
                File.Move(SecretPath, DamagedPath, overwrite: true);
                Log.Warning($"The secret in {SecretPath} is damaged, so this device is a new one to the server. The file is kept as {DamagedPath}.");
            }

            var secret = RandomNumberGenerator.GetHexString(SecretLength);
            // Without it nobody can play, so a slow virus scanner may take its time.
            PrivateFile.Write(SecretPath, System.Text.Encoding.ASCII.GetBytes(secret), patience: 3);
            return secret;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // An account that the next start can't find again would be lost.
            throw new UnusableProfileException(ChosenServer.DataFolder, error);
        }
    }

    sealed class Handle(ISorvelClientV2 client, IAuthenticationProvider provider, string secret)
        : AbstractAuthenticationHandle(client, provider)
    {
        public override string Token => secret;

        /// <summary>Names the secret without giving it away.</summary>
        public override string SocialId =>
            Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(secret)))[..16];
    }
}
