namespace Harbinet.Tournament;

/// <summary>A team's picture in a slot of the bracket. The player's own has a gold ring.</summary>
public sealed class TeamEmblem : Component
{
    static readonly Sprite Empty = Sprites.Get("tournament/slot-empty");

    /// <summary>What a team that is out is multiplied by.</summary>
    static readonly Color Out = Color.Hex("9A4048");

    public Image picture = null!, ring = null!;

    public static Element Build() => Driven<TeamEmblem>(static it => Area(
        Picture("tournament/slot-empty").Fill().Out<Image>(image => it.picture = image),
        Picture("ui/ring-gold").Inset(-9).Hidden().Out<Image>(image => it.ring = image))).Size(BracketLayout.Emblem, BracketLayout.Emblem);

    /// <param name="sprite">None empties the slot.</param>
    public void Show(Sprite? sprite, bool isUser)
    {
        picture.Sprite = sprite ?? Empty;
        ring.SceneObject.SetActive(isUser);
        picture.Color = ring.Color = Color.White;
    }

    /// <summary>The picture has gone on to the next box, and leaves a trace.</summary>
    public void GoOn() => picture.Color = ring.Color = Color.White.WithAlpha(0.6f);

    public void Lose(float seconds)
    {
        picture.TweenColor(Out, seconds);
        ring.TweenColor(Out, seconds);
    }

    public void Land()
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.One;
        new Sequence().Append(Transform.TweenScale(1.2f, 0.15))
            .Append(Transform.TweenScale(1, 0.5).SetEase(Ease.OutBack)).SetTarget(Transform);
    }
}
