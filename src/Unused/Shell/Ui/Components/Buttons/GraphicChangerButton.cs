namespace Zivazo;

/// <summary>A button that greys further graphics along with itself.</summary>
public sealed class GraphicChangerButton : Button
{
    public List<Graphic> changeColorGraphics = [];

    protected override void DoStateTransition(SelectionState state, bool instant)
    {
        base.DoStateTransition(state, instant);
        foreach (var graphic in changeColorGraphics)
            graphic.Color = Colors[IsInteractable ? SelectionState.Normal : SelectionState.Disabled];
    }
}
