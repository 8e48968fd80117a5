namespace Zivazo;

/// <summary>Rays of light all round its middle. It also fans out objects of others.</summary>
public sealed class RayCreator : Component
{
    /// <summary>How many there are.</summary>
    public int rays;

    public Sprite? rayImage;

    public void Create()
    {
        DestroyRays();
        CreateRays();
    }

    public void CreateRays()
    {
        for (var i = 0; i < rays; i++)
        {
            var container = SceneObject.Rect("RayContainer" + i, Transform).RectTransform!;
            Place(container, new Vector2(0, 0.5f), new Vector2(0.5f, 1), new Vector2(1, 0));
            container.LocalRotation = 360f / rays * i;

            var ray = SceneObject.Rect("Ray" + i, container);
            var image = ray.AddComponent<Image>(it => (it.Sprite, it.PreserveAspect, it.RaycastTarget) = (rayImage, true, false));
            image.SetNativeSize();
            Place(ray.RectTransform!, new Vector2(0, 0.02f), Vector2.One, new Vector2(1.08f, 0));
        }
    }

    public void DestroyRays()
    {
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
            DestroyImmediate(Transform.GetChild(i).SceneObject);
    }

    /// <summary>Fans the objects out from the middle.</summary>
    /// <param name="startingAngle">The direction of the middle one, in degrees from upright.</param>
    /// <param name="spread">The angle that they share.</param>
    public void CreateRays(float startingAngle, float spread, IReadOnlyList<RectTransform> objects)
    {
        var step = spread / Math.Max(1, objects.Count);
        for (var i = 0; i < objects.Count; i++)
        {
            objects[i].SetParent(Transform, worldPositionStays: false);
            objects[i].SetAsFirstSibling();
            var size = objects[i].Size;
            Place(objects[i], new Vector2(0.5f), new Vector2(0.5f), new Vector2(0.5f, 0));
            objects[i].SizeDelta = size;
            objects[i].LocalRotation = startingAngle - step * (objects.Count / 2) + step * i;
        }
    }

    protected override void OnWakeUp() => CreateRays();

    static void Place(RectTransform rect, Vector2 from, Vector2 to, Vector2 pivot)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (from, to, pivot);
        rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
    }
}
