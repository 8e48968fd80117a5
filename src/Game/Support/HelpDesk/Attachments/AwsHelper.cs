namespace Harbinet.Support;

/// <summary>
/// Makes the signed request that stores an object. It is signed for the storage's own name, as storages want it, and sent to the
/// game's server, which is the storage.
/// </summary>
public sealed class AwsHelper(string secret, string accessKey, string service, string? region)
    : RequestSigner(secret, accessKey, service, region)
{
    const string awsEndPoint = PictureStorage.Domain;

    /// <summary>The public address of the object that was prepared last.</summary>
    public string Link { get; set; } = "";

    public static string GetPayloadHash(byte[]? data) => Utils.ToHex(Utils.Hash(data ?? []));

    public WebRequest GetRequest(string bucket, string absolutePath, byte[] data)
    {
        Link = PictureStorage.Address + bucket + absolutePath;
        // One moment for all that is dated.
        var (time, hash) = (Time.UtcNow, GetPayloadHash(data));
        return new WebRequest(Method, Link, data)
            .SetHeader("x-amz-acl", Access)
            .SetHeader("x-amz-content-sha256", hash)
            .SetHeader("x-amz-date", TimeText(time))
            .SetHeader("Authorization", GetAuthorization(absolutePath, time, $"{bucket}.{Service}.{awsEndPoint}", hash));
    }
}
