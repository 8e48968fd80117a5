/*
 * Presents two sheets of animated samples, with buttons to replay them and to open the Guide.
 * Stage wraps each sample in a cell that starts invisible and is listed under Stages.List; the
 * Stages component waits a frame and then has the listener on its own object start that list.
 * PlayAgain switches the object off and on before doing the same again, so that whatever begins on
 * enabling begins anew. The samples themselves run on their own components and do not depend on
 * one another.
 */
using System.Collections;
using Harbinet.Scripts.UIElementTween;
using Harbinet.TweenLibrary;
using static Harbinet.Ui.Gallery.GallerySheet;

namespace Harbinet.Ui.Gallery;

/// <summary>Everything that moves by itself, each on a small stage. The stages appear in their turn.</summary>
[Scene("Gallery.Tween")]
sealed class TweenGallery : ScreenScene
{
    /// <summary>
    /// The three curves are shared by the sequences below: Even is soft at both ends, Out shoots
    /// past its goal and settles, and In draws back before it leaves.
    /// </summary>
    static readonly AnimationCurve Even = AnimationCurve.Of(Ease.InOutSine);
    static readonly AnimationCurve Out = AnimationCurve.Of(Ease.OutBack);
    static readonly AnimationCurve In = AnimationCurve.Of(Ease.InBack);

    protected override Element Content() => parent =>
    {
        // Filled by Out while the elements are built. The "Again" button reads it only when
        // clicked, which is after that, so the null never reaches it.
        Stages stages = null!;
        return Area(
            Picture("table/room-portrait").Fill(-500, 0, -500, 0),
            Area(
                Sheet("Sequences", 790, new Spot(0.5f, 0.5f, 0, 505), new Spot(0.5f, 0.5f, -470, 70, 0.98f), Sequences()),
                Sheet("Effects", 790, new Spot(0.5f, 0.5f, 0, -325), new Spot(0.5f, 0.5f, 470, 70, 0.98f), Effects())
            ).With<UiAdditionListener_Listable>().With<Stages>().Out<Stages>(built => stages = built),
            Row(Theme.ButtonGap,
                Springy(CreamButton("Again", () => stages.PlayAgain(), "glyphs/refresh")).Layout(360, 128),
                Springy(SunButton("Explain", () => Guide.Open(parent), size: Theme.MainButtonText)).Layout(460, 128)
            ).Bottom(128, 54))(parent);
    };

    /// <summary>
    /// The samples repeat by RepeatTween, except "Press me", which waits for a click. In "Fade" and
    /// "Light up" the second step's third number equals the first step's duration, 1.1 and 0.8, so
    /// change the two together. "Turn" goes through a full 360 degrees and so ends looking as it
    /// began, which hides the seam between rounds. "Grow" is scaled to 0 beforehand, so that it has
    /// something to grow from.
    /// </summary>
    static Element[] Sequences() =>
    [
        Stage("Fade", Area(
            Picture("ui/glow").Size(220, 220).With<CanvasGroup>().With<UITweenCanvasGroup>(it => it.uiTweenSequence = new(
                TweenActivationEvent.WhenEnabled, new(1.1f, Even, 0, 0.2f), new(1.1f, Even, 1.1f, 1)) { RepeatTween = true }),
            Icon("icons/lantern", 120).At(new Vector2(0.5f)))),
        Stage("Move",
            Window(Icon("cards/ace-hearts", 160).At(new Vector2(0.5f), 0, -240).With<UITweenMovement>(it => it.uiTweenSequence = new(
                TweenActivationEvent.WhenEnabled, new(0.5f, Out, 0.3f), new(0.4f, In, 1.7f, new Vector2(0, 240))) { RepeatTween = true }))),
        Stage("Path", Area(
            Icon("icons/chest-wood-open", 92).At(new Vector2(0.5f), 26, -40),
            Icon("icons/coin", 50).At(new Vector2(0.5f), -56, -40).With<UITweenPath>(it => it.uiTweenSequence = new(
                TweenActivationEvent.AtStart,
                new UITweenPathData(0.9f, Even, 0.3f, [new(-26, 56, 0), new(26, -20, 0)], PathType.Curved)) { RepeatTween = true }))),
        Stage("Punch", Icon("icons/heart", 120).At(new Vector2(0.5f)).With<UITweenPunchScale>(it => it.uiTweenSequence = new(
            TweenActivationEvent.WhenEnabled,
            new UITweenPunchScaleData(0.6f, null, 0.5f, new Vector3(0.25f), 6, 0.5f)) { RepeatTween = true })),
        Stage("Turn", Icon("icons/gear", 120).At(new Vector2(0.5f)).With<UITweenRotation>(it => it.uiTweenSequence = new(
            TweenActivationEvent.WhenEnabled,
            new UITweenRotationData(1.4f, AnimationCurve.Of(Ease.InOutBack), 0.4f, -360)) { RepeatTween = true })),
        Stage("Grow", Icon("icons/star", 120).At(new Vector2(0.5f)).Scaled(0).With<UITweenScale>(it => it.uiTweenSequence = new(
            TweenActivationEvent.WhenEnabled, new(0.4f, Out, 0.2f, Vector3.One), new(0.3f, In, 1.6f)) { RepeatTween = true })),
        Stage("Light up", Area(
            Picture("ui/glow-card").Size(170, 216).At(new Vector2(0.5f)).With<UITweenFade>(it => it.uiTweenSequence = new(
                TweenActivationEvent.WhenEnabled, new(0.8f, Even, 0, 0), new(0.8f, Even, 0.8f, 1)) { RepeatTween = true }),
            Icon("cards/jack-spades", 160).At(new Vector2(0.5f)))),
        Stage("Press me", Pressable(RoundButton("teal", "glyphs/play", size: 130).At(new Vector2(0.5f)))),
    ];

