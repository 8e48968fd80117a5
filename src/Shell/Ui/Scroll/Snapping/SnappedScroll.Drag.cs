namespace com.Harbinet.Layout;

/// <summary>Follows the player's hand. The scroll view moves the content; what comes after the release is decided here.</summary>
public partial class SnappedScroll
{
    bool startDrag = true;
    bool isActuallyDragging;
    Vector3 positionOnDragStart;
    int pageOnDragStart;
    bool fastSwipeTimer;
    int fastSwipeCounter;
    float fastSwipeSeconds;

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (Locked || e.Button != PointerButton.Left)
            return;
        UpdateScrollbar(linkSteps: false);
        (fastSwipeCounter, fastSwipeSeconds, fastSwipeTimer) = (0, 0, true);
        isActuallyDragging = true;
        positionOnDragStart = new Vector3(e.Position, 0);
        pageOnDragStart = CurrentPage();
        StartPageChange();
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (Locked || e.Button != PointerButton.Left)
            return;
        lerp = false;
        if (!startDrag)
            return;
        OnBeginDrag(e);
        startDrag = false;
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (!isActuallyDragging)
            return;
        LetGo();
        if (useFastSwipe)
        {
            // The content follows the hand: moved to the left or down, it shows the next page.
            var way = new Vector2(positionOnDragStart.X, positionOnDragStart.Y) - e.Position;
            var travel = way[(int)direction];
            var isFlick = fastSwipeCounter <= fastSwipeTarget && MathF.Abs(travel) > fastSwipeThreshold && pageOnDragStart == CurrentPage();
            if (isFlick && Turn(MathF.Sign(travel), instant: false))
                return;
        }

        Snap(CurrentPage(), instant: false);
    }

    void LetGo()
    {
        (isActuallyDragging, fastSwipeTimer) = (false, false);
        startDrag = true;
        _currentPage = null;
    }

    /// <summary>A list that is locked or hidden under the player's hand doesn't hear when that lets go.</summary>
    void EndDragUnheard()
    {
        if (!isActuallyDragging)
            return;
        LetGo();
        Snap(CurrentPage(), instant: false);
    }

    /// <summary>Counts sixtieths of a second, so that a flick is the same on a display with more frames.</summary>
    void CountFlick()
    {
        fastSwipeSeconds += Time.UnscaledDeltaTime;
        fastSwipeCounter = (int)MathF.Round(fastSwipeSeconds * 60);
    }
}
