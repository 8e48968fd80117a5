namespace Harbinet.Events;

/// <summary>The older event button, before and while its event runs, and the festival's section.</summary>
[Scene("Gallery.SmallEvents")]
sealed class SmallEventsGallery : ScreenScene
{
    static readonly FestivalBundleConfig Festival = new() { festivalEventSection = new("festival_section", FestivalEventSection.Build()) };

    protected override Element Content() => Area(
        Fill(Theme.Night),
        OlderButton(opensIn: 2, endsIn: 5).Cell(0, 2, 2, 0),
        OlderButton(opensIn: -1, endsIn: 3).Cell(1, 2, 2, 0),
        Area(parent => Festival.FestivalEventSection!.Build(parent)).Cell(2, 2, 2, 0)
            .Do(static built => built.GetComponentInChildren<FestivalEventSection>(includeInactive: true)!.Fill(
                ServiceLocator.NowProvider.UtcNow.AddDays(6))));

    static Element OlderButton(int opensIn, int endsIn) => Area(
        Icon("events/tile-adventure", 260).At(new Vector2(0.5f), 0, 40, new Vector2(0.5f)).Named("picture"),
        WhiteText("", 34).Size(420, 50).At(new Vector2(0.5f), 0, -120).Named("title"),
        Pill("dark", WhiteText("", 26).Named("time")).Size(420, 54).At(new Vector2(0.5f), 0, -180).Named("timer")
    ).With<SpecialEventsButtonController>(it =>
    {
        (it.eventImage, it.title) =
            (it.SceneObject.Find("picture")!.GetComponent<Image>()!, it.SceneObject.Find("title")!.GetComponent<TextLabel>()!);
        (it.timerContainer, it.timerText) = (it.SceneObject.Find("timer")!, it.SceneObject.Find("time")!.GetComponent<TextLabel>()!);
    }).Do(built =>
    {
        var now = ServiceLocator.NowProvider.LocalNow;
        built.GetComponent<SpecialEventsButtonController>()!.ApplyEvent(
            "", Sprites.Get("events/tile-adventure"), now.AddDays(opensIn), now.AddDays(endsIn), timer: true);
    });
}
