namespace Harbinet.Events.Adventure;

/// <summary>A sweet for an attempt that is left, its paper for one that is used.</summary>
public sealed class AdventureAttempt : Component
{
    public SceneObject fullCandy = null!, emptyCandy = null!;
    public Ease openCurve = Ease.OutBack, closeCurve = Ease.InCubic;
    public bool active;

    public static Element Build() => Area().Layout(100, 100).Named("attempt").With<AdventureAttempt>(static it => it.Transform.Build(
        Icon("adventure/sweet-empty", 100).At(new Vector2(0.5f)).Do(built => it.emptyCandy = built),
        Icon("adventure/sweet-full", 100).At(new Vector2(0.5f)).Do(built => it.fullCandy = built)));

    public void Fill(bool isFull)
    {
        active = isFull;
        Show(fullCandy, isFull);
        Show(emptyCandy, !isFull);
    }

    public void ActivateCandy() => Turn(isFull: true);

    public void DeactivateCandy() => Turn(isFull: false);

    void Turn(bool isFull)
    {
        if (active == isFull)
            return;
        active = isFull;
        var (going, coming) = isFull ? (emptyCandy, fullCandy) : (fullCandy, emptyCandy);
        Tweens.Kill(fullCandy.Transform);
        Tweens.Kill(emptyCandy.Transform);
        going.Transform.TweenScale(0, 0.4).SetEase(closeCurve).OnComplete(() =>
        {
            going.SetActive(false);
            coming.Transform.LocalScale = Vector3.Zero;
            coming.SetActive(true);
            coming.Transform.TweenScale(1, 0.3).SetEase(openCurve);
        });
    }

    static void Show(SceneObject candy, bool isShown)
    {
        candy.Transform.LocalScale = Vector3.One;
        candy.SetActive(isShown);
    }
}
