using Harbinet.Foundation.Async;
using Harbinet.Players;

namespace Harbinet.Support;

/// <summary>
/// Lets the player choose a file of the device, beginning among the pictures. Many machines have no such dialog of their own.
/// </summary>
public sealed class FilePicker : Component
{
    public static readonly string[] Pictures = [".png", ".jpg", ".jpeg", ".webp"], Videos = [".mp4", ".webm", ".mkv", ".mov", ".avi"];

    const int MostShown = 200;
    const float RowHeight = 100;

    readonly TaskCompletionSource<string?> choice = new();
    string[] endings = [];
    string folder = "";
    TextLabel place = null!;
    Transform list = null!;
    ScrollRect scroll = null!;
    Popup popup = null!;

    /// <summary>Where the last file was.</summary>
    internal static string? LastFolder { get; set; }

    static FilePicker() => World.Emptied += static () => LastFolder = null;

    /// <param name="layer">Where popups of the screen lie.</param>
    /// <returns>Nothing when the player has chosen none.</returns>
    public static Task<string?> Open(Transform layer, params string[] endings)
    {
        FilePicker picker = null!;
        var shown = Popup.Open(layer, "file picker", static () => new PopupShape(new Vector2(980, 1240)),
            Driven<FilePicker>(it => (picker = it).Build()), dismissed: () => picker.End(null));
        (picker.popup, picker.endings) = (shown, endings);
        picker.Show(Directory.Exists(LastFolder) ? LastFolder : FirstFolder());
        return picker.choice.Task;
    }

    protected override void OnDestroy() => choice.TrySetResult(null);

    static string FirstFolder()
    {
        var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
        return Directory.Exists(pictures) ? pictures : Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
    }

    Element Build() => PopupPanel("picker_title".GetLocalization(), () => End(null), false,
        Area(
            RoundButton("cream", "glyphs/up", GoUp, Theme.TouchTarget).Named("folder up").At(new Vector2(0, 0.5f), 42),
            Text("", 30, Theme.Muted, align: TextAlignment.CapitalLeft).Verbatim().Fill(110).Out<TextLabel>(label => place = label)
        ).Top(90, 90, 50),
        ScrollView(Axis.Vertical, 12).Out<ScrollRect>(it => (scroll, list) = (it, it.Content!)).WithScrollbar().Fill(44, 50, 34, 200));

    void GoUp()
    {
        if (Path.GetDirectoryName(folder) is { } parent)
            Show(parent);
        else if (DriveInfo.GetDrives() is { Length: > 1 } drives && OperatingSystem.IsWindows())
            Fill(folder, [.. drives.Select(drive => Row("icons/folder", drive.Name, () => Show(drive.Name)))]);
    }

    void Show(string wanted)
    {
        List<Element> rows;
        try
        {
            var entries = new DirectoryInfo(wanted).EnumerateFileSystemInfos("*", new EnumerationOptions
            {
                AttributesToSkip = FileAttributes.Hidden | FileAttributes.System,
                IgnoreInaccessible = false,
            }).ToArray();
            rows =
            [
                .. entries.OfType<DirectoryInfo>().OrderBy(static entry => entry.Name, StringComparer.CurrentCultureIgnoreCase)
                    .Take(MostShown).Select(entry => Row("icons/folder", entry.Name, () => Show(entry.FullName))),
                .. entries.OfType<FileInfo>().Where(file => endings.Contains(file.Extension.ToLowerInvariant()))
                    .OrderByDescending(static file => file.LastWriteTimeUtc).Take(MostShown)
                    .Select(file => Row(Videos.Contains(file.Extension.ToLowerInvariant()) ? "icons/file-video" : "icons/file-picture",
                        file.Name, () => End(file.FullName))),
            ];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Shown all the same: the way up may lead through it.
            Fill(wanted, [], "picker_closed_folder");
            return;
        }

        Fill(wanted, rows);
    }

    void Fill(string shown, List<Element> rows, string emptyKey = "picker_empty")
    {
        (folder, place.Text) = (shown, shown);
        list.Clear();
        list.Build([.. rows.DefaultIfEmpty(Text(emptyKey.GetLocalization(), 32, Theme.Muted).Layout(height: 200))]);
        scroll.VerticalNormalizedPosition = 1;
    }

    static Element Row(string icon, string name, Action open) => Well(
        Icon(icon, 72).At(new Vector2(0, 0.5f), 64),
        Text(name, 30, align: TextAlignment.CapitalLeft).Verbatim().Fill(124, 0, 30, 0)
    ).Layout(height: RowHeight).Pressable(open).Named(name);

    void End(string? file)
    {
        if (file is not null)
            LastFolder = folder;
        popup.Close();
        choice.TrySetResult(file);
    }
}

/// <summary>Reads a picture that the player has chosen, once its size is known to be right.</summary>
public sealed class ZivazoFileImagePicker(Transform dialogLayer) : IImagePickerPlugin
{
    public Promise<byte[]?> GetImage() => Pick().AsPromise();

    async Task<byte[]?> Pick()
    {
        if (await FilePicker.Open(dialogLayer, FilePicker.Pictures) is not { } path)
            return null;
        if (new FileInfo(path).Length > PictureStorage.LargestFile)
        {
            ToastManager.Show("picture_too_large".GetLocalization(PictureStorage.LargestFile >> 20), ToastType.Info);
            return null;
        }

        return File.ReadAllBytes(path);
    }
}
