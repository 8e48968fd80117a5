namespace Harbinet.Support.BugReport;

/// <summary>Lets the tester choose a picture or a video.</summary>
public sealed class MediaPicker : Component
{
    const int ONE_MB_IN_BYTE = 1048576;
    const int MAX_FILE_SIZE = 99 * ONE_MB_IN_BYTE;
    const float ToastSeconds = 3;

    /// <summary>Where the choice opens.</summary>
    public Transform layer = null!;

    public bool MediaSelectionCompleted { get; private set; } = true;

    public List<AttachmentData>? FilesData { get; private set; }

    public void PickImageOrVideo() => Pick().Forget();

    async Task Pick()
    {
        (MediaSelectionCompleted, FilesData) = (false, null);
        try
        {
            var path = await FilePicker.Open(layer, [.. FilePicker.Pictures, .. FilePicker.Videos]);
            Log.Info("Media path: " + path);
            FilesData = [];
            if (path is null)
                return;
            // Before it is read: nobody knows what somebody takes for a picture.
            if (new FileInfo(path).Length > MAX_FILE_SIZE)
            {
                Log.Error("Media is too large!");
                ToastSender.SendToast("Media is too large!", ToastSeconds);
                return;
            }

            var isVideo = FilePicker.Videos.Contains(Path.GetExtension(path).ToLowerInvariant());
            FilesData.Add(new()
            {
                attachmentType = isVideo ? "video/mp4" : "image/png", fileName = Path.GetFileName(path),
                type = isVideo ? AttachmentType.Video : AttachmentType.Image, filePath = path, file = await File.ReadAllBytesAsync(path),
            });
            Log.Info(isVideo ? "Picked video" : "Picked image");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ToastSender.SendToast(error.Message, ToastSeconds);
        }
        finally
        {
            MediaSelectionCompleted = true;
        }
    }
}

/// <summary>A chosen file in the form.</summary>
public sealed class MediaAttachmentUI : Component
{
    public Image mediaImage = null!;
    public Button deleteMediaButton = null!;

    int _mediaIndex;

    public void AssingMediaIcon(Sprite icon) => mediaImage.Sprite = icon;

    public void AssignMediaIndex(int index) => _mediaIndex = index;

    /// <summary>It is given the place that the file has when the button is pressed.</summary>
    public void AssignDeleteButtonFunction(Action<int> delete) => deleteMediaButton.OnClick.AddListener(() => delete(_mediaIndex));
}

public sealed record MediaIconConfig(Sprite imageIcon, Sprite videoIcon);
