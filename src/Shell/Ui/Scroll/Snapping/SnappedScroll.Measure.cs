/*
 * Turns the content's active children into pages and works out where the content must lie for each
 * of them. RefreshItems runs the whole chain: pending layout first, then the item lengths and end
 * paddings, then the places, because each step reads sizes that the one before it may change. The
 * places end up in pageAnchorPositions, indexed like the pages. Both update steps return early
 * when their measurements look unchanged, and do nothing until the list is initialized.
 */
namespace com.Harbinet.Layout;

/// <summary>Sizes the items, makes room beside the end ones and finds the content's place for each page.</summary>
public partial class SnappedScroll
{
    /// <summary>
    /// One buffer that each CollectPages call clears and refills, so a list taken from it changes
    /// with the next call; ActiveChildren hands out a copy instead.
    /// </summary>
    readonly List<SceneObject> mActiveChildren = [];
    /// <summary>
    /// Lengths along the scroll direction by page index. They can be fewer than the pages when
    /// sizing returned early, so FindTarget checks the count.
    /// </summary>
    readonly List<float> itemsSizes = [];
    Vector2[] pageAnchorPositions = [];
    int pages, itemsCount;
    float mItemsVisibleAtOnce = 1;
    Vector2 listContainerCachedSize, scrollRectTransformCachedSize;

    /// <summary>The pages in order.</summary>
    public List<SceneObject> ActiveChildren => [.. CollectPages()];

    public float ListContainerLayoutSpacing => listContainerLayout.OrNull()?.Spacing ?? 0;

    public Padding ListContainerLayoutPadding => listContainerLayout.OrNull()?.Padding ?? new Padding();

    float ViewLength => scrollRectTransform.Size[(int)direction];

    float ContentLength => listContainerRectTransform?.Size[(int)direction] ?? 0;

    /// <summary>The list fits into the view and doesn't page.</summary>
    public bool ScrollLocked() => ScrollLocked(ContentLength);

    public bool ScrollLocked(float contentSize) => initialized && !forceScrollable && contentSize <= ViewLength;

    /// <summary>Measures everything anew.</summary>
    public void RefreshItems()
    {
        LookUpParts();
        // A count of 0 differs from that of any list with items, so the places are computed again
        // even if no size has changed.
        itemsCount = 0;
        // Pages are counted by their places, which the waiting layout may still change.
        LayoutRebuilder.RebuildMarked();
        UpdateListItemsSize();
        UpdateListItemPositions();
    }

    bool IsValidObject(SceneObject? item) => item.IsPresent() && CollectPages().Contains(item);

    /// <summary>Refills the buffer; equal places keep the order of the hierarchy.</summary>
    List<SceneObject> CollectPages()
    {
        mActiveChildren.Clear();
        if ((listContainerRectTransform.OrNull() ?? GetComponent<ScrollRect>()?.Content) is not { } content)
            return mActiveChildren;
        for (var i = 0; i < content.ChildCount; i++)
        {
            var child = content.GetChild(i);
            if (!child.SceneObject.ActiveSelf || child.SceneObject.RectTransform is null || ignoredItems.Contains(child.SceneObject))
                continue;
            var at = mActiveChildren.Count;
            // Insertion from the back: only a strictly greater place moves an item on, which is
            // what keeps equal ones in hierarchy order.
            while (at > 0 && PlaceOf(mActiveChildren[at - 1].Transform) > PlaceOf(child))
                at--;
            mActiveChildren.Insert(at, child.SceneObject);
        }

        return mActiveChildren;

        float PlaceOf(Transform item) => direction == ScrollDirection.Horizontal ? item.LocalPosition.X : item.LocalPosition.Y;
    }

    void UpdateListItemsSize()
    {
        if (!initialized)
            return;
        var items = CollectPages();
        mItemsVisibleAtOnce = itemsVisibleAtOnce;
        if (items.Count < 1)
            return;
        // Each item's share of the view includes one gap: a view of 900 with 3 visible items and a
        // spacing of 20 gives 280.
        var length = ViewLength / mItemsVisibleAtOnce - ListContainerLayoutSpacing;
        if (ContentLength / items.Count == length)
            return;

        itemsSizes.Clear();
        // Starts one gap below zero because n items have n - 1 gaps: three of 280 with a spacing
        // of 20 make 880, not 900.
        var total = -ListContainerLayoutSpacing;
        foreach (var item in items)
        {
            if (autoLayoutItems)
                SetLength(item.GetOrAdd<LayoutElement>(), length);
            itemsSizes.Add(autoLayoutItems ? length : item.RectTransform!.Size[(int)direction]);
            total += itemsSizes[^1] + ListContainerLayoutSpacing;
        }

        // A list that fits is centred as a block, so 880 in a view of 900 gets 10 on both sides.
        // Otherwise each end item gets its own room: 310 for one of 280.
        var fits = ScrollLocked(total);
        SetEndPaddings(
            SnapMath.PaddingToCenter(ViewLength, fits ? total : itemsSizes[0]),
            SnapMath.PaddingToCenter(ViewLength, fits ? total : itemsSizes[^1]));
        LayoutRebuilder.RebuildMarked();
    }

