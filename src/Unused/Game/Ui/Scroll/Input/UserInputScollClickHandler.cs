namespace Zivazo;

/// <summary>Lets an element in a scroll view be tapped while drags on it still move the scroll view.</summary>
public class UserInputScollClickHandler
    : Component, IPotentialDragHandler, IBeginDragHandler, IEndDragHandler, IDragHandler, IPointerUpHandler, IPointerDownHandler
{
    /// <summary>A press counts as a tap when it is shorter, in seconds.</summary>
    public float validMinClickTime = 0.1f;

    public SceneEvent onClick = new();

    /// <summary>Gets the drags.</summary>
    public ScrollRect? scroll;

    /// <summary>When the last press began.</summary>
    double time = double.MinValue;

    /// <summary>Stops a list that is still gliding.</summary>
    public void OnPotentialDrag(PointerEvent e) => scroll.OrNull()?.OnPotentialDrag(e);

    public virtual void OnBeginDrag(PointerEvent e) => scroll.OrNull()?.OnBeginDrag(e);

    public virtual void OnEndDrag(PointerEvent e) => scroll.OrNull()?.OnEndDrag(e);

    public virtual void OnDrag(PointerEvent e) => scroll.OrNull()?.OnDrag(e);

    public virtual void OnPointerUp(PointerEvent e)
    {
        var isTap = Time.Now - time < validMinClickTime;
        time = double.MinValue;
        if (isTap)
            onClick.Invoke();
    }

    public virtual void OnPointerDown(PointerEvent e) => time = Time.Now;
}