    /// <summary>
    /// Two curves carry the timing here. The one for "Shine" stays at 0 for the first 0.6 of its
    /// run and climbs to 1 in the rest, which leaves a pause before each sweep. The one for "Tint"
    /// goes from 0 to 1 at 1.5 seconds and back to 0 at 3, so the colour passes from Coral to Sun
    /// and returns, and the looping clip joins without a jump.
    /// </summary>
    static Element[] Effects() =>
    [
        Stage("Glow", Area(
            Picture("ui/glow").Size(260, 260).Do(static built => built.GetComponent<Image>()!.Material = EffectMaterials.Glow())
                .With<GlowAnimationController>(),
            Icon("icons/crown", 110).At(new Vector2(0.5f)))),
        Stage("Shine", Icon("icons/medal-gold", 150).At(new Vector2(0.5f)).With<ShineEffect>().Do(static built =>
            built.GetComponent<ShineEffect>()!.DOEffectFactor(2.2f, AnimationCurve.Linear((0, 0), (0.6f, 0), (1, 1)), repeat: true))),
        Stage("Journey", Area(
            Picture("ui/plate-dark").Inset(-8).With<Mask>().Containing(
                Picture("table/place-lavender-hill").Size(320, 240).At(new Vector2(0.5f)).With<ImageShifter>(static it =>
                {
                    // One material instance goes to both the image and the shifter, so that what
                    // the shifter changes is what the image draws. Calling Panorama twice could
                    // give them different ones.
                    it.material = it.GetComponent<Image>()!.Material = EffectMaterials.Panorama();
                    it.active = true;
                })),
            Picture("ui/picture-frame").Inset(-8))),
        Stage("Glint", Area(
            Icon("icons/token", 130).At(new Vector2(0.5f)),
            Picture("ui/confetti-star").Size(64, 64).At(new Vector2(0.5f), 32, 38)
                .With<ShineAnimation>(static it => (it.duration, it.delayMin, it.delayMax) = (0.7f, 0.3f, 1.2f)))),
        Stage("Tint", Area(
            Icon("suits/hearts-white", 64).At(new Vector2(0.5f), -36, 36), Icon("suits/clubs-white", 64).At(new Vector2(0.5f), 36, 36),
            Icon("suits/diamonds-white", 64).At(new Vector2(0.5f), -36, -36), Icon("suits/spades-white", 64).At(new Vector2(0.5f), 36, -36)
        ).With<GraphicTint>()
            .With<Animator>(static it => it.Controller = new AnimatorController().State("Dusk", new AnimationClip("Dusk") { Loop = true }
                .Animate<GraphicTint>("", AnimationCurve.Smooth((0, 0), (1.5f, 1), (3, 0)),
                    static (tint, share) => tint.Color = Color.Lerp(Theme.Coral, Theme.Sun, share))))),
        Stage("Points", Area(Icon("icons/trophy", 110).At(new Vector2(0.5f), 0, -24)).With<Points>()),
        Stage("Rays", Area(
            Picture("ui/rays").Size(206, 206).At(new Vector2(0.5f)).With<RotateLoop>(static it => it.speed = 20),
            Icon("icons/gift", 120).At(new Vector2(0.5f)))),
        Stage("Spinner", Picture("suits/hearts").Size(110, 110).At(new Vector2(0.5f)).With<Spinner>(static it =>
            it.sprites =
                [Sprites.Get("suits/hearts"), Sprites.Get("suits/clubs"), Sprites.Get("suits/diamonds"), Sprites.Get("suits/spades")])),
    ];

