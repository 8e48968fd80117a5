namespace Zivazo;

/// <summary>Remembers the centred element of a <see cref="SnapScroll"/> and knows its neighbours; the ends are neighbours too.</summary>
public class TracksScroll : Component
{
    public SnapScroll? snapScroll;

    /// <summary>-1 before anything was centred.</summary>
    protected int centeredElementIndex = -1;

    public int TotalScrollElements => snapScroll.OrNull()?.ScrollElements.Count ?? 0;

    public void OnElementCentered(int index, RectTransform element) => centeredElementIndex = index;

    public void OnElementUncentered(int index, RectTransform element) { }

    public int GetNextElementInScroll() => SnapMath.Wrap(centeredElementIndex + 1, TotalScrollElements);

    public int GetPreviousElementInScroll() => SnapMath.Wrap(centeredElementIndex - 1, TotalScrollElements);
}

/// <summary>Also steps to the neighbours.</summary>
public sealed class OrientationScroll : TracksScroll
{
    public void SelectNext() => Center(GetNextElementInScroll());

    public void SelectPrevious() => Center(GetPreviousElementInScroll());

    void Center(int element)
    {
        if (centeredElementIndex >= 0)
            snapScroll.OrNull()?.CenterOn(element, instant: false);
    }
}
