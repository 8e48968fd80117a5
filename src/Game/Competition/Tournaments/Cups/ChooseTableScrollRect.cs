namespace Zivazo;

/// <summary>The shelf of the cups. It tells when a cell has come to the front, and its table if that is a table's card.</summary>
public class ChooseTableScrollRect : SnappedScrollRect
{
    public sealed class ChooseTableSnapEvent : SceneEvent<GameTable?>;

    ChooseTableSnapEvent _snapCompleted = new();
    SceneEvent _dragStart = new();

    public ChooseTableSnapEvent snapCompleted => _snapCompleted;

    public SceneEvent dragStart => _dragStart;

    /// <summary>Raised with no table when the front cell is no table button.</summary>
    public void InvokeSnapCompleted()
    {
        if (FrontCell is { } cell)
            snapCompleted.Invoke(cell.GetComponent<ChooseTableButtonController>()?.CurrentTable);
    }

    public override void OnSnapCompleted()
    {
        base.OnSnapCompleted();
        InvokeSnapCompleted();
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        base.OnBeginDrag(e);
        dragStart.Invoke();
    }
}
