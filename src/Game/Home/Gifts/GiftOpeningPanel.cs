using Harbinet.Economy;

namespace Harbinet.Home;

/// <summary>What comes out of the box.</summary>
public sealed record GiftOpeningSceneContext(Sprite? image, long quantity) : ISceneContext;

/// <summary>A box that gives way under the finger, opens with the tap, and lets the player go with the next.</summary>
public sealed class GiftOpeningSceneController : PanelSceneController
{
    public const string SceneName = "GiftOpeningPanel";

    public GiftAnimatorController animator = null!;
    public Image image = null!;
    public TextLabel text = null!;

    bool pressed;
    bool clicked;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is GiftOpeningSceneContext gift)
            (image.Sprite, text.Text) = (gift.image, $"+{CoreEngineFormatter.FormatNumber(gift.quantity)}");
        ServiceLocator.CgaController.Wait = true;
    }

    public void OnButtonDown()
    {
        if (!pressed)
            animator.animator.SetTrigger(GiftAnimatorController.Pressed);
        pressed = true;
    }

    public void OnButtonPressed()
    {
        if (!clicked)
            animator.animator.SetTrigger(GiftAnimatorController.Clicked);
        else if (animator.animationEnded)
            Close();
        clicked = true;
    }

    /// <summary>The gift flies to its counter on the screen that follows.</summary>
    protected override void OnDestroy() => ServiceLocator.CgaController.OrNull()?.Wait = false;
}

public sealed class GiftAnimatorController : Component
{
    public const string Pressed = "Pressed";
    public const string Clicked = "Clicked";

    public Animator animator = null!;
    public bool animationEnded;

    public void OnAnimationEnd() => animationEnded = true;
}

[Scene(GiftOpeningSceneController.SceneName)]
sealed class GiftOpeningScene : PanelScene<GiftOpeningSceneController>
{
    protected override Element Content(GiftOpeningSceneController screen) => Area(
            Celebration.Behind(new(0.5f, 0.5f, 0, 60), new(0.5f, 0.5f, 0, 60)),
            Picture("ui/glow").Size(900, 900).At(new Vector2(0.5f), 0, -90),
            Icon("chests/gift-big", 440).Named("box").At(new Vector2(0.5f), 0, -90),
            Area(
                Icon("icons/coin", 170).At(new Vector2(0.5f), 0, 40).Out<Image>(icon => screen.image = icon),
                WhiteText("", Theme.ResultText, shadow: Theme.Night).Size(400, 90)
                    .At(new Vector2(0.5f), 0, -90).Out<TextLabel>(label => screen.text = label)
            ).Size(0, 0).Named("prize").Scaled(0),
            WhiteText("gift_tap_to_open".GetLocalization(), 38, FontWeight.Bold, color: Theme.Mist)
                .Named("hint").Size(900, 60).At(new Vector2(0.5f), 0, -410))
        .Named("gift-box").Pressable(screen.OnButtonPressed).AsGround().OnEnter()
        .With<SceneInputReceiver>(input => input.pointerDownEvent.AddListener(_ => screen.OnButtonDown()))
        .With<GiftAnimatorController>(gift =>
            (screen.animator, gift.animator) = (gift, gift.SceneObject.AddComponent<Animator>(it => it.Controller = Opening(gift))));

    static AnimatorController Opening(GiftAnimatorController gift)
    {
        var squeeze = new AnimationClip("Squeeze").Animate<Transform>("box", AnimationCurve.Smooth((0, 1), (0.1f, 0.88f)), Squash);
        var open = new AnimationClip("Open")
            .Animate<Transform>("box", AnimationCurve.Smooth((0, 0.88f), (0.15f, 1.15f), (0.4f, 1)), Squash)
            .Animate<Transform>("prize", AnimationCurve.Smooth((0, 0), (0.12f, 0), (0.5f, 1.08f), (0.7f, 1)), static (prize, share) =>
                (prize.LocalScale, ((RectTransform)prize).AnchoredPosition) = (new Vector3(share, share, 1), new Vector2(0, 300 * share)))
            .Call(0.12f, static opened =>
            {
                opened.SceneObject.Find("box")!.GetComponent<Image>()!.Sprite = Sprites.Get("chests/gift-big-open");
                opened.SceneObject.Find("hint")!.GetComponent<TextLabel>()!.Text = "tap_to_continue".GetLocalization();
                opened.GetComponentInChildren<Celebration>()!.Cheer();
            })
            .Call(0.7f, _ => gift.OnAnimationEnd());
        return new AnimatorController().State("Closed").State(squeeze.Name, squeeze).State(open.Name, open)
            .Go(null, open.Name, GiftAnimatorController.Clicked).Go("Closed", squeeze.Name, GiftAnimatorController.Pressed);

        static void Squash(Transform box, float height) => box.LocalScale = new Vector3(1 + (1 - height) / 2, height, 1);
    }
}
