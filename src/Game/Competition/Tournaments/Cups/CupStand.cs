namespace Harbinet.Tournament;

/// <summary>A cup on the pedestal of its level. One that was never won stands in the dark.</summary>
public sealed class CupStand : Component
{
    static readonly Color InTheDark = Color.Hex("3C2C74");

    public Image cup = null!, pedestal = null!;

    /// <param name="width">The pedestal's; the element's place lies on its top.</param>
    public static Element Build(float width) => Driven<CupStand>(stand => Area(
        Picture("tournament/base-silver").Size(width, width * 110 / 240).At(new Vector2(0.5f)).Out<Image>(image => stand.pedestal = image),
        Picture("tournament/cup-unknown").Size(width * 1.08f, width * 1.08f * 1.2f).At(new Vector2(0.5f))
            .Out<Image>(image => stand.cup = image))).Size(0, 0);

    public void PopIn(double delay = 0)
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = new Vector3(0, 0, 1);
        Transform.TweenScale(1, 0.35).SetDelay(delay).SetEase(Ease.OutBack);
    }

    /// <param name="trophyId">An empty one is still to be drawn.</param>
    public void Show(string trophyId, int stars, bool isWon = true)
    {
        var looks = ServiceLocator.TrophiesManager.ConfigOrPackaged;
        cup.Sprite = looks.TrophiesDictionary.GetValueOrDefault(trophyId)?.trophy ?? Sprites.Get("tournament/cup-unknown");
        pedestal.Sprite = looks.GetBase(stars) ?? pedestal.Sprite;
        cup.Color = pedestal.Color = isWon ? Color.White : InTheDark;
    }
}
