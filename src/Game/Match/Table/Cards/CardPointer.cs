namespace ZivazoV2;

/// <summary>Tells the hand what the pointer does with a card.</summary>
public sealed class CardPointer
    : Component, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler, IBeginDragHandler, IDragHandler, IEndDragHandler,
    IPointerShaper
{
    /// <summary>A hand that clicks may slip so far, in canvas units. Whatever was carried further and put back isn't clicked.</summary>
    const float Slip = 40;

    Vector2 grip;
    float carried;

    public event Action<CardView>? Clicked;
    public event Action<CardView, bool>? Hovered;
    /// <summary>Asked before a drag: whether the card may be lifted now.</summary>
    public Func<CardView, bool>? MayLift { get; set; }
    /// <summary>Let go after a drag.</summary>
    public event Action<CardView>? Dropped;

    public PointerShape PointerShape => MayLift?.Invoke(Card) == true ? PointerShape.Hand : PointerShape.Arrow;

    CardView Card => GetComponent<CardView>()!;

    RectTransform Layer => (RectTransform)Transform.Parent!;

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && !(e.IsDragging && carried > Slip))
            Clicked?.Invoke(Card);
    }

    public void OnPointerEnter(PointerEvent e) => Hovered?.Invoke(Card, true);

    public void OnPointerExit(PointerEvent e) => Hovered?.Invoke(Card, false);

    public void OnBeginDrag(PointerEvent e)
    {
        carried = 0;
        if (MayLift?.Invoke(Card) != true)
            return;
        // In the hand it lay below its neighbours; they put it back in its row when they close up.
        Transform.SetAsLastSibling();
        grip = RectTransform.AnchoredPosition - Layer.InverseTransformPoint(e.ToWorld(e.PressPosition));
        OnDrag(e, lifting: true);
    }

    public void OnDrag(PointerEvent e) => OnDrag(e, lifting: false);

    void OnDrag(PointerEvent e, bool lifting)
    {
        if (!lifting && Card.HeldAt is null)
            return;
        Vector2 at = Layer.InverseTransformPoint(e.WorldPosition);
        carried = MathF.Max(carried, Vector2.Distance(at, Layer.InverseTransformPoint(e.ToWorld(e.PressPosition))));
        Card.HeldAt = at + grip;
        Card.FindPlace();
    }

    public void OnEndDrag(PointerEvent e) => LetGo();

    /// <summary>Otherwise the drag would end when the window is back, wherever the pointer is then.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused)
            LetGo();
    }

    void LetGo()
    {
        if (Card.HeldAt is not null)
            Dropped?.Invoke(Card);
    }
}
