using Harbinet.Home;

namespace Harbinet.Events;

sealed class FireHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddSideButton(HomeSide.Right, 45, FlameLook.SideButton(ShortEventButtonType.Home));
        home.AddCheck<ShortEventEndAuthority>(CheckPlace.Home);
    }
}

/// <summary>The faces of the <see cref="ShortEventButton"/>.</summary>
static class FlameLook
{
    const float FlameHeight = 104;

    /// <summary>Like the other buttons at the home's edge; the ticks hang below it.</summary>
    public static Element SideButton(ShortEventButtonType type) =>
        HomeLook.SideButton("fire/flame-off", "", null, isHot: true).Named("fire")
            .With<ShortEventButton>(button =>
            {
                var face = button.Transform.GetChild(0);
                (button.buttonType, button.mainUI) = (type, face.SceneObject);
                button.flameBackground = face.GetComponentsInChildren<Image>(includeInactive: true)
                    .First(static it => it.Sprite == Sprites.Get("ui/round-dark"));
                button.timerText = face.GetComponentInChildren<TextLabel>(includeInactive: true);
                button.timerUI = button.timerText!.Transform.Parent!.SceneObject;
                button.timerController = button.timerUI.AddComponent<TimerController>(static timer =>
                    timer.timeFormat = TimeFormatType.Adaptive4Numbers);
                var icon = face.GetComponentsInChildren<Image>(includeInactive: true).First(static it => it.Name == "Icon");
                icon.SceneObject.SetActive(false);
                face.Build(
                    Flames(button, FlameHeight).Size(100, FlameHeight).At(new Vector2(0.5f, 1), 0, -52),
                    Ticks(button, 44).Size(150, 44).At(new Vector2(0.5f, 0), 0, -26));
                // The time lies over the flame.
                button.timerUI.Transform.SetAsLastSibling();
                button.GetComponent<Button>()!.OnClick.AddListener(button.LoadPopupScene);
            });

    /// <summary>One line on paper, for the end of a match.</summary>
    public static Element Line() => Area(Well(
            Area().Size(70, 84).At(new Vector2(0, 0.5f), 60).Named("flames"),
            Text("fireevent_streak".GetLocalization(), 30, align: TextAlignment.CapitalLeft).Fill(116, 0, 230),
            Area().Size(200, 56).At(new Vector2(1, 0.5f), -120).Named("ticks")))
        .Named("fire-streak").With<ShortEventButton>(static button =>
        {
            (button.buttonType, button.mainUI) = (ShortEventButtonType.EndMatch, button.Transform.GetChild(0).SceneObject);
            button.mainUI.Find("flames")!.Transform.Build(Flames(button, 84));
            button.mainUI.Find("ticks")!.Transform.Build(
                Ticks(button, 56),
                Text("", 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight)
                    .Out<TextLabel>(count => button.countLabel = count));
        });

    public static Element Flames(ShortEventButton button, float height) => Area(
        Icon("fire/flame-off", height).At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Do(built => button.staticFlame = built),
        BurningFlame.Build(height).At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Hidden().Do(built => button.animatedFlame = built));

    public static Element Ticks(ShortEventButton button, float size) => Row(4,
        Tick(size, it => button.toggle1 = it), Tick(size, it => button.toggle2 = it), Tick(size, it => button.toggle3 = it))
        .Do(built => button.sidebarUI = built);

    /// <summary>A victory of the streak, won or still to win.</summary>
    public static Element Tick(float size, Action<Toggle> take) => Icon("fire/tick-off", size).Do(built =>
    {
        var mark = Picture("fire/tick-on").Size(size, size)
            .At(new Vector2(0.5f), pivot: new Vector2(0.5f))(built.Transform).GetComponent<Image>()!;
        take(built.AddComponent<Toggle>(it => (it.Interactable, it.Transition, it.Graphic) = (false, SelectableTransition.None, mark)));
    });
}
