namespace Zivazo;

/// <summary>
/// Lifts chosen objects above a dark overlay, where they can still be pressed, and puts them back. It lies on the
/// overlay and takes the presses that miss the lifted objects.
/// </summary>
public sealed class ObjectEnhancer : Component, IPointerClickHandler, IPointerDownHandler, IPointerUpHandler
{
    /// <summary>One above the order of the own canvas.</summary>
    const int OrderAbove = int.MinValue;

    /// <summary>The layer of the own canvas.</summary>
    const int OwnLayer = 0;

    /// <summary>What the object was like before it was lifted. Without a canvas of its own, the one beside it is the reference.</summary>
    readonly record struct EnhanceData(
        Canvas Canvas, GraphicRaycaster? Raycaster, bool HadCanvas, bool PreviousOverrideSorting, int PreviousSortingLayer,
        int PreviousSortingOrder);

    /// <summary>Dims the screen while anything is lifted.</summary>
    public Graphic? overlay;

    /// <summary>Puts everything back when this is disabled.</summary>
    public bool unenhanceOnDisable;

    readonly Dictionary<SceneObject, EnhanceData> enhancedObjects = [];

    public bool HasEnhanced(SceneObject target) => enhancedObjects.ContainsKey(target);

    /// <param name="orderInLayer">One above the own canvas when it is left out.</param>
    /// <param name="targetLayer">The sorting layer's id; 0 for the one of the own canvas.</param>
    public void Enhance(SceneObject? target, int orderInLayer = OrderAbove, int targetLayer = OwnLayer)
    {
        ArgumentNullException.ThrowIfNull(target);
        if (HasEnhanced(target))
        {
            Log.Warning($"{this}: {target.Name} is already enhanced");
            return;
        }

        if (GetComponentInParent<Canvas>(includeInactive: true) is not { } reference || reference.SceneObject == target)
            throw new InvalidOperationException("target must be child inside canvas and should not have canvas");

        var raycaster = reference.GetComponent<GraphicRaycaster>();
        var own = target.GetComponent<Canvas>();
        enhancedObjects[target] = own is null
            ? new EnhanceData(reference, raycaster, false, false, 0, 0)
            : new EnhanceData(own, raycaster, true, own.OverrideSorting, own.SortingLayerId, own.SortingOrder);

        own ??= target.AddComponent<Canvas>();
        own.OverrideSorting = true;
        own.SortingLayerId = targetLayer == OwnLayer ? reference.SortingLayerId : KnownLayer(targetLayer);
        own.SortingOrder = orderInLayer == OrderAbove ? reference.SortingOrder + 1 : orderInLayer;
        if (reference.TakesPointer)
            target.GetOrAdd<GraphicRaycaster>().Enabled = true;
        if (overlay.IsPresent())
            overlay.Enabled = true;
    }

    /// <inheritdoc cref="Enhance(SceneObject?, int, int)"/>
    public void Enhance(Transform? target, int orderInLayer = OrderAbove, int targetLayer = OwnLayer) =>
        Enhance(target?.SceneObject, orderInLayer, targetLayer);

    public void Unenhance(SceneObject? target)
    {
        ArgumentNullException.ThrowIfNull(target);
        if (!enhancedObjects.Remove(target, out var before))
        {
            Log.Info($"{this}: {target.Name} is not enhanced");
            return;
        }

        // Nothing is left to put back of an object that went while it was lifted.
        if (target.IsPresent())
            PutBack(target, before);
        if (enhancedObjects.Count == 0 && overlay.IsPresent())
            overlay.Enabled = false;
    }

    public void Unenhance(Transform? target) => Unenhance(target?.SceneObject);

    /// <summary>Puts back whatever is lifted.</summary>
    public void Unenhance()
    {
        foreach (var target in enhancedObjects.Keys.ToArray())
            Unenhance(target);
    }

    public void OnPointerClick(PointerEvent e) { }

    public void OnPointerDown(PointerEvent e) { }

    public void OnPointerUp(PointerEvent e) { }

    protected override void OnDisable()
    {
        if (unenhanceOnDisable)
            Unenhance();
    }

    static void PutBack(SceneObject target, EnhanceData before)
    {
        if (!before.HadCanvas)
        {
            // At once, so that the next step of a tutorial may lift the same object within this frame.
            DestroyImmediate(target.GetComponent<GraphicRaycaster>());
            DestroyImmediate(target.GetComponent<Canvas>());
            return;
        }

        if (!before.Canvas.IsPresent())
            return;
        before.Canvas.OverrideSorting = before.PreviousOverrideSorting;
        before.Canvas.SortingLayerId = before.PreviousSortingLayer;
        before.Canvas.SortingOrder = before.PreviousSortingOrder;
    }

    static int KnownLayer(int id) => id > 0 && id < SortingLayer.Names.Count ? id : 0;
}
