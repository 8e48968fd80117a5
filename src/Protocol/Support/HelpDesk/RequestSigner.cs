using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Harbinet.Support;

/// <summary>Signs the storing of an object. Both sides work the signature out: the game to send it, the server to compare.</summary>
public class RequestSigner(string secretAccessKey, string accessKeyId, string service, string? region = null)
{
    public const string Iso8601DateTimeFormat = "yyyyMMddTHHmmssZ";
    public const string Iso8601DateFormat = "yyyyMMdd";
    public const string Method = "PUT";
    public const string Access = "public-read";

    protected const string Algorithm = "AWS4-HMAC-SHA256";

    const string Request = "aws4_request";

    public static readonly string[] SignedHeaders = ["host", "x-amz-acl", "x-amz-content-sha256", "x-amz-date"];

    protected string Service => service;

    protected string Region { get; } = region ?? "us-west-2";

    public static string TimeText(DateTime time) => time.ToString(Iso8601DateTimeFormat, CultureInfo.InvariantCulture);

    public static string GetCanonicalHeaders(string host, string contentHash, string time, string access) =>
        $"host:{host}\nx-amz-acl:{access}\nx-amz-content-sha256:{contentHash}\nx-amz-date:{time}\n";

    public static string GetCanonicalRequest(
        string method, string path, IEnumerable<string> signedHeaders, string canonicalHeaders, string contentHash) =>
        string.Join('\n', method, path, "", canonicalHeaders,
            string.Join(';', signedHeaders.Select(static name => name.Trim().ToLowerInvariant()).Order(StringComparer.Ordinal)),
            contentHash);

    public string GetStringToSign(DateTime time, string canonicalRequest) =>
        string.Join(
            '\n', Algorithm, TimeText(time), $"{DateText(time)}/{Region}/{service}/{Request}", Utils.ToHex(Utils.Hash(canonicalRequest)));

    public byte[] GetSigningKey(DateTime time)
    {
        var key = Utils.GetKeyedHash("AWS4" + secretAccessKey, DateText(time));
        foreach (var step in (string[])[Region, service, Request])
            key = Utils.GetKeyedHash(key, step);
        return key;
    }

    public string GetSignature(DateTime time, string stringToSign) => Utils.ToHex(Utils.GetKeyedHash(GetSigningKey(time), stringToSign));

    /// <summary>The value of the header "Authorization".</summary>
    public string GetAuthorization(string path, DateTime time, string host, string contentHash)
    {
        var headers = GetCanonicalHeaders(host, contentHash, TimeText(time), Access);
        var signature = GetSignature(time, GetStringToSign(time, GetCanonicalRequest(Method, path, SignedHeaders, headers, contentHash)));
        return $"{Algorithm} Credential={accessKeyId}/{DateText(time)}/{Region}/{service}/{Request},"
            + $"SignedHeaders={string.Join(';', SignedHeaders)},Signature={signature}";
    }

    static string DateText(DateTime time) => time.ToString(Iso8601DateFormat, CultureInfo.InvariantCulture);

    public static class Utils
    {
        const string Unescaped = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_.~";

        public static byte[] Hash(byte[] bytes) => SHA256.HashData(bytes);

        public static byte[] Hash(string text) => Hash(Encoding.UTF8.GetBytes(text));

        public static string ToHex(byte[] bytes) => Convert.ToHexStringLower(bytes);

        public static byte[] GetKeyedHash(byte[] key, string text) => HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text));

        public static byte[] GetKeyedHash(string key, string text) => GetKeyedHash(Encoding.UTF8.GetBytes(key), text);

        public static string UrlEncode(string text) => string.Concat(Encoding.UTF8.GetBytes(text).Select(static unit =>
            Unescaped.Contains((char)unit) ? ((char)unit).ToString() : $"%{unit:X2}"));
    }
}
