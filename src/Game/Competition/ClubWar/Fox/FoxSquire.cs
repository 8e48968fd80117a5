namespace Harbinet.ClubWarTower;

/// <summary>The fox who squires the war. He breathes, and hops whenever his mood changes.</summary>
static class FoxSquire
{
    const float Breath = 2;
    const float Hop = 0.28f;

    [SceneTemplate("war-fox")]
    public static Element Build() => Area(Picture("war/fox-idle").At(new Vector2(0.5f)).Named("fox"))
        .Size(0, 0).Named("squire").With<Animator>(static animator => animator.Controller = Moods());

    static AnimatorController Moods()
    {
        var moods = new AnimatorController().State("Stand idle", Stand("idle"));
        foreach (var (mood, pose) in new[] { ("Idle", "idle"), ("Happy", "happy"), ("Sad", "sad"), ("Matchmaking", "spyglass") })
        {
            if (pose != "idle")
                moods.State($"Stand {pose}", Stand(pose));
            moods.State($"Hop {pose}", Jump(pose)).Go(null, $"Hop {pose}", on: mood).Go($"Hop {pose}", $"Stand {pose}");
        }

        return moods;
    }

    static AnimationClip Stand(string pose) => new AnimationClip($"Stand {pose}") { Loop = true }
        .Animate<Image>("fox", AnimationCurve.Linear((0, 0), (Breath, 0)), (fox, _) => Show(fox, pose))
        .Animate<Transform>("fox", AnimationCurve.Smooth((0, 1), (Breath / 2, 1.02f), (Breath, 1)), static (fox, height) =>
        {
            // In steps, so that most frames need no drawing.
            var step = MathF.Round(height * 200) / 200;
            if (fox.LocalScale.Y != step)
                fox.LocalScale = new Vector3(1, step, 1);
        });

    static AnimationClip Jump(string pose) => new AnimationClip($"Hop {pose}")
        .Animate<Image>("fox", AnimationCurve.Linear((0, 0), (Hop, 0)), (fox, _) => Show(fox, pose))
        .Animate<RectTransform>("fox", AnimationCurve.Smooth((0, 0), (Hop / 2, 44), (Hop, 0)),
            static (fox, height) => fox.AnchoredPosition = new Vector2(0, height));

    static void Show(Image fox, string pose)
    {
        var sprite = Sprites.Get($"war/fox-{pose}");
        if (fox.Sprite != sprite)
            fox.Sprite = sprite;
    }
}
