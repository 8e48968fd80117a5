namespace Zivazo;

/// <summary>Hands on what the pointer does on this object.</summary>
public sealed class SceneInputReceiver : Component, IPointerClickHandler, IPointerDownHandler, IPointerEnterHandler, IPointerExitHandler,
    IPointerUpHandler, IBeginDragHandler, IEndDragHandler, IDragHandler
{
    public SceneEvent<PointerEvent> pointerClickEvent = new();
    public SceneEvent<PointerEvent> pointerDownEvent = new();
    public SceneEvent<PointerEvent> pointerEnterEvent = new();
    public SceneEvent<PointerEvent> pointerExitEvent = new();
    public SceneEvent<PointerEvent> pointerUpEvent = new();
    public SceneEvent<PointerEvent> pointerDragEvent = new();
    public SceneEvent<PointerEvent> pointerBeginDragEvent = new();
    public SceneEvent<PointerEvent> pointerEndDragEvent = new();

    public void OnPointerClick(PointerEvent e) => pointerClickEvent.Invoke(e);

    public void OnPointerDown(PointerEvent e) => pointerDownEvent.Invoke(e);

    public void OnPointerEnter(PointerEvent e) => pointerEnterEvent.Invoke(e);

    public void OnPointerExit(PointerEvent e) => pointerExitEvent.Invoke(e);

    public void OnPointerUp(PointerEvent e) => pointerUpEvent.Invoke(e);

    public void OnBeginDrag(PointerEvent e) => pointerBeginDragEvent.Invoke(e);

    public void OnEndDrag(PointerEvent e) => pointerEndDragEvent.Invoke(e);

    public void OnDrag(PointerEvent e) => pointerDragEvent.Invoke(e);
}
