namespace ZivazoV2;

/// <summary>How a card lies on the screen.</summary>
/// <param name="Position">From the middle of the table area, in canvas units.</param>
/// <param name="Scale">1 is a card 250 units wide.</param>
public readonly record struct CardPose(Vector2 Position, float Rotation, float Scale)
{
    public static CardPose Between(CardPose from, CardPose to, float share) => new(
        Vector2.Lerp(from.Position, to.Position, share),
        // Turned the short way round.
        from.Rotation + MathF.IEEERemainder(to.Rotation - from.Rotation, 360) * share,
        float.Lerp(from.Scale, to.Scale, share));
}
