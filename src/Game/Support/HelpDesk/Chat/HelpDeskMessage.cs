using System.Collections;
using System.Globalization;
using Harbinet.Players;

namespace Harbinet.Support;

/// <summary>A message in its balloon: the player's at the right, an answer at the left.</summary>
public sealed class HelpDeskMessage : Component
{
    const float PadX = 30, PadY = 24, Gap = 12, TimeHeight = 34, TailDown = 44, SideRoom = 28, PortraitRoom = 118;
    const float LargestPictureShare = 0.4f;

    public TextLabel messageField = null!, timeField = null!;
    public TextLabel? linkField;

    /// <summary>The picture, or a sign that there is none to be had.</summary>
    public SceneObject? image;

    public RectTransform balloon = null!;
    public bool isMine;

    Texture? cachedTexture;
    Action? linkClick, imageClick;
    float pictureRatio;
    float arrangedFor;

    /// <summary>Waits for the page to be there: it is filled while it appears.</summary>
    IEnumerator? preview;

    public static Element Build(bool isMine)
    {
        var kind = isMine ? "mine" : "theirs";
        return Area().Layout(height: 100).Do(row => row.AddComponent<HelpDeskMessage>(it =>
        {
            it.isMine = isMine;
            if (!isMine)
                Icon("portraits/helper", 92).At(new Vector2(0, 1), 54, -52)(row.Transform);
            it.balloon = Area(
                Picture($"chat/balloon-{kind}").Fill(),
                Picture($"chat/tail-{kind}").At(new Vector2(isMine ? 1 : 0, 1), 0, -TailDown),
                Window(Area().With<RawImage>()).Pressable(it.Image_OnClick).Named("picture").Do(built => it.image = built),
                Line(32).Out<TextLabel>(label => it.messageField = label),
                Line(32, Theme.Teal).Out<TextLabel>(label => it.linkField = label),
                Text("", Theme.SmallestText, isMine ? Theme.Teal : Theme.Muted, align: TextAlignment.CapitalRight)
                    .Out<TextLabel>(label => it.timeField = label)
            )(row.Transform).RectTransform!;
            it.linkField!.SceneObject.AddComponent<Button>(button => button.OnClick.AddListener(it.Link_OnClick));
            it.linkField.RaycastTarget = true;
        }));

        // Verbatim: nothing that somebody types acts on the text.
        static Element Line(float size, Color? color = null) =>
            Text("", size, color, FontWeight.SemiBold, TextAlignment.UpperLeft, wrap: true).Verbatim()
                .Out<TextLabel>(static label => (label.AutoSize, label.Overflow) = (false, TextOverflow.Overflow));
    }

    public static IEnumerator LoadImage(string? address, Action<Texture?> callback)
    {
        Log.Info(" Attachment LoadImage: " + (string.IsNullOrEmpty(address) ? "NULL" : address));
        Texture? texture = null;
        // Another server would learn where the player is, and could send anything.
        if (address?.StartsWith(PictureStorage.Address, StringComparison.Ordinal) == true)
        {
            var loading = Fetch(address);
            yield return new WaitUntil(() => loading.IsCompleted);
            texture = loading.Result;
        }

        callback(texture);
    }

    public static void ShowImage(Texture texture) => UploadedImage.Instance.Show(texture);

    public void Display(MessageData message, Action<string> linkClicked)
    {
        messageField.SceneObject.SetActive(message.Message != "");
        messageField.Text = message.Message;
        if (linkField is not null)
        {
            linkField.SceneObject.SetActive(message.Url != "");
            linkField.Text = message.Url;
            linkClick = () => linkClicked(message.Url);
        }
        else if (message.Url != "")
        {
            Log.Warning("Cannot display message with link");
        }

        timeField.Text = string.Format(CultureInfo.CurrentCulture, "{0:HH:mm}", message.CreatedAt);
        ShowPicture(message);
        Arrange();
    }

    public void Link_OnClick() => linkClick?.Invoke();

    public void Image_OnClick() => imageClick?.Invoke();

    protected override void OnStart() => BeginPreview();

    protected override void OnRectChanged()
    {
        if (RectTransform.Width != arrangedFor)
            Arrange();
    }

