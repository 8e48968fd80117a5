using System.Globalization;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Support;

/// <summary>Stores a picture for the help desk with a key that the server gives this account for an hour.</summary>
public sealed class ZivazoAttachmentUploader(Component host, string userId, INowProvider nowProvider) : IAttachmentUploader
{
    /// <summary>Nothing when the storage doesn't take it.</summary>
    public Promise<string?> Upload(AttachmentInfo info) =>
        Services.Get<ISorvelClientV2>().RpcAsync<UploadKey>(PictureStorage.GetKey).AsPromise().Then(key =>
        {
            var path = string.Format(CultureInfo.InvariantCulture,
                "/{0}/{1}/{2:yyyyMMdd}/{3}.jpg", PictureStorage.Folder, userId, nowProvider.UtcNow, Guid.NewGuid());
            var signer = new AwsHelper(key.secret, key.accessKey, PictureStorage.Service, PictureStorage.Region);
            var request = signer.GetRequest(key.bucket, path, info.Data);
            return PromiseRoutine.ToPromise(request.Send(), host).Then(() => LinkOf(request, signer.Link));
        });

    static string? LinkOf(WebRequest request, string link)
    {
        Log.Info($"[HelpDesk] RESPONSE CODE {request.StatusCode}");
        Log.Info($"[HelpDesk] RESPONSE Headers {RecordJson.Write(request.AnswerHeaders.ToDictionary())}");
        Log.Info($"[HelpDesk] RESPONSE Text {request.Text}");
        if (request.IsNetworkError)
            Log.Info(request.Error);
        if (request.StatusCode is < 200 or > 299)
            return null;
        Log.Info($"[HelpDesk] uploaded image link: {link}");
        return link;
    }
}
