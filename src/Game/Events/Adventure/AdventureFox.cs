namespace Harbinet.Events.Adventure;

/// <summary>The animator triggers of the adventure's traveller.</summary>
public static class CharacterAnimationParams
{
    public const string Idle = "Idle";
    public const string Jump = "Jump";
    public const string Walk = "Walk";

    public static readonly string[] Triggers = [Idle, Walk, Jump];
}

/// <summary>The fox who travels the map. He looks to the left, and is turned by whoever shows him.</summary>
static class AdventureFox
{
    const float Breath = 1.6f;
    const float Step = 0.16f;
    const float Hop = 0.3f;
    const float Cheer = 0.9f;

    [SceneTemplate("adventure-fox")]
    public static Element Build() => Area(Picture("adventure/fox-idle").At(Vector2.Zero).Mirrored().Named("fox"))
        .Size(0, 0).Named("traveller").With<Animator>(static animator => animator.Controller = Moves());

    static AnimatorController Moves() => new AnimatorController()
        .State("Idle", Stand())
        .State("Walk", new AnimationClip("Walk") { Loop = true }.Animate<Image>("fox", AnimationCurve.Linear((0, 0), (2 * Step, 2)),
            static (fox, foot) => Show(fox, foot < 1 ? "walk-1" : "walk-2")))
        .State("Jump", new AnimationClip("Jump")
            .Animate<Image>("fox", AnimationCurve.Linear((0, 0), (Hop + Cheer, Hop + Cheer)),
                static (fox, time) => Show(fox, time < Hop ? "jump" : "cheer"))
            .Animate<RectTransform>("fox", AnimationCurve.Smooth((0, 0), (Hop / 2, 46), (Hop, 0), (Hop + Cheer, 0)),
                static (fox, height) => fox.AnchoredPosition = new Vector2(0, height))
            .Call(0.01f, static _ => FXController.Instance?.PlaySound(SoundId.hop)))
        .Go(null, "Walk", on: CharacterAnimationParams.Walk)
        .Go(null, "Jump", on: CharacterAnimationParams.Jump)
        .Go(null, "Idle", on: CharacterAnimationParams.Idle)
        .Go("Jump", "Idle");

    static AnimationClip Stand() => new AnimationClip("Idle") { Loop = true }
        .Animate<Image>("fox", AnimationCurve.Linear((0, 0), (Breath, 0)), static (fox, _) => Show(fox, "idle"))
        .Animate<Transform>("fox", AnimationCurve.Smooth((0, 1), (Breath / 2, 1.02f), (Breath, 1)),
            static (fox, height) =>
            {
                // In steps, so that most frames need no drawing.
                var step = MathF.Round(height * 200) / 200;
                if (fox.LocalScale.Y != step)
                    fox.LocalScale = new Vector3(-1, step, 1);
            });

    static void Show(Image fox, string pose) => fox.Sprite = Sprites.Get($"adventure/fox-{pose}");
}
