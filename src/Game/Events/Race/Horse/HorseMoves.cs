namespace Harbinet.Events;

/// <summary>How horses move. All of it changes in steps, so that most frames need no drawing.</summary>
static class HorseMoves
{
    const float Stride = 0.14f, Bite = 0.18f, Breath = 2.8f;

    /// <summary>For a horse that is looked at: it breathes, and pricks up its ears now and then.</summary>
    public static readonly AnimatorController Large = Moves(Alive("Idle", "idle", "eat"));

    /// <summary>For the many small ones: each stands still for seconds on end.</summary>
    public static readonly AnimatorController Small =
        Moves(Poses("Idle", true, ("idle", 5.5f), ("eat", 0.3f), ("idle", 3.2f), ("run-2", 0.2f)));

    static AnimatorController Moves(AnimationClip idle) => new AnimatorController()
        .State("Idle", idle)
        .State("Eat", Poses("Eat", false, ("eat", Bite), ("idle", Bite), ("eat", Bite), ("idle", Bite)))
        .State("Step", Gallop("Step"))
        .State("Run", Gallop("Run"))
        .State("Win", Poses("Win", true, ("win", 1.9f)).Animate<RectTransform>("horse",
            AnimationCurve.Smooth((0, 0), (0.16f, 22), (0.32f, 0), (0.44f, 9), (0.56f, 0), (1.9f, 0)), Rise))
        .State("Lost", Alive("Lost", "lost"))
        .State("Banner", Alive("Banner", "banner"))
        .Go(null, "Banner", on: "Banner")
        .Go(null, "Win", on: "Win")
        .Go(null, "Lost", on: "Lost")
        .Go(null, "Run", on: "Run")
        .Go(null, "Step", on: "Step")
        .Go(null, "Eat", on: "Eat")
        .Go(null, "Idle", on: "Idle")
        .Go("Eat", "Idle");

    static AnimationClip Gallop(string name) => Poses(name, true, ("run-1", Stride), ("run-2", Stride))
        .Animate<RectTransform>("horse", AnimationCurve.Smooth((0, 0), (Stride, 8), (2 * Stride, 0)), Rise);

    /// <param name="gesture">Another pose that it strikes for a moment after every other breath.</param>
    static AnimationClip Alive(string name, string pose, string? gesture = null) =>
        (gesture is null ? Poses(name, true, (pose, 2 * Breath)) : Poses(name, true, (pose, 2 * Breath - 0.3f), (gesture, 0.3f)))
        .Animate<Transform>(
            "horse", AnimationCurve.Smooth((0, 1), (Breath / 2, 1.012f), (Breath, 1), (Breath * 1.5f, 1.012f), (2 * Breath, 1)),
            static (horse, height) =>
            {
                var step = MathF.Round(height * 250) / 250;
                if (horse.LocalScale.Y != step)
                    horse.LocalScale = new Vector3(1, step, 1);
            });

    static AnimationClip Poses(string name, bool loop, params (string Pose, float Seconds)[] poses)
    {
        var clip = new AnimationClip(name) { Loop = loop, Length = poses.Sum(static pose => pose.Seconds) };
        clip.Call(0, static animator => animator.GetComponent<HorseTemplateController>()!.Rest());
        var time = 0f;
        foreach (var (pose, seconds) in poses)
        {
            clip.Call(time, animator => animator.GetComponent<HorseTemplateController>()!.Strike(pose));
            time += seconds;
        }

        return clip;
    }

    static void Rise(RectTransform horse, float height)
    {
        if (horse.AnchoredPosition.Y != MathF.Round(height))
            horse.AnchoredPosition = new Vector2(0, MathF.Round(height));
    }
}
