using Harbinet.FTUE;
using Harbinet.Home;

namespace Harbinet.NewHome.Home21Tutorial;

public enum Home21TutorialPhases
{
    First = 0,
    Second = 1,
    Third = 2,
    Complete = 3,
}

/// <summary>The host's tour of the home: the screen darkens around one thing after the other.</summary>
public sealed class Home21TutorialController : Component
{
    static readonly string[] DescriptionKeys = ["home_tour_play", "home_tour_currencies", "home_tour_first_steps"];

    /// <summary>What each phase shows.</summary>
    public Func<RectTransform?>[] targets = [];

    public SceneEvent completed = new();

    Home21TutorialPhases phase;
    HoleShade hole = null!;
    RectTransform arrow = null!, host = null!;
    TextLabel descriptionField = null!, buttonLabel = null!;
    Image[] marks = [];

    public static Element Build() => Area().Named("home-tour").Hidden()
        .With<Canvas>(static it =>
            (it.OverrideSorting, it.SortingLayerName, it.SortingOrder) = (true, HomeFrame.Layer, HomeFrame.BarOrder + 1))
        .With<GraphicRaycaster>().With<Home21TutorialController>(static it => it.Transform.Build(
            Area().With<HoleShade>(shade => (it.hole, shade.Color) = (shade, Theme.Scrim.WithAlpha(0.78f)))
                // The hand invites a press on what is lit, so that leads on, too.
                .With<Button>(button => (button.Transition, button.IsGround, button.IsSwitch) = (SelectableTransition.None, true, true))
                .Out<Button>(button => button.OnClick.AddListener(it.OnButtonClicked)),
            Picture("hosts/hand-cursor").Scaled(0.7f).Do(built => it.arrow = built.RectTransform!),
            Area(
                Portrait(),
                Speech.Build(static name => name.Text = "Augustin", words => it.descriptionField = words, foot: 84).Fill(250),
                Row(14, Picture("ui/dot"), Picture("ui/dot"), Picture("ui/dot")).Size(130, 30).At(Vector2.Zero, 350, 62)
                    .Do(built => it.marks = built.GetComponentsInChildren<Image>(includeInactive: true)),
                SunButton("", it.OnButtonClicked, size: 36).AsSwitch().Named("tour-next").Size(280, 88).At(new Vector2(1, 0), -168, 68)
                    .Out<TextLabel>(label => it.buttonLabel = label)
            ).Size(1008, 300).Do(built => it.host = built.RectTransform!)));

    public void OnButtonClicked()
    {
        phase = (Home21TutorialPhases)Math.Min((int)phase + 1, (int)Home21TutorialPhases.Complete);
        UpdateGraphic();
    }

    public void UpdateGraphic()
    {
        if (phase == Home21TutorialPhases.Complete)
        {
            SceneObject.SetActive(false);
            completed.Invoke();
            return;
        }

        descriptionField.Text = DescriptionKeys[(int)phase].GetLocalization();
        buttonLabel.Text = (phase == Home21TutorialPhases.Third ? "home_tour_close" : "home_tour_forward").GetLocalization();
        foreach (var (index, mark) in marks.Index())
            (mark.Sprite, mark.Color) =
                index == (int)phase ? (Sprites.Get("ui/dot-active"), Color.White) : (Sprites.Get("ui/dot"), Theme.Muted);
        Tweens.Kill(host, complete: true);
        host.TweenPunchScale(new Vector3(0.04f, 0.04f, 0), 0.25, vibrations: 0, elasticity: 0);
    }

    protected override void OnEnable()
    {
        phase = Home21TutorialPhases.First;
        UpdateGraphic();
    }

    /// <summary>The target may still be sliding in, and moves with the window.</summary>
    protected override void OnLateUpdate()
    {
        if (targets[(int)phase]() is not { } target)
            return;
        var lit = Rect.FromMinMax(Here(target, target.Rect.Min) - new Vector2(18), Here(target, target.Rect.Max) + new Vector2(18));
        if (lit == hole.Hole)
            return;
        hole.Hole = lit;
        var room = RectTransform.Rect;
        var isBelow = lit.YMin - room.YMin > room.YMax - lit.YMax;
        var space = isBelow ? lit.YMin - room.YMin : room.YMax - lit.YMax;
        var distance = MathF.Min(space / 2, 320);
        host.AnchoredPosition = new Vector2(0, isBelow ? lit.YMin - distance : lit.YMax + distance);
        arrow.AnchoredPosition = new Vector2(lit.XMax - MathF.Min(90, lit.Width / 2), lit.YMin + 30);
    }

    Vector2 Here(RectTransform from, Vector2 point) => Transform.InverseTransformPoint(from.TransformPoint(point));

    /// <summary>The host's head in a ring.</summary>
    static Element Portrait() => Area(
        Around("ui/shadow-round"),
        Picture("ui/round-teal").Fill(bottom: -14).With<Mask>()
            .Containing(Picture("hosts/host-welcome").Size(360, 480).At(new Vector2(0.5f, 1), 0, 24, new Vector2(0.5f, 1))),
        Picture("ui/ring-gold").Inset(-16)).Size(200, 200).At(new Vector2(0, 0.53f), 112);
}

/// <summary>Darkens its rectangle but for a rounded hole, and takes the pointer everywhere.</summary>
sealed class HoleShade : Graphic
{
    public Rect Hole
    {
        get;
        set
        {
            field = value;
            SetDirty();
        }
    }

    public override void Draw(DrawContext context) => context.FillAround(RectTransform.Rect, Hole, 48, Color);
}

/// <summary>Gives the tour while looking round the home is the player's step, and keeps other popups away meanwhile.</summary>
public sealed class HomeTourAuthority : Authority, IEntryPointHandler<EnterPanel>, IEntryPointHandler<CloseHomePopup>
{
    Home21TutorialController? tour;

    /// <summary>Right after the starter pack.</summary>
    public override float Priority => AuthorityPriority.AccessFlow - 1;

    public AuthorityDirective Execute(EnterPanel entryPoint) => Offer();

    public AuthorityDirective Execute(CloseHomePopup entryPoint) =>
        tour is { SceneObject.ActiveSelf: true } ? AuthorityDirective.Break : AuthorityDirective.Continue;

    AuthorityDirective Offer()
    {
        if (ServiceLocator.ftueManager is not { currentType: FirstStepIds.ShowHome } steps)
            return AuthorityDirective.Continue;
        tour ??= Build(steps);
        tour.SceneObject.SetActive(true);
        return AuthorityDirective.Break;
    }

    Home21TutorialController Build(FTUEManager steps)
    {
        var home = Transform.Root.SceneObject;
        var built = Home21TutorialController.Build()(home.Transform).GetComponent<Home21TutorialController>()!;
        var (play, firstSteps) = (home.Find("play-tile")!.RectTransform, home.Find("first-steps")!.RectTransform);
        built.targets = [() => play, static () => UserInfoBarComponent.Instance?.currencyPanelTransform as RectTransform, () => firstSteps];
        built.completed.AddListener(() => steps.ReportIfInProgress(FirstStepIds.ShowHome));
        return built;
    }
}
