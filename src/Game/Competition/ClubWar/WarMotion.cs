namespace Harbinet.ClubWarTower;

/// <summary>Movements that all parts of the club war share.</summary>
static class WarMotion
{
    /// <summary>Above the dark veil of an attack, and what flies above that.</summary>
    public const int LitOrder = 100, FlyingOrder = 200;

    /// <summary>Swells once and is itself again, whatever it was doing.</summary>
    public static void Pop(this Transform shown, float amount, float seconds, Ease ease = Ease.OutBack)
    {
        Tweens.Kill(shown);
        shown.LocalScale = Vector3.One;
        shown.DOPunchScaleExtension(amount, seconds, ease);
    }

    public static void Raise(this SceneObject shown, int order)
    {
        var canvas = shown.GetOrAdd<Canvas>();
        (canvas.OverrideSorting, canvas.SortingLayerName, canvas.SortingOrder) = (true, "Panel", order);
    }

    public static Vector3 WorldCenter(this RectTransform shown) => new(shown.TransformPoint(shown.Rect.Center), shown.Position.Z);

    /// <summary>Back to its place among the others.</summary>
    public static void Lower(this SceneObject shown) => shown.GetComponent<Canvas>()?.OverrideSorting = false;
}
