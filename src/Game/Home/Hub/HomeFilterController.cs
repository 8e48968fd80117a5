using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Home;

/// <summary>
/// The play tile's switch between Zivazo and Coinche. The marker carries the chosen mode's name; the other half is the button.
/// </summary>
public sealed class HomeFilterController : Component
{
    const string Switching = "Switch";

    public TextLabel realText = null!;
    public TextLabel fakeText = null!;
    public SceneEvent filterHasChanged = new();

    /// <summary>Each entry into its state switches the mode, so the resting state must not have it.</summary>
    readonly StateMachineBehaviourLifeCycleEvents switching = new();

    RectTransform marker = null!;

    public static Element Build() => Picture("ui/pill-dark").Size(560, 84).At(new Vector2(0.5f)).Named("mode").Blocking()
    .With<HomeFilterController>(static it =>
    {
        var pop = new AnimationClip(Switching).Animate<Transform>("marker", AnimationCurve.Smooth((0, 0.86f), (0.12f, 1.05f), (0.22f, 1)),
            static (marker, scale) => marker.LocalScale = new Vector3(scale, scale, 1));
        var animator = it.SceneObject.AddComponent<Animator>(animator => animator.Controller = new AnimatorController()
            .State("Idle").State(Switching, pop, 1, it.switching).Go("Idle", Switching, Switching).Go(Switching, "Idle"));
        it.Transform.Build(
            Area(Text("", 34, Theme.Mist).Fill(12, 2, 12, 0).Out<TextLabel>(label => it.fakeText = label)).Named("switch-mode")
                .Pressable(() => animator.SetTrigger(Switching)).Out<UIAudioButton>(static audio => audio.soundId = SoundId.tab),
            Picture("ui/name-teal").Named("marker").Do(built => it.marker = built.RectTransform!)
                .Out<Image>(static pill => pill.PixelsPerUnitMultiplier = 52f / 72)
                .Containing(WhiteText("", 34).Fill(12, 4, 12, 0).Out<TextLabel>(label => it.realText = label)));
    });

    public void AnimationEnter(AnimatorStateInfo state) => SetMode(switchMode: true);

    public void SetMode(bool switchMode)
    {
        if (switchMode)
        {
            SettingsController.ZivazoGameMode.Value = !SettingsController.ZivazoGameMode.Value;
            filterHasChanged.Invoke();
        }

        var isZivazo = SettingsController.ZivazoGameMode.Value;
        (realText.Text, fakeText.Text) =
            isZivazo ? (nameof(GameMode.Zivazo), nameof(GameMode.Coinche)) : (nameof(GameMode.Coinche), nameof(GameMode.Zivazo));
        TakeHalf(marker, isLeft: isZivazo, inset: 6);
        TakeHalf((RectTransform)fakeText.Transform.Parent!, isLeft: !isZivazo, inset: 0);
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(switching.EnterEvent, AnimationEnter);
        SetMode(switchMode: false);
    }

    static void TakeHalf(RectTransform part, bool isLeft, float inset)
    {
        (part.AnchorMin, part.AnchorMax) = (new Vector2(isLeft ? 0 : 0.5f, 0), new Vector2(isLeft ? 0.5f : 1, 1));
        (part.OffsetMin, part.OffsetMax) = (new Vector2(inset), new Vector2(-inset));
    }
}
