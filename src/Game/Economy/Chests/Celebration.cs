namespace Harbinet.Economy;

/// <summary>Rays, confetti and flags behind a prize. Each cheer sets them going, and they come to rest again.</summary>
public sealed class Celebration : Component
{
    const int StringsOfFlags = 8;
    const float FlagsHeight = 200;

    public CanvasGroup godRays = null!;
    public Sunburst rays = null!;
    public Confetti confetti = null!;
    public RectTransform flags = null!;

    /// <summary>Fills its parent; the light stands at the given spots.</summary>
    public static Element Behind(Spot portrait, Spot landscape) => parent =>
    {
        var party = Area().Named("Celebration")(parent).AddComponent<Celebration>();
        party.Transform.Build(
            Area(
                Area(Sunburst.Build(2000).Out<Sunburst>(it => party.rays = it), Picture("ui/glow").Size(1100, 1100))
                    .With<CanvasGroup>(it => (party.godRays = it).Alpha = 0),
                Area().With<Confetti>(it => party.confetti = it)).Size(100, 100).In(portrait, landscape),
            Area([.. Enumerable.Range(0, StringsOfFlags)
                .Select(i => Picture("ui/bunting").At(new Vector2(0.5f, 1), (i - (StringsOfFlags - 1) / 2f) * 540))])
                .Top(1).Out<RectTransform>(it => party.flags = it));
        return party.SceneObject;
    };

    /// <summary>The flags make room for the top bar.</summary>
    public void PutOut()
    {
        godRays.TweenFade(0, 0.6f);
        flags.TweenAnchorPositionY(FlagsHeight, 0.3f).SetEase(Ease.InQuad);
    }

    /// <param name="silently">Something else is heard already.</param>
    public void Cheer(bool silently = false)
    {
        godRays.TweenFade(1, 0.3f);
        rays.Swing();
        Tweens.Kill(flags, complete: true);
        flags.AnchoredPosition = Vector2.Zero;
        flags.TweenPunchScale(new Vector3(0, 0.16f, 0), 0.9f, 4);
        confetti.Burst(28);
        if (!silently)
            FXController.Instance?.PlayMelody(SoundId.winningDeclaration);
    }
}
