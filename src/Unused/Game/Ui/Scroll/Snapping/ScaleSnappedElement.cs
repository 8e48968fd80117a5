namespace com.Harbinet.Layout;

/// <summary>Shows the centred item of the <see cref="SnappedScroll"/> on its object larger than the others.</summary>
public sealed class ScaleSnappedElement : Component
{
    /// <summary>No item is the centred one.</summary>
    const int None = -1;

    public Vector3 snappedScale = Vector3.One;
    public Vector3 unsnappedScale = Vector3.One;
    public float scalingDuration = 0.25f;

    /// <summary>The item shrinks as soon as it loses its place, not only when another one takes it.</summary>
    public bool scaleOnUnsnap;

    SnappedScroll? _mSnapScroll;
    readonly ElementScales scaling = new();

    SnappedScroll SnapScroll => _mSnapScroll.OrNull() ?? (_mSnapScroll = GetComponent<SnappedScroll>()
        ?? throw new InvalidOperationException($"'{Name}' needs a SnappedScroll beside its ScaleSnappedElement."));

    /// <summary>Brings every item to its scale at once.</summary>
    public void ResetScales() => StartScaling(SnapScroll.ScrollLocked() ? None : SnapScroll.CurrentPage(), 0);

    /// <param name="snappedElement">The page of the large one; -1 for none.</param>
    public void StartScaling(int snappedElement, float duration)
    {
        var items = SnapScroll.ActiveChildren;
        for (var page = 0; page < items.Count; page++)
            scaling.To(items[page].Transform, page == snappedElement ? snappedScale : unsnappedScale, duration);
    }

    protected override void OnEnable()
    {
        SnapScroll.OnSnap.AddListener(OnSnapped);
        SnapScroll.OnUnsnap.AddListener(OnUnsnapped);
        SnapScroll.ItemsChanged += OnItemsChanged;
    }

    protected override void OnDisable()
    {
        if (_mSnapScroll is null)
            return;
        _mSnapScroll.OnSnap.RemoveListener(OnSnapped);
        _mSnapScroll.OnUnsnap.RemoveListener(OnUnsnapped);
        _mSnapScroll.ItemsChanged -= OnItemsChanged;
    }

    void OnSnapped(int page, RectTransform item) => StartScaling(SnapScroll.ScrollLocked() ? None : page, scalingDuration);

    void OnUnsnapped(int page, RectTransform item)
    {
        if (scaleOnUnsnap)
            StartScaling(None, scalingDuration);
    }

    void OnItemsChanged(object? sender, EventArgs e)
    {
        if (SnapScroll.ScrollLocked())
            StartScaling(None, scalingDuration);
    }
}
