using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>
/// The key pairs with which games sign their pictures. Each is one account's, and lives in memory only: a game
/// asks for one before each upload.
/// </summary>
sealed class UploadKeys : Feature
{
    const string AccessKeyLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    const string SecretLetters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+/";
    const string Bucket = "attachments";

    /// <summary>An upload may take a while.</summary>
    static readonly TimeSpan Life = TimeSpan.FromHours(1), LeastLeft = TimeSpan.FromMinutes(30);

    /// <summary>By the id of the account's conversation, which a picture's address names.</summary>
    readonly Dictionary<string, (string Account, UploadKey Key, DateTime Until)> keys = [];

    protected internal override void SetUp(Setup setup) => setup.Hourly(() =>
    {
        foreach (var conversation in keys.Where(entry => entry.Value.Until < Server.Now).Select(static entry => entry.Key).ToArray())
            keys.Remove(conversation);
    });

    /// <returns>Who has signed the request with the conversation's present key, for the bytes that it announces.</returns>
    public Caller? SignerOf(string conversation, WebCall call, string path)
    {
        if (!keys.TryGetValue(conversation, out var own) || own.Until < Server.Now)
            return null;
        if (!DateTime.TryParseExact(Header("x-amz-date"), RequestSigner.Iso8601DateTimeFormat,
            CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time))
            return null;
        var signer = new RequestSigner(own.Key.secret, own.Key.accessKey, PictureStorage.Service, PictureStorage.Region);
        var expected = signer.GetAuthorization(path, time, HostOf(own.Key.bucket), Header("x-amz-content-sha256"));
        return Header("x-amz-acl") == RequestSigner.Access
            && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(Header("Authorization")))
            ? Server.FindPlayer(own.Account) : null;

        string Header(string name) => call.Headers.GetValueOrDefault(name, "");
    }

    static string HostOf(string bucket) => $"{bucket}.{PictureStorage.Service}.{PictureStorage.Domain}";

    [Call(PictureStorage.GetKey)]
    UploadKey Get(Caller player)
    {
        var conversation = HelpDesk.IdOf(player);
        if (keys.TryGetValue(conversation, out var present) && present.Until > Server.Now + LeastLeft)
            return present.Key;
        var key = new UploadKey
        {
            accessKey = RandomNumberGenerator.GetString(AccessKeyLetters, 20),
            secret = RandomNumberGenerator.GetString(SecretLetters, 40),
            bucket = Bucket,
        };
        Server.WhenKept(() => keys[conversation] = (player.Id, key, player.Now + Life));
        return key;
    }
}
