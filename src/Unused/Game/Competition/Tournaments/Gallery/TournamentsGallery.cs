using Harbinet.Competition;
using Harbinet.Economy;
using Harbinet.Home;

namespace Harbinet.Tournament;

/// <summary>The older pieces of the tournaments. The drum and the button play when they are pressed.</summary>
[Scene("Gallery.Tournaments")]
sealed class TournamentsGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/home"),
        Column(60, MenuButton().Layout(height: 150), Cups().Layout(height: 280), Drum().Layout(height: 130), Shields().Layout(height: 220))
            .Size(760, 1040).At(new Vector2(0.5f)));

    static Element MenuButton() =>
        Driven<TournamentButtonController>(static button => Picture("ui/button-teal").Size(460, 130).At(new Vector2(0.5f)).Containing(
                WhiteText("menu_bar_tournament".GetLocalization(), 42).Fill(30, 8, 30, 0)
                    .Out<TextLabel>(text => button.buttonTitleText = text),
                WhiteText("", 42).Fill(30, 8, 30, 0).Out<TextLabel>(text => button.timerText = text),
                NotificationIconController.Build().At(Vector2.One, -10, -10)
                    .Out<NotificationIconController>(badge => button.notificationIconController = badge),
                Area(Balloon("down", false, Text("", 30))).Size(420, 80).At(new Vector2(0.5f, 1), 0, 60)
                    .With<MenuBalloon>(balloon =>
                        (button.menuBalloon, balloon.text) = (balloon, balloon.GetComponentInChildren<TextLabel>(includeInactive: true)!)))
            .With<ButtonColorSwitch>(colors => (button.colorSwitch, colors.config) = (colors, new()
            {
                blue = Sprites.Get("ui/button-teal"), orange = Sprites.Get("ui/button-sun"),
                green = Sprites.Get("ui/button-teal"), selected = Sprites.Get("ui/button-dark"),
            })))
            .Pressable<TournamentButtonController>(static button =>
            {
                button.LoadButtonGraphics(fromClick: true);
                button.menuBalloon.Show(button.newTournamentKey);
            });

    static Element Cups() => Driven<TrophiesScrollController>(static row =>
        ScrollView(Axis.Horizontal, 10).Out<ScrollRect>(scroll => row.scroll = scroll)).Do(static built =>
        {
            var cups = ServiceLocator.TrophiesManager.ConfigOrPackaged.trophies;
            built.GetComponent<TrophiesScrollController>()!.Init(
                [.. cups.Select(static (cup, place) => cup with { times = place % 3 })], animate: true);
        });

    /// <summary>Reached, at rest, and still ahead. A press lets the first one glow.</summary>
    static Element Shields() => Row(40, Shield(AnimatedShieldState.Animate, true), Shield(AnimatedShieldState.Static, true),
        Shield(AnimatedShieldState.Static, false)).With<ChampionshipInactiveDisabler>(static it => it.enableIfChampionshipActive = true);

    static Element Shield(AnimatedShieldState state, bool isReached) =>
        Icon("ranks/grade-master", 200).With<CanvasGroup>().With<Animator>(static animator =>
                animator.Controller = new AnimatorController()
                    .State("Idle", new AnimationClip("Idle"))
                    .State("Animate", new AnimationClip("Animate").Animate<Transform>(
                        "", AnimationCurve.Smooth((0, 1), (0.25f, 1.15f), (0.6f, 1)),
                        static (shield, size) => shield.LocalScale = new Vector3(size, size, 1))))
            .With<AnimatedDivisionShield>(static it => (it.animator, it.canvasGroup, it.darkenGraphics) =
                (it.GetComponent<Animator>(), it.GetComponent<CanvasGroup>(), [it.GetComponent<Image>()!]))
            .Pressable<AnimatedDivisionShield>(it => it.SetState(state))
            .Do(built => built.GetComponent<AnimatedDivisionShield>()!.SetGraphic(isReached));

    static Element Drum() => Area(SlotNumberMachineController.Build().At(new Vector2(0.5f))).Pressable()
        .Do(static built => built.GetComponent<Button>()!.OnClick.AddListener(() =>
        {
            built.GetComponentInChildren<SlotNumberMachineController>()!.Init(isGold: true, 0, 0, 1, 1);
            built.GetComponentInChildren<SpinningPrizeNumberController>()!.SpinAnimationToNumber(Chance.Shared.Next(1000), 0.8f, 0.3f);
        }));
}
