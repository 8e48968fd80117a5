namespace Harbinet.Support.BugReport;

/// <summary>Something that can be dragged about, and always stays whole in the window.</summary>
public class DraggableUI : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public MurvikManager qaManager = null!;

    protected RectTransform rect = null!;
    protected float xMax, xMin, yMax, yMin;
    float canvasScaleFactor = 1;
    Vector2 _draggingOffset;

    public void OnPotentialDrag(PointerEvent e) { }

    public virtual void OnBeginDrag(PointerEvent e) => _draggingOffset = rect.AnchoredPosition - GetMouseScaledPosition(e);

    public virtual void OnDrag(PointerEvent e) => SetNewPosition(GetMouseScaledPosition(e) + _draggingOffset);

    public virtual void OnEndDrag(PointerEvent e) { }

    public Vector2 GetMouseScaledPosition(PointerEvent e) => e.Position / canvasScaleFactor;

    public void SetNewPosition(Vector2 position) =>
        rect.AnchoredPosition = new Vector2(Math.Max(xMin, Math.Min(position.X, xMax)), Math.Max(yMin, Math.Min(position.Y, yMax)));

    public void SetDragArea()
    {
        (xMin, yMin) = (rect.Width / 2, rect.Height / 2);
        (xMax, yMax) = (Screen.Width / canvasScaleFactor - xMin, Screen.Height / canvasScaleFactor - yMin);
    }

    public void OnDragAreaChanged(float scaleFactor)
    {
        canvasScaleFactor = scaleFactor;
        SetDragArea();
    }

    protected override void OnWakeUp() => rect = RectTransform;

    protected override void OnEnable() => qaManager.OnDragAreaChanged += OnDragAreaChanged;

    protected override void OnDestroy() => qaManager.OnDragAreaChanged -= OnDragAreaChanged;
}

/// <summary>A button that isn't pressed by the drag that moves it.</summary>
public class DraggableButton : DraggableUI
{
    Button _button = null!;

    public override void OnBeginDrag(PointerEvent e)
    {
        base.OnBeginDrag(e);
        _button.Interactable = false;
    }

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        _button.Interactable = true;
    }

    protected override void OnWakeUp()
    {
        base.OnWakeUp();
        _button = GetComponent<Button>()!;
    }
}

/// <summary>Opens the form, and is found where the tester has left it.</summary>
public sealed class MurvikButton : DraggableButton
{
    const string XKey = "MurvikButtonXPosPerc", YKey = "MurvikButtonYPosPerc";

    public void RepositionButtonOnDragArea() => SetNewPosition(new Vector2(
        xMin + Preferences.GetFloat(XKey, 0.5f) * (xMax - xMin), yMin + Preferences.GetFloat(YKey, 0.5f) * (yMax - yMin)));

    public void OnScreenOrientationChanged()
    {
        if (rect is not null)
            RepositionButtonOnDragArea();
    }

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        Preferences.SetFloat(XKey, (rect.AnchoredPosition.X - xMin) / (xMax - xMin));
        Preferences.SetFloat(YKey, (rect.AnchoredPosition.Y - yMin) / (yMax - yMin));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        qaManager.OnScreenOrientationChanged += OnScreenOrientationChanged;
        qaManager.ScreenOrientationChanged();
    }

    protected override void OnDisable()
    {
        qaManager.OnDragAreaChanged -= OnDragAreaChanged;
        qaManager.OnScreenOrientationChanged -= OnScreenOrientationChanged;
    }
}

/// <summary>Tells the form when the window has another size.</summary>
public sealed class RotationChangeCatcher : Component
{
    public MurvikManager? qaManager;

    protected override void OnRectChanged()
    {
        if (qaManager is null)
            return;
        qaManager.DragAreaChanged();
        qaManager.ScreenOrientationChanged();
    }
}
