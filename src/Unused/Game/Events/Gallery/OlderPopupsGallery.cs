using Harbinet.Events.Adventure;

namespace Harbinet.Events;

[Scene("Gallery.OldEventStartPopup")]
sealed class OldEventStartGallery : PopupScene<SpecialEventInfoSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(SpecialEventInfoSceneController popup) => NoticePanel("no-events", "Harvest fair", popup.Close,
        NoticeText("The stalls are open until Sunday."),
        SunButton("Let’s go!").Out<Button>(built => popup.nextButton = built));
}

[Scene("Gallery.AdventureVideoPopup")]
sealed class AdventureVideoGallery : PopupScene<AdventureEventVideoSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(AdventureEventVideoSceneController popup) => NoticePanel(
        Icon("adventure/fox-idle", 320).At(new Vector2(0.5f, 1), 0, -430), "Another mission?", popup.Close,
        NoticeText("The fox knows another way."),
        SunButton("Watch video", popup.OnVideoButtonPressed, icon: "icons/video"));
}
