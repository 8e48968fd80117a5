namespace Zivazo.StoreV2;

/// <summary>
/// Turns a drag on what lies inside it into one slide, and lets the list around it scroll all the same. A button inside
/// takes its own clicks, so a tap is told once.
/// </summary>
public sealed class SceneSlideDirectionInputReceiver : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler,
    IPointerClickHandler
{
    // Named for where the next page lies: a drag to the right slides to the left.
    public SceneEvent slideUp = new();
    public SceneEvent slideDown = new();
    public SceneEvent slideLeft = new();
    public SceneEvent slideRight = new();
    public SceneEvent onClick = new();
    public float minDistance = 1;

    bool _sent;
    bool wasDragged;

    ScrollRect? List => GetComponentInParent<ScrollRect>();

    public void OnPotentialDrag(PointerEvent e)
    {
        wasDragged = false;
        List?.OnPotentialDrag(e);
    }

    public void OnBeginDrag(PointerEvent e)
    {
        (_sent, wasDragged) = (false, true);
        List?.OnBeginDrag(e);
    }

    public void OnDrag(PointerEvent e)
    {
        List?.OnDrag(e);
        var (across, along) = (MathF.Abs(e.Delta.X), MathF.Abs(e.Delta.Y));
        if (_sent || across < minDistance && along < minDistance)
            return;
        _sent = true;
        if (across > along)
            (e.Delta.X > 0 ? slideLeft : slideRight).Invoke();
        else
            (e.Delta.Y > 0 ? slideDown : slideUp).Invoke();
    }

    public void OnEndDrag(PointerEvent e) => List?.OnEndDrag(e);

    public void OnPointerClick(PointerEvent e)
    {
        if (!wasDragged && e.Button == PointerButton.Left)
            onClick.Invoke();
    }
}
