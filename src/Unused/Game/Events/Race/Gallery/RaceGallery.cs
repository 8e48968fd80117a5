namespace Harbinet.Events;

/// <summary>Rows with runners on a road, the week's button, and what a special race tells.</summary>
[Scene("Gallery.Race")]
sealed class RaceGallery : ScreenScene
{
    static readonly RaceClubData[] Clubs =
    [
        new() { id = "1", rank = 1, points = 128, rate = 0.9f, clubIcon = new(2, 1, 4, 1), xrStars = 2 },
        new() { id = "2", rank = 2, points = 96, rate = 0.66f, pos = 1, clubIcon = new(4, 0, 8, 1), isMine = true },
        new() { id = "3", rank = 3, points = 51, rate = 0.35f, pos = 2, clubIcon = new(6, 3, 2, 1) },
        new() { rank = 4, notFilled = true },
    ];

    protected override Element Content() => Area(
        Fill(Theme.Night),
        Area(Layer(0.05f), Layer(0.2f), Layer(0.1f), Layer(0.4f)).With<RaceBackgroundShifter>(static shifter =>
        {
            var layers = shifter.GetComponentsInChildren<ImageShifter>(includeInactive: true);
            (shifter.back, shifter.front, shifter.localBack, shifter.localFront) = (layers[0], layers[1], layers[2], layers[3]);
        }),
        Area([.. Clubs.Select(static (club, place) => RaceClubRowViewCell.Build().Part(Axis.Vertical, place, Clubs.Length, 12)
            .With<Filler>(filler => filler.Club = club))]).Size(1000, 760).In(new(0.5f, 0.5f, 0, 300), new(0.5f, 0.5f, -420, 0, 0.9f)),
        Area(
            WeekButton().Size(420, 150).At(new Vector2(0.5f, 1), 0, -90),
            TealButton("Run", Run).Size(420, 110).At(new Vector2(0.5f, 1), 0, -250),
            Markers().Size(560, 150).At(new Vector2(0.5f, 1), 0, -410)).Size(620, 520).In(new(0.5f, 0.5f, 0, -400), new(0.5f, 0.5f, 500)));

    static Element Layer(float speed) =>
        Area().With<ImageShifter>(shifter => (shifter.material, shifter._speed) = (EffectMaterials.Panorama(), new(speed, 0)));

    static void Run()
    {
        var own = SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<RaceClubRowViewCell>())
            .First(static row => row.mySelfPointer.ActiveSelf);
        RaceBackgroundShifter.Instance.Move(onlyLocal: true);
        own.Move(140, 1, 2, static () => RaceBackgroundShifter.Instance.Stop(onlyLocal: true));
    }

    /// <summary>Waits until the landscape is there.</summary>
    sealed class Filler : Component
    {
        public RaceClubData Club = null!;

        protected override void OnStart() => GetComponent<RaceClubRowViewCell>()!.SetData(Club);
    }

    static Element WeekButton() => Area(
            Picture("ui/button-teal").Fill(),
            Icon("race/horse-idle", 116).At(new Vector2(0, 0.5f), 90),
            TimerPill(230).At(new Vector2(1, 0.5f), -140))
        .With<CanvasGroup>().With<RaceHomeButtonController>(static button =>
        {
            (button.timerController, button.buttonGroup) =
                (button.GetComponentInChildren<TimerController>(includeInactive: true)!, button.GetComponent<CanvasGroup>()!);
            button.timerText = button.timerController.GetComponentInChildren<TextLabel>(includeInactive: true)!;
        }).Pressable<RaceHomeButtonController>(static button => button.NavigatingToRace());

    static Element Markers() => Area(
        WhiteText("", 30).Top(60).Do(static line => line.AddComponent<SpecialRaceEvents>(events =>
        {
            var label = line.GetComponent<TextLabel>()!;
            events.isSpecialRaceActive.AddListener(() => label.Text = "A special race");
            events.isSpecialRaceOver.AddListener(() => label.Text = "An ordinary race");
        })),
        WhiteText("", 26, color: Theme.Mist).Bottom(60)
            .Do(static line => line.AddComponent<PopupSpecialRaceDate>(date => date.text = line.GetComponent<TextLabel>()!)));
}
