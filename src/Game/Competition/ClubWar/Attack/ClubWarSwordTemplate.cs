namespace Harbinet.ClubWarTower;

/// <summary>A sword of an attack: it pops up in the row, then flies into the tower with its point first.</summary>
public sealed class ClubWarSwordTemplate : Component
{
    const float Height = 190;

    public RectTransform swordTransform = null!;
    public float interSwordDelay = 0.06f, interAnimationDelay = 0.06f;
    public float popAmount = 0.35f, popDuration = 0.22f, tweenDuration = 0.26f, finalScale = 0.5f;

    /// <summary>How many swords it stands for, where there are too many to show.</summary>
    public int Count { get; private set; }

    /// <param name="width">Its room in the row, over which it may stand out.</param>
    public static Element Build(float width, int count) => Driven<ClubWarSwordTemplate>(sword => Area(
            Icon("war/sword", Height).At(new Vector2(0.5f)).Hidden()
                .Do(built => (sword.swordTransform, sword.Count) = (built.RectTransform!, count))))
        .Layout(width, Height).Named("sword");

    /// <summary>Ends when it stands in the row.</summary>
    public async Task PopSword(int index)
    {
        await Frames.Delay(interSwordDelay * index, this);
        swordTransform.SceneObject.SetActive(true);
        swordTransform.Pop(popAmount, popDuration);
        await Frames.Delay(popDuration, this);
    }

    public void StartPath(RectTransform finalTransform, int index, Action landed)
    {
        new Sequence().InsertCallback(interAnimationDelay * index, Fly).SetTarget(this);

        void Fly()
        {
            var target = finalTransform.WorldCenter();
            var way = (target - swordTransform.Position).AsVector2();
            swordTransform.LocalRotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90;
            Tweens.Kill(swordTransform);
            swordTransform.TweenScale(finalScale, tweenDuration).SetEase(Ease.InQuad);
            swordTransform.TweenMove(target, tweenDuration).SetEase(Ease.InQuad).OnComplete(() =>
            {
                landed();
                Destroy(SceneObject);
            });
        }
    }

    protected override void OnDestroy() => Tweens.Kill(this);
}
