using BalloonSystem;

namespace Harbinet.Home;

/// <summary>The older settings, taught by a step tutorial and by a slide show.</summary>
[Scene("Gallery.Tutorials")]
sealed class TutorialsGallery : ScreenScene
{
    protected override Element Content() => parent =>
    {
        SampleTutorial steps = null!;
        StepTutorialController slides = null!;
        MenuBalloon hint = null!;
        var built = Area(
            Backdrop("table/room"),
            PaperPanel(SettingsUI.Switches().Inset(Theme.PanelPadding)).Named("switches").Size(860, 490)
                .In(new(0.5f, 0.5f, 0, 440), new(0.5f, 0.5f, -450, 130)),
            PaperPanel(SettingsNotificationUI.Page().Build()).Named("notifications").Size(860, SettingsNotificationUI.Page().Height)
                .In(new(0.5f, 0.5f, 0, -132), new(0.5f, 0.5f, 450, 130)),
            WideRow(Theme.ButtonGap,
                TealButton("Steps", () => steps.InitializeTutorial()),
                SunButton("Slides", () => slides.ShowTutorial()).Containing(
                    Balloon("down", hot: false, Text("")).Size(220, 84).At(new Vector2(0.5f, 1), 0, 70)
                        .With<MenuBalloon>(it => (hint = it).text = it.GetComponentInChildren<TextLabel>(includeInactive: true)!))
            ).Size(860, 120).In(new(0.5f, 0.5f, 0, -620), new(0.5f, 0.5f, 0, -380)),
            TutorialController.Build<SampleTutorial>(it => steps = it),
            StepTutorialController.Build("hosts/host-pointing", Slide("home_tour_play"), Slide("home_tour_currencies"))
                .Out<StepTutorialController>(it => slides = it))(parent);
        steps.SetRuntimeStep(built);
        hint.Show("fun_new");
        return built;
    };

    static Element Slide(string key) => Text(key.GetLocalization(), 44, wrap: true);

    sealed class SampleTutorial : TutorialController
    {
        public SampleTutorial()
        {
            tutorialPPKey = "SampleTutorial";
            runtimeSteps =
            [
                Step(0, "switches", "settings_sound", () => continueEvent.RaiseEvent(0)),
                Step(1, "notifications", "settings_notifications", () => finishedEvent.RaiseEvent(false)),
            ];
        }

        protected override bool ShouldInitialize() => true;

        static RuntimeStep Step(int index, string element, string key, Action done)
        {
            var pressed = new SceneEvent();
            pressed.AddListener(done);
            var balloon = new BalloonStepParams(key, orientation: Orientation.Down,
                buttonContentKey: "confirm", buttonCallback: pressed, offset: new(0, -220));
            return new RuntimeStep(new BaseStep(index, balloon), element, element);
        }
    }
}
