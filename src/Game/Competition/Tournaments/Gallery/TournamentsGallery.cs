using System.Numerics;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Tournament;

/// <summary>The older pieces of the tournaments. The drum and the button play when they are pressed.</summary>
[Scene("Gallery.Tournaments")]
sealed class TournamentsGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/home"),
        Column(60, MenuButton().Layout(height: 150), Cups().Layout(height: 280), Drum().Layout(height: 130)).Size(760, 760).At(new Vector2(0.5f)));

    static Element MenuButton() => Driven<TournamentButtonController>(static button => Picture("ui/button-teal").Size(460, 130).At(new Vector2(0.5f)).Containing(
            WhiteText("menu_bar_tournament".GetLocalization(), 42).Fill(30, 8, 30, 0).Out<TextLabel>(text => button.buttonTitleText = text),
            WhiteText("", 42).Fill(30, 8, 30, 0).Out<TextLabel>(text => button.timerText = text),
            NotificationIconController.Build().At(Vector2.One, -10, -10).Out<NotificationIconController>(badge => button.notificationIconController = badge),
            Area(Balloon("down", false, Text("", 30))).Size(420, 80).At(new Vector2(0.5f, 1), 0, 60)
                .With<MenuBalloon>(balloon => (button.menuBalloon, balloon.text) = (balloon, balloon.GetComponentInChildren<TextLabel>(includeInactive: true)!)))
        .With<ButtonColorSwitch>(colors => (button.colorSwitch, colors.config) = (colors, new()
        {
            blue = Sprites.Get("ui/button-teal"), orange = Sprites.Get("ui/button-sun"), green = Sprites.Get("ui/button-teal"), selected = Sprites.Get("ui/button-dark"),
        })))
        .Pressable<TournamentButtonController>(static button =>
        {
            button.LoadButtonGraphics(fromClick: true);
            button.menuBalloon.Show(button.newTournamentKey);
        });

    static Element Cups() => Driven<TrophiesScrollController>(static row => ScrollView(Axis.Horizontal, 10).Out<ScrollRect>(scroll => row.scroll = scroll)).Do(static built =>
    {
        var cups = ServiceLocator.TrophiesManager.ConfigOrPackaged.trophies;
        built.GetComponent<TrophiesScrollController>()!.Init([.. cups.Select(static (cup, place) => cup with { times = place % 3 })], animate: true);
    });

    static Element Drum() => Area(SlotNumberMachineController.Build().At(new Vector2(0.5f))).Pressable()
        .Do(static built => built.GetComponent<Button>()!.OnClick.AddListener(() =>
        {
            built.GetComponentInChildren<SlotNumberMachineController>()!.Init(isGold: true, 0, 0, 1, 1);
            built.GetComponentInChildren<SpinningPrizeNumberController>()!.SpinAnimationToNumber(Chance.Shared.Next(1000), 0.8f, 0.3f);
        }));
}
