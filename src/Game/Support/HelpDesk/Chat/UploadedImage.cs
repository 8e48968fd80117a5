namespace Harbinet.Support;

/// <summary>Shows one picture large, over everything of its screen.</summary>
public sealed class UploadedImage : IZSingleton<UploadedImage>
{
    const float Seconds = 0.4f, Share = 0.8f;

    public CanvasGroup canvasGroup = null!;
    public RawImage image = null!;

    /// <summary>Keeps the pointer from what lies behind.</summary>
    public Image ground = null!;

    public bool IsShown => ground.RaycastTarget;

    public static Element Build() => Area(
        Fill(Theme.Scrim.WithAlpha(0.84f)),
        Area(Area().With<RawImage>()).Named("whole picture")
            .Shaped(static (picture, _) => picture.GetComponentInParent<UploadedImage>()?.Fit()),
        RoundButton("coral", "glyphs/close", static () => Instance.Hide(), 92).Named("close picture").At(Vector2.One, -80, -80)
    ).With<Image>(static it => it.Color = Color.Clear).Do(static built => built.AddComponent<UploadedImage>(it =>
    {
        (it.canvasGroup, it.ground) = (built.AddComponent<CanvasGroup>(static group => group.Alpha = 0), built.GetComponent<Image>()!);
        it.image = built.GetComponentInChildren<RawImage>(includeInactive: true)!;
        built.AddComponent<Button>(button => button.OnClick.AddListener(it.Hide));
    })).AsGround();

    public static Vector2 CalculateResizeToFit(Vector2 imageSize, Vector2 boxSize) =>
        imageSize * MathF.Min(boxSize.X / imageSize.X, boxSize.Y / imageSize.Y);

    public void Show(Texture texture)
    {
        Tweens.Kill(canvasGroup);
        ground.RaycastTarget = canvasGroup.BlocksRaycasts = true;
        image.Texture = texture;
        Fit();
        ShowParts(true);
        canvasGroup.TweenFade(1, Seconds);
    }

    void Fit()
    {
        if (image.Texture is not { } texture)
            return;
        var canvas = GetComponentInParent<Canvas>(includeInactive: true)!.SceneObject.RectTransform!;
        var rect = image.RectTransform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        rect.AnchoredPosition = Vector2.Zero;
        rect.SizeDelta = CalculateResizeToFit(new(texture.Width, texture.Height), canvas.Size * Share);
    }

    public void Hide()
    {
        Tweens.Kill(canvasGroup);
        ground.RaycastTarget = canvasGroup.BlocksRaycasts = false;
        canvasGroup.TweenFade(0, Seconds).OnComplete(() => ShowParts(false));
    }

    protected override void OnStart()
    {
        ground.RaycastTarget = false;
        ShowParts(false);
    }

    void ShowParts(bool shown)
    {
        foreach (var part in Transform.Children)
            part.SceneObject.SetActive(shown);
    }
}