    void SetLength(LayoutElement item, float length)
    {
        if (direction == ScrollDirection.Horizontal)
            item.MinWidth = item.PreferredWidth = length;
        else
            item.MinHeight = item.PreferredHeight = length;
    }

    /// <summary>Beside the first and the last page; of a vertical list the first page lies at the bottom.</summary>
    void SetEndPaddings(int first, int last)
    {
        if (!listContainerLayout.IsPresent())
            return;
        var now = listContainerLayout.Padding;
        var isHorizontal = direction == ScrollDirection.Horizontal;
        // The padding is assigned only when it differs, so an unchanged list doesn't set its
        // layout again.
        if ((first, last) != (isHorizontal ? (now.Left, now.Right) : (now.Bottom, now.Top)))
            listContainerLayout.Padding = isHorizontal
                ? new Padding(first, last, now.Top, now.Bottom)
                : new Padding(now.Left, now.Right, last, first);
    }

    void UpdateListItemPositions()
    {
        if (!initialized || listContainerRectTransform is not { } content)
            return;
        var items = CollectPages();
        if (items.Count == itemsCount && scrollRectTransform.Size == scrollRectTransformCachedSize
            && content.Size == listContainerCachedSize)
            return;

        pages = items.Count;
        // A remembered page beyond the new end is dropped before anything below asks for the
        // current one.
        if (_currentPage >= pages)
            _currentPage = null;
        Array.Resize(ref pageAnchorPositions, pages);
        for (var i = 0; i < pages; i++)
        {
            // The other axis keeps the content's present position; only the scroll direction gets
            // a computed value.
            pageAnchorPositions[i] = content.AnchoredPosition;
            pageAnchorPositions[i][(int)direction] = FindTarget(content, items[i].RectTransform!, i);
        }

        if (pages > 0)
            UpdateScrollbar(linkScrollbarSteps);
        itemsCount = pages;
        (listContainerCachedSize, scrollRectTransformCachedSize) = (content.Size, scrollRectTransform.Size);
        // The places and cached sizes are already new here, and listeners are told only after the
        // content has been carried to its page.
        KeepCentered();
        OnItemsChanged(EventArgs.Empty);
    }

    /// <summary>The content's anchored position that puts the item, or a list that fits as a whole, into the middle of the view.</summary>
    float FindTarget(RectTransform content, RectTransform item, int page)
    {
        var axis = (int)direction;
        var anchor = content.AnchorMin[axis] + (content.AnchorMax[axis] - content.AnchorMin[axis]) * content.Pivot[axis];
        var length = page < itemsSizes.Count ? itemsSizes[page] : item.Size[axis];
        var middle = ScrollLocked()
            ? ContentLength / 2
            : ContentLength * item.AnchorMax[axis] + item.AnchoredPosition[axis] + length * (0.5f - item.Pivot[axis]);
        // With anchors and content pivot at 0, a view of 900 and items of 280 spaced by 20 after a
        // padding of 310, the first middle is at 450 and gives 0, the second at 750 gives -300.
        // Each page thus lies one item and one gap further on.
        return ContentLength * content.Pivot[axis] - ViewLength * anchor - middle + ViewLength / 2;
    }

    void KeepCentered()
    {
        var page = CurrentPage();
        // Also covers an empty list, where page 0 is not below a count of 0.
        if (page >= pages)
            return;
        var items = CollectPages();
        var isMissing = wasSetLastCentered && (LastCenteredObject is not { } centered || !items.Contains(centered));
        // A vanished item is replaced by the one on the current page only if reSnapIfMissing
        // allows it; a list that fits always takes the current page's item.
        if ((isMissing && reSnapIfMissing) || ScrollLocked())
            lastCenteredObject = items[page];
        if (IsValidObject(lastCenteredObject))
            Carry(new SnapParams { item = lastCenteredObject, instant = true });
    }

    void UpdateScrollbar(bool linkSteps)
    {
        var bar = direction == ScrollDirection.Horizontal ? scrollRect.HorizontalScrollbar : scrollRect.VerticalScrollbar;
        if (bar is not null)
            bar.NumberOfSteps = linkSteps ? pages : 0;
    }
}
