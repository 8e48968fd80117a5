using System.Security.Cryptography;
using System.Text;

namespace Harbinet.Server.Accounts;

/// <summary>What the server hands to a game and wants back unchanged. The key lies in the database, so a restart changes nothing.</summary>
sealed class MigrationSigner(byte[] key)
{
    /// <param name="purpose">A text signed for one is worth nothing for another.</param>
    public string Sign(string purpose, string text) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes($"{purpose}\n{text}")));

    public bool IsGood(string purpose, string? text, string? signature) => text is not null && signature is not null
        && CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(Sign(purpose, text)), Encoding.ASCII.GetBytes(signature));
}

/// <summary>Proves for an hour that somebody has signed in to an earlier account, and with which login.</summary>
sealed class EarlierLogin
{
    const char Separator = '.';

    public string id = "";
    public string authType = "";
    public string socialId = "";
    public DateTime ends;

    public string ToToken(MigrationSigner signer)
    {
        var text = Convert.ToHexStringLower(Encoding.UTF8.GetBytes(RecordJson.Write(this)));
        return text + Separator + signer.Sign("login", text);
    }

    /// <returns>Nothing for a token that has ended or was never given.</returns>
    public static EarlierLogin? Of(string? token, MigrationSigner signer, DateTime now) =>
        token?.Split(Separator) is [var text, var signature] && signer.IsGood("login", text, signature)
        && RecordJson.Read<EarlierLogin>(Encoding.UTF8.GetString(Convert.FromHexString(text))) is var login && login.ends > now
            ? login
            : null;
}
