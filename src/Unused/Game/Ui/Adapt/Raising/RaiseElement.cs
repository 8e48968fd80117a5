/*
 * Keeps, for each raised element, a record of the canvas and raycaster it had before, so that
 * Raise and Lower work as a pair. Raise fills the record and then puts the element on the top
 * layer; Lower takes the record out and undoes the change. A null component in the record means
 * that the element had none, so Lower destroys what it finds there instead of restoring values.
 * The table is static and shared by all callers, and it is cleared when the world is emptied.
 */
namespace Zivazo;

/// <summary>Puts an element above everything else on the screen, and back.</summary>
public static class RaiseElement
{
    sealed record RaiseOriginalState(
        Canvas? Canvas, GraphicRaycaster? Raycaster, bool OverrideSorting, string SortingLayerName, int SortingOrder);

    static readonly Dictionary<RectTransform, RaiseOriginalState> raisedElements = [];

    static RaiseElement() => World.Emptied += raisedElements.Clear;

    /// <param name="interactable">Whether the element can be pressed up there.</param>
    public static void Raise(RectTransform? element, bool interactable)
    {
        // A second Raise would record the raised state as the original one, so it is ignored, even
        // with another value for interactable.
        if (!element.IsPresent() || raisedElements.ContainsKey(element))
            return;
        var (canvas, raycaster) = (element.GetComponent<Canvas>(), element.GetComponent<GraphicRaycaster>());
        // Must be recorded before the lines below change the canvas.
        raisedElements[element] = new RaiseOriginalState(canvas, raycaster, canvas?.OverrideSorting ?? false,
            canvas?.SortingLayerName ?? SortingLayer.Default, canvas?.SortingOrder ?? 0);

        canvas ??= element.SceneObject.AddComponent<Canvas>();
        canvas.OverrideSorting = true;
        canvas.SortingLayerName = SharedParts.TopLayer;
        canvas.SortingOrder = short.MaxValue;
        if (interactable)
            raycaster ??= element.SceneObject.AddComponent<GraphicRaycaster>();
        else if (raycaster is not null)
            raycaster.Enabled = false;
    }

    public static void Lower(RectTransform? element)
    {
        // The record goes even when the element has been destroyed, so dead keys don't stay in the
        // table.
        if (element is null || !raisedElements.Remove(element, out var before) || element.IsDestroyed)
            return;
        // At once, so that the element may be raised again within this frame.
        if (before.Raycaster is null)
            EngineObject.DestroyImmediate(element.GetComponent<GraphicRaycaster>());
        else if (before.Raycaster.IsPresent())
            before.Raycaster.Enabled = true;

        if (before.Canvas is null)
        {
            EngineObject.DestroyImmediate(element.GetComponent<Canvas>());
        }
        else if (before.Canvas.IsPresent())
        {
            before.Canvas.OverrideSorting = before.OverrideSorting;
            before.Canvas.SortingLayerName = before.SortingLayerName;
            before.Canvas.SortingOrder = before.SortingOrder;
        }
    }
}
