using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Events;

[Scene(EventsPanelController.SceneName)]
sealed class EventsScene : PanelScene<EventsPanelController>
{
    protected override void SetUp(EventsPanelController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
        // An event's way back leads here, wherever it was entered. From here, the usual way back would return to the event.
        panel.backBehaviour = BackBehaviour.Redirect;
    }

    protected override Element Content(EventsPanelController panel) => Area(
        ScreenTitle("events_title".GetLocalization()),
        ScrollView(Axis.Vertical, 30).Fill(0, 0, 0, 150).Do(built =>
        {
            panel.eventsScroll = built.GetComponent<ScrollRect>()!;
            panel.eventsContent = panel.eventsScroll.Content!;
            panel.eventsLayout = panel.eventsContent.GetComponent<VerticalLayoutGroup>()!;
            panel.eventsLayout.Padding = new Padding((int)Theme.Margin, (int)Theme.Margin, 20, 80);
        }));
}

/// <summary>An event's picture, what it is about, and the way there.</summary>
[Scene(SpecialEventPopupController.SceneName)]
sealed class EventStartInfoScene : PopupScene<SpecialEventPopupController>
{
    /// <summary>The width of the picture, which stands at the left in a wide window.</summary>
    const float WidePicture = 620;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1240, 610)) : PopupShape.OfHeight(940);

    protected override Element Content(SpecialEventPopupController popup) => PopupPanel("", popup.Close, false,
            Picture("ui/plate-dark").With<Mask>().Containing(
                // The pass's pictures are wider, and have room for words at their left.
                Picture("events/card-adventure").Size(864, 432).At(new Vector2(1, 0.5f), pivot: new Vector2(1, 0.5f))
                    .Out<Image>(built => popup.image = built))
                .Either(static it => it.Top(432, 84, 54),
                    static it => it.Size(WidePicture, 432).At(new Vector2(0, 0.5f), 54, -14, new Vector2(0, 0.5f))),
            Area(
                Text("", 38, wrap: true).Named("description").Bottom(180, 212, 70).Out<TextLabel>(built => popup.descriptionText = built),
                SunButton("", size: Theme.MainButtonText).Named("to-the-event").Bottom(130, 56, 130).Do(built =>
                    (popup.button, popup.buttonText) =
                        (built.GetComponent<Button>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!))
            ).Shaped(static (words, isWide) => words.Stretch(isWide ? WidePicture + 20 : 0, isWide ? 20 : 0)))
        .Do(built =>
        {
            popup.titleText = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            popup.backButton = built.Find("close")!;
        });
}