    static async Task<Texture?> Fetch(string address)
    {
        try
        {
            using var request = WebRequest.Get(address);
            return await Photographs.Fetch(request);
        }
        catch (Exception error)
        {
            Log.Warning($"The picture {address} is missing: {error.Message}");
            return null;
        }
    }

    void ShowPicture(MessageData message)
    {
        image?.SetActive(message.attachments.Length > 0);
        if (message.attachments is not [var attachment, ..])
            return;
        if (image is null)
        {
            Log.Warning("Cannot display message with image");
            return;
        }

        var preview = attachment.thumbnails is { medium: [_, ..] medium } ? medium : attachment.url;
        if (string.IsNullOrEmpty(preview))
        {
            Log.Error("Attachement is NULL");
            return;
        }

        pictureRatio = 0.5f;
        this.preview = LoadImage(preview, texture =>
        {
            if (texture is null)
            {
                Icon("icons/file-picture-broken", 120).At(new Vector2(0.5f))(image.Transform);
                return;
            }

            if (preview == attachment.url)
                cachedTexture = texture;
            image.GetComponentInChildren<RawImage>(includeInactive: true)!.Texture = texture;
            pictureRatio = MathF.Min(1.6f, texture.Height / (float)texture.Width);
            imageClick = () => ShowWhole(attachment.url);
            Arrange();
        });
        if (IsActiveAndEnabled && SceneObject.ActiveInHierarchy)
            BeginPreview();
    }

    void BeginPreview()
    {
        if (preview is { } waiting)
            StartRoutine(waiting);
        preview = null;
    }

    void ShowWhole(string url)
    {
        if (cachedTexture is { } kept)
            ShowImage(kept);
        else if (url != "")
            StartRoutine(LoadImage(url, texture =>
            {
                cachedTexture = texture;
                if (texture is not null)
                    ShowImage(texture);
            }));
    }

    /// <summary>Cuts the balloon to what is in it, one part below the other.</summary>
    void Arrange()
    {
        arrangedFor = RectTransform.Width;
        if (arrangedFor <= 0)
            return;
        var most = (arrangedFor - PortraitRoom - SideRoom) * 0.9f - 2 * PadX;
        var parts = new List<(RectTransform Part, Vector2 Size)>();
        if (image is { ActiveSelf: true })
        {
            var width = MathF.Min(most, MathF.Max(360, LargestPictureShare * arrangedFor));
            parts.Add((image.RectTransform!, new Vector2(width, width * pictureRatio)));
        }

        foreach (var label in (TextLabel?[])[messageField, linkField])
            if (label is { SceneObject.ActiveSelf: true })
                parts.Add((label.RectTransform, SizeOf(label, most)));

        var inner = MathF.Max(110, parts.Select(static part => part.Size.X).DefaultIfEmpty().Max());
        var down = PadY;
        foreach (var (part, size) in parts)
        {
            PlaceAt(part, size, PadX, down);
            down += size.Y + Gap;
        }

        PlaceAt(timeField.RectTransform, new Vector2(inner, TimeHeight), PadX, down - Gap / 2);
        var height = down + TimeHeight + PadY / 2;
        balloon.AnchorMin = balloon.AnchorMax = balloon.Pivot = new Vector2(isMine ? 1 : 0, 1);
        balloon.SizeDelta = new Vector2(inner + 2 * PadX, height);
        balloon.AnchoredPosition = new Vector2(isMine ? -SideRoom : PortraitRoom + SideRoom / 2, 0);
        var row = GetComponent<LayoutElement>()!;
        if (row.PreferredHeight != height)
            row.PreferredHeight = height;
    }

    static Vector2 SizeOf(TextLabel label, float most)
    {
        var width = MathF.Min(MathF.Ceiling(label.PreferredSize.X) + 2, most);
        label.RectTransform.AnchorMin = label.RectTransform.AnchorMax = new Vector2(0, 1);
        label.RectTransform.SizeDelta = new Vector2(width, 10);
        return new Vector2(width, label.PreferredHeight);
    }

    static void PlaceAt(RectTransform part, Vector2 size, float right, float down)
    {
        part.AnchorMin = part.AnchorMax = part.Pivot = new Vector2(0, 1);
        part.SizeDelta = size;
        part.AnchoredPosition = new Vector2(right, -down);
    }
}
