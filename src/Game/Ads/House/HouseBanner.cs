namespace Harbinet.Ads;

/// <summary>A strip at the foot of the window with one of the game's own tips.</summary>
sealed class HouseBanner : Component, IDisposable
{
    const float NativeHeight = 90;

    Action<float> displayed = null!;
    RectTransform strip = null!;

    public static HouseBanner Show(Action<float> displayed)
    {
        var canvas = SharedParts.Layer("Banner", SharedParts.BannerOrder, Area());
        canvas.GetComponent<Canvas>()!.ReachesUnderCover = true;
        return canvas.AddComponent<HouseBanner>(banner =>
            (banner.displayed, banner.strip) = (displayed, Strip()(canvas.Transform).RectTransform!));
    }

    public void Dispose() => Destroy(SceneObject);

    protected override void OnStart() => displayed(NativeHeight);

    protected override void OnLateUpdate()
    {
        var height = NativeUtils.ConvertFromNativeToPixels(NativeHeight) / GetComponent<Canvas>()!.ScaleFactor;
        if (strip.SizeDelta.Y != height)
            (strip.SizeDelta, strip.AnchoredPosition) = (new(0, height), new(0, height * strip.Pivot.Y));
    }

    static Element Strip() => Area(
        Fill(Theme.Night),
        Icon("icons/cards", 44).At(new Vector2(0, 0.5f), 56),
        WhiteText($"{"clip_label".GetLocalization()} · {"clip_trumps_3".GetLocalization()}", 30, FontWeight.Bold)
            .Fill(100, 0, 36, 0)).Bottom(0).Blocking();
}
