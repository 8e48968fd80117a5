namespace com.Harbinet.Layout;

public enum ScrollDirection
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>The page and the rectangle of the item concerned.</summary>
public sealed class SnappedScrollCenterEvent : SceneEvent<int, RectTransform>;

/// <summary>
/// Makes a paged list of the scroll view on its object: every active child of the content is a page, and the content
/// always comes to rest with one of them in the middle. Pages count from the left, or from the bottom.
/// </summary>
public partial class SnappedScroll : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>Units per second of a glide with a speed of 1.</summary>
    const float GlideUnit = 100;

    /// <summary>A glide has ended this near to its target.</summary>
    const float Arrived = 0.001f;

    public SnappedScrollCenterEvent OnSnap = new();
    public SnappedScrollCenterEvent OnUnsnap = new();

    public ScrollDirection direction;

    /// <summary>How many items fit into the view, when this list sizes them.</summary>
    public float itemsVisibleAtOnce = 1;

    /// <summary>The items are sized by this list.</summary>
    public bool autoLayoutItems = true;

    /// <summary>Pages also when everything fits into the view.</summary>
    public bool forceScrollable = true;

    /// <summary>At rest the scrollbar has one step for each page.</summary>
    public bool linkScrollbarSteps;

    /// <summary>A quick flick turns one page.</summary>
    public bool useFastSwipe = true;

    /// <summary>A flick is at least this long, in screen pixels.</summary>
    public int fastSwipeThreshold = 100;

    /// <summary>A flick lasts so many sixtieths of a second at most.</summary>
    public int fastSwipeTarget = 10;

    public float lerpSpeed = 50;
    public AnimationCurve lerpCurve = AnimationCurve.Linear((0, 0), (1, 1));

    /// <summary>When the centred item has left the list, the one of the current page is centred instead.</summary>
    public bool reSnapIfMissing;

    /// <summary>Children that are never pages.</summary>
    public List<SceneObject> ignoredItems = [];

    ScrollRect scrollRect = null!;
    RectTransform scrollRectTransform = null!;
    RectTransform? listContainerRectTransform;
    HorizontalOrVerticalLayoutGroup? listContainerLayout;
    bool initialized, initWasDone;
    SnapParams? snapOnInitialize;
    int? _currentPage;
    EngineObject? currentLock;
    SceneObject? lastCenteredObject;
    bool wasSetLastCentered;
    bool lerp, isAtTarget;
    Vector2 lerpTarget;
    WheelSteps wheel;

    event EventHandler? initDone;

    /// <summary>The pages have been measured for the first time. Whoever comes later is told at once.</summary>
    public event EventHandler InitDone
    {
        add
        {
            initDone += value;
            if (initWasDone)
                value(this, EventArgs.Empty);
        }
        remove => initDone -= value;
    }

    /// <summary>The pages have been measured anew.</summary>
    public event EventHandler? ItemsChanged;

    /// <summary>A request to centre an item, or a page by its number.</summary>
    sealed class SnapParams
    {
        public int page = -1;
        public SceneObject? item;
        public bool instant;

        public override string ToString() => $"[SnapParams page {page}, item {item}, instant {instant}]";
    }

    /// <summary>The item that was centred last.</summary>
    public SceneObject? LastCenteredObject => lastCenteredObject.OrNull();

    /// <summary>While somebody holds the lock, neither the player nor other code moves the list.</summary>
    public bool Locked => currentLock.IsPresent();

    public void Snap(SceneObject? item, bool instant)
    {
        if (!Locked && IsValidObject(item))
            Request(new SnapParams { item = item, instant = instant });
    }

    public void SnapAnimated(SceneObject? item) => Snap(item, instant: false);

    public void SnapInstant(SceneObject? item) => Snap(item, instant: true);

    public void Snap(int page, bool instant)
    {
        if (!Locked)
            Request(new SnapParams { page = page, instant = instant });
    }

    /// <returns>False when there is no further page.</returns>
    public bool NextScreen(bool instant) => Turn(1, instant);

    /// <inheritdoc cref="NextScreen"/>
    public bool PreviousScreen(bool instant) => Turn(-1, instant);

    /// <summary>The page that was asked for last or, once the player has moved the list, the one nearest to the middle.</summary>
    public int CurrentPage()
    {
        if (_currentPage is { } page)
            return page;
        if (!initialized)
            return 0;
        return ScrollLocked()
            ? Math.Max(0, (pages - 1) / 2)
            : Math.Max(0, SnapMath.Nearest(pageAnchorPositions, listContainerRectTransform?.AnchoredPosition ?? Vector2.Zero));
    }

    /// <summary>Locks the list for its owner; somebody else's lock stays.</summary>
    public void Lock(EngineObject? owner)
    {
        if (!owner.IsPresent() || Locked)
            return;
        EndDragUnheard();
        currentLock = owner;
        scrollRect.Enabled = false;
    }

    public void Unlock(EngineObject? owner)
    {
        if (owner is null || owner != currentLock)
            return;
        currentLock = null;
        scrollRect.Enabled = true;
    }

    /// <summary>The wheel turns pages: a list like this never rests between two.</summary>
    public void OnScroll(PointerEvent e)
    {
        var steps = wheel.Take(e, (Axis)direction);
        if (steps != 0 && !ScrollLocked())
            Turn(Math.Sign(steps), instant: false);
    }

    protected virtual void OnInitDone(EventArgs e)
    {
        initDone?.Invoke(this, e);
        initWasDone = true;
    }

    protected virtual void OnItemsChanged(EventArgs e) => ItemsChanged?.Invoke(this, e);

    protected override void OnWakeUp() => LookUpParts();

    protected override void OnStart()
    {
        initialized = true;
        RefreshItems();
        OnInitDone(EventArgs.Empty);
        if (snapOnInitialize is { } waiting)
        {
            snapOnInitialize = null;
            Carry(waiting);
        }

        StartRoutine(RefreshLate());
    }

    protected override void OnEnable() => EndDragUnheard();

    protected override void OnDisable()
    {
        DisableDebug();
        Unlock(currentLock);
    }

    protected override void OnLateUpdate()
    {
        // An owner that is gone holds nothing.
        if (!Locked)
            Unlock(currentLock);
        UpdateListItemsSize();
        UpdateListItemPositions();
        if (lerp)
            Glide();
        if (fastSwipeTimer)
            CountFlick();
    }

    void LookUpParts()
    {
        lerp = false;
        scrollRect = GetComponent<ScrollRect>()
            ?? throw new InvalidOperationException($"'{Name}' needs a ScrollRect beside its SnappedScroll.");
        scrollRect.ScrollSensitivity = 0;
        scrollRectTransform = RectTransform;
        listContainerRectTransform = scrollRect.Content;
        listContainerLayout = scrollRect.Content?.GetComponent<HorizontalOrVerticalLayoutGroup>();
        // Without a group there is no room beside the end items, and the scroll view would pull them back out of the middle.
        if (listContainerLayout is null)
            scrollRect.MovementType = MovementType.Unrestricted;
    }

    /// <summary>The first layouts of a screen may take a few frames to settle.</summary>
    System.Collections.IEnumerator RefreshLate()
    {
        yield return null;
        yield return null;
        yield return null;
        RefreshItems();
    }

    bool Turn(int by, bool instant)
    {
        if (Locked)
            return false;
        UpdateListItemPositions();
        var page = CurrentPage() + by;
        if (page < 0 || page >= pages)
            return false;
        Snap(page, instant);
        return true;
    }

    void Request(SnapParams request)
    {
        if (initialized)
            Carry(request);
        else
            snapOnInitialize = request;
    }

    void Carry(SnapParams request)
    {
        var index = request.item is null ? -1 : CollectPages().IndexOf(request.item);
        if (index >= 0)
            request.page = index;
        if (request.page < 0 || request.page >= pages)
            return;

        StartPageChange();
        _currentPage = request.page;
        scrollRect.StopMovement();
        lerpTarget = pageAnchorPositions[request.page];
        isAtTarget = false;
        if (request.instant)
        {
            listContainerRectTransform!.AnchoredPosition = lerpTarget;
            CompleteSnap();
        }
        else
        {
            lerp = true;
        }
    }

    /// <summary>Still tells the former page.</summary>
    void StartPageChange()
    {
        if (initialized && pages > 0 && LastCenteredObject is { RectTransform: { } former })
            OnUnsnap.Invoke(CurrentPage(), former);
    }

    void Glide()
    {
        if (listContainerRectTransform is not { } content)
            return;
        UpdateScrollbar(linkSteps: false);
        // What is left of a throw would carry the content past its target again and again.
        scrollRect.StopMovement();
        var distance = Vector2.Distance(content.AnchoredPosition, lerpTarget);
        if (distance < Arrived || isAtTarget)
        {
            content.AnchoredPosition = lerpTarget;
            CompleteSnap();
            return;
        }

        var share = lerpCurve.Evaluate(Math.Clamp(lerpSpeed * GlideUnit * Time.DeltaTime / distance, 0, 1));
        content.AnchoredPosition = Vector2.Lerp(content.AnchoredPosition, lerpTarget, share);
        isAtTarget = share >= 1;
    }

    void CompleteSnap()
    {
        lerp = false;
        UpdateScrollbar(linkScrollbarSteps);
        var page = CurrentPage();
        var items = CollectPages();
        if (page >= items.Count)
            return;
        lastCenteredObject = items[page];
        wasSetLastCentered = true;
        OnSnap.Invoke(page, lastCenteredObject.RectTransform!);
    }
}