    /// <summary>A cell that waits for its turn to appear.</summary>
    static Element Stage(string caption, Element content) => Cell(caption, content)
        .With<CanvasGroup>()
        .With<UiTweenFadeablePanel>(static it => it.startInvisible = true)
        .With<UiAddition_Listable>(static it => it.listName = Stages.List);

    /// <summary>Pops up with the screen and gives way to every click.</summary>
    static Element Springy(Element button) => button.With<UiTweenButton>(static it => it.tweenPreset = TweenPresetEnum.ButtonInitialPop);

    /// <summary>
    /// Makes a button grow in and punch on its own tweens. Both sequences use the Custom event, so
    /// they wait for UITweenButton to play them; it is added last because it needs references to
    /// both components as well as to the Button on the same object.
    /// </summary>
    static Element Pressable(Element button) => button.Do(static built =>
    {
        var grow = built.AddComponent<UITweenScale>(static it =>
            it.uiTweenSequence = new(TweenActivationEvent.Custom, new UITweenScaleData(0.35f, Out, 0.6f, Vector3.One)));
        var punch = built.AddComponent<UITweenPunchScale>(static it => it.uiTweenSequence = new(
            TweenActivationEvent.Custom, new UITweenPunchScaleData(0.4f, null, 0, new Vector3(0.2f), 8, 0.6f))
        {
            // A press during a running punch cuts it off at some in-between scale; going back to
            // the initial value keeps repeated presses from adding up to a wrong size.
            ResetInitialValueOnKill = true
        });
        built.AddComponent<UITweenButton>(it =>
            (it.button, it.uiTweenButtonScale, it.uiTweenButtonPunchScale) = (built.GetComponent<Button>()!, grow, punch));
    });

    /// <summary>Lets the stages appear, as soon as they have their places.</summary>
    sealed class Stages : Component
    {
        /// <summary>
        /// The key that joins both sides: Stage registers its cells under it and Appear starts the
        /// tweens listed under it. If the two differed, the cells would stay invisible.
        /// </summary>
        public const string List = "Stages";

        public void PlayAgain()
        {
            // Off and on again makes the components below go through disabling and enabling, which
            // restarts the sequences marked WhenEnabled and the rising number of Points.
            SceneObject.SetActive(false);
            SceneObject.SetActive(true);
            // OnStart runs once in a component's life and not on each activation, so the replay
            // has to start the routine itself, and only after the object is active again.
            StartRoutine(Appear());
        }

        protected override void OnStart() => StartRoutine(Appear());

        IEnumerator Appear()
        {
            // Waits one frame, so that the cells have registered and the grid has placed them
            // before their tweens read a position.
            yield return null;
            GetComponent<UiAdditionListener_Listable>()!.StartListableTweens(List);
        }
    }

    /// <summary>Lets a number rise again and again.</summary>
    sealed class Points : Component
    {
        /// <summary>
        /// Begins on enabling and not in OnStart, so that the numbers also come back after
        /// PlayAgain has switched the stages off and on.
        /// </summary>
        protected override void OnEnable() => StartRoutine(Rise());

        /// <summary>
        /// Handles one number at a time: it is built, flies for 1.2 seconds and is destroyed after
        /// 1.7, which leaves half a second of rest before the next. Keep the wait longer than the
        /// flight, or the number would vanish on its way.
        /// </summary>
        IEnumerator Rise()
        {
            while (true)
            {
                var number = Area(WhiteText("+20", 44, color: Theme.Sun))(Transform);
                // The controller sits on the outer area and is given the first child, the text, as
                // the content to move, so the area itself can stay in place.
                number.AddComponent<FlyingTextController>(it =>
                {
                    (it.content, it.text) = (number.Transform.GetChild(0).SceneObject, number.GetComponentInChildren<TextLabel>()!);
                    (it.targetOffset, it.duration) = (new Vector2(0, 70), 1.2f);
                });
                yield return new WaitForSeconds(1.7);
                Destroy(number);
            }
        }
    }
}
