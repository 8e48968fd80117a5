using Harbinet.Economy;

namespace Zivazo;

/// <summary>The safe itself. Its wheel turns, its door swings open, and what was in it shows for a while.</summary>
public sealed class SafeDoor : Component
{
    const float Canvas = 640;

    /// <summary>Where the hinges are, from the picture's left edge.</summary>
    const float Hinges = 124;

    /// <summary>Its size before it comes forward.</summary>
    const float Small = 0.86f;

    const double TurnSeconds = 0.6, SwingSeconds = 0.15;

    SceneObject open = null!;
    Transform leaf = null!, wheel = null!;
    CanvasGroup heap = null!;

    public static Element Build() => Area().Size(Canvas, Canvas).With<SafeDoor>(static safe => safe.Transform.Build(
        Picture("safe/body").At(new Vector2(0.5f), pivot: new Vector2(0.5f)),
        Picture("safe/heap").At(new Vector2(0.5f, 0), 0, Canvas - 512).With<CanvasGroup>(group => (safe.heap, group.Alpha) = (group, 0))
            .Containing(Source(CurrencyType.Coins), Source(CurrencyType.Tokens)),
        Area(Picture("safe/door").At(new Vector2(0.5f), pivot: new Vector2(0.5f)),
                Picture("safe/wheel").At(new Vector2(0.5f)).Do(built => safe.wheel = built.Transform))
            .Size(Canvas, Canvas).At(new Vector2(Hinges / Canvas, 0.5f), pivot: new Vector2(Hinges / Canvas, 0.5f))
            .Do(built => safe.leaf = built.Transform),
        Picture("safe/door-open").At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Hidden().Do(built => safe.open = built))).Scaled(Small);

    static Element Source(CurrencyType currency) => Area().With<CurrencySource>(source => source.type = currency);

    /// <summary>Comes into view.</summary>
    public void Show()
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = new Vector3(Small, Small, 1);
        Transform.TweenScale(1, 0.5).SetEase(Ease.OutBack);
    }

    public void Open()
    {
        heap.Alpha = 1;
        wheel.TweenRotation(-360, TurnSeconds).SetEase(Ease.InOutCubic).OnComplete(() =>
        {
            wheel.LocalRotation = 0;
            leaf.TweenScale(new Vector3(0.04f, 1, 1), SwingSeconds).SetEase(Ease.InQuad).OnComplete(() =>
            {
                leaf.SceneObject.SetActive(false);
                open.SetActive(true);
            });
        });
    }

    /// <summary>Its content has gone to the player.</summary>
    public void Empty() => heap.TweenFade(0, 1.2).SetDelay(0.5);

    public void Close()
    {
        open.SetActive(false);
        leaf.SceneObject.SetActive(true);
        leaf.TweenScale(1, SwingSeconds).SetEase(Ease.OutQuad).OnComplete(() =>
            wheel.TweenRotation(360, TurnSeconds).SetEase(Ease.InOutCubic).OnComplete(() => wheel.LocalRotation = 0));
    }
}
