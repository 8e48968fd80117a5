namespace Harbinet.Ads;

/// <summary>Each clip by its button, and what the configuration keeps from players: the banner and the question for consent.</summary>
[Scene("GalleryClips")]
sealed class ClipsGallery : ScreenScene
{
    protected override Element Content() => parent => Area(
        Backdrop("table/room"),
        Column(Theme.ButtonGap,
        [
            .. HouseClips.All.Select(static clip => Choice(clip.Id, () => Play(clip).Forget())),
            Choice("banner", static () => HouseBanner.Show(static _ => { })),
            Choice("consent", () => AskForConsent(parent)),
        ]).Size(600, 800).At(new Vector2(0.5f)))(parent);

    static Element Choice(string name, Action pressed) => TealButton(name, pressed).Layout(600, 116).Named(name);

    static async Task Play(HouseClip clip)
    {
        var player = ClipPlayer.Play(clip, 10, isRewarded: true);
        await player.Ended;
        player.Dismiss();
    }

    static void AskForConsent(Transform layer)
    {
        var consent = new ConsentPopupController();
        consent.Initialize(Popup.Open(layer, "Ad consent", static () => NoticeShape, consent.Panel()).Close);
    }
}
