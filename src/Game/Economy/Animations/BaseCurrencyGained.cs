namespace Harbinet.Economy;

/// <summary>One flying icon. It aims at the end marker in every frame, so it follows a counter that moves.</summary>
public abstract class BaseCurrencyGained : Component
{
    protected CurrencyGainedConfig config = null!;

    /// <summary>Ends when the icon has landed.</summary>
    public Task Fill(
        BaseCurrencyAnimationParams parameters, CurrencyGainedConfig manner, Transform start, Transform end,
        Action onTargetReached, int index)
    {
        config = manner;
        // A screen that goes with a restart lets its gains fly while nothing can wake any more.
        var picture = GetComponentInChildren<Image>(includeInactive: true)!;
        picture.Sprite = SpriteOf(parameters, index) ?? picture.Sprite;
        picture.PreserveAspect = true;
        picture.Transform.LocalScale = new Vector3(parameters.IconScale);
        Transform.LocalPosition = start.LocalPosition + new Vector3(config.RandomStartPosition, config.RandomStartPosition, 0);
        Transform.LocalScale = new Vector3(config.StartingScale);
        return StartPath(end, config.DelayOf(index), onTargetReached);
    }

    protected abstract Sprite? SpriteOf(BaseCurrencyAnimationParams parameters, int index);

    /// <summary>After the delay of this icon.</summary>
    protected virtual void OnPathStarted() { }

    /// <summary>The points that the icon passes, the end last.</summary>
    protected virtual Vector2[] CalculatePath(Vector2 start, Vector2 end) =>
        [start, (start + end) / 2 + new Vector2(0, config.YOffset.Pick()), end];

    Task StartPath(Transform end, float delay, Action onTargetReached)
    {
        var path = CalculatePath(Transform.LocalPosition.AsVector2(), end.LocalPosition.AsVector2());
        var group = GetComponent<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenFade(1, config.FadeDuration).SetEase(config.FadeCurve).SetDelay(delay);
        Transform.TweenScale(1, config.CurrencyPathDuration).SetEase(config.ScaleCurve).SetDelay(delay);
        return Tweens.To(static () => 0f, Move, 1f, config.CurrencyPathDuration).SetEase(config.PathCurve).SetDelay(delay).SetTarget(this)
            .OnStart(OnPathStarted).OnComplete(Land).ToTask();

        void Move(float share)
        {
            path[^1] = end.LocalPosition.AsVector2();
            Transform.LocalPosition = new Vector3(Along(path, share), 0);
        }

        void Land()
        {
            group.Alpha = 0;
            onTargetReached();
        }
    }

    /// <summary>A Catmull-Rom spline that spends the same share on every leg, so the short first one is the slow one.</summary>
    static Vector2 Along(Vector2[] path, float share)
    {
        var last = path.Length - 1;
        var leg = Math.Clamp((int)(share * last), 0, last - 1);
        var t = share * last - leg;
        var (a, b, c, d) = (path[Math.Max(leg - 1, 0)], path[leg], path[leg + 1], path[Math.Min(leg + 2, last)]);
        return b + t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))) / 2;
    }
}

/// <summary>A piece of a balance. It is thrown aside before it turns to the counter.</summary>
public sealed class DeltaCurrencyGained : BaseCurrencyGained
{
    protected override Sprite? SpriteOf(BaseCurrencyAnimationParams parameters, int index) => parameters.Currency.Icon();

    protected override void OnPathStarted() =>
        GetComponentInChildren<Image>(includeInactive: true)!.SceneObject.GetOrAdd<ShineEffect>()
            .DOEffectFactor(config.CurrencyPathDuration);

    protected override Vector2[] CalculatePath(Vector2 start, Vector2 end) =>
        [start, start + config.MidPoint, (start + end) / 2 + config.ThreeQuarter, end];
}

public sealed class IngredientsCurrencyGained : BaseCurrencyGained
{
    protected override Sprite? SpriteOf(BaseCurrencyAnimationParams parameters, int index) =>
        parameters is IngredientsAnimationParams { Ingredients: [var first, ..] all }
            ? ServiceLocator.FoodPalaceManager.GetIngredientSprite((all.ElementAtOrDefault(index) ?? first).ID)
                ?? parameters.Currency.Icon()
            : null;
}

public sealed class CollectiblesCurrencyGained : BaseCurrencyGained
{
    protected override Sprite? SpriteOf(BaseCurrencyAnimationParams parameters, int index) =>
        parameters is CollectiblesAnimationParams { Collectibles: var stickers } && stickers.ElementAtOrDefault(index) is { } sticker
            ? ServiceLocator.CollectiblesDataGetter.GetCollectibleSprite(sticker.collection, sticker.collectible)
            : CurrencyType.Collectible.Icon();
}

public sealed class CouponIngredientsCurrencyGained : BaseCurrencyGained
{
    protected override Sprite? SpriteOf(BaseCurrencyAnimationParams parameters, int index) =>
        (parameters is CouponIngredientsAnimationParams { CouponIngredients: [var first, ..] all }
            ? CouponFactory.Current?.PictureOf((all.ElementAtOrDefault(index) ?? first).ID)
            : null)
        ?? CurrencyType.CouponIngredients.Icon();
}
