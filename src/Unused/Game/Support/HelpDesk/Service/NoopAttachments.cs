using Harbinet.Foundation.Async;

namespace Harbinet.Support;

public sealed class NoopUploader : IAttachmentUploader
{
    public Promise<string?> Upload(AttachmentInfo info) => Promise<string?>.Fulfilled("#");
}

public sealed class NoopImagePickerPlugin : IImagePickerPlugin
{
    public Promise<byte[]?> GetImage() => Promise<byte[]?>.Fulfilled([]);
}
