using System.Collections;

/// <summary>
/// Shows one of several panels, each with its toggle. They slide: a higher tab comes from the right, a lower one from the left.
/// </summary>
public sealed class TabController : Component
{
    const float ContextTime = 0.1f;

    /// <param name="TabIndex">The tab's number, which need not be its place in the row.</param>
    /// <param name="IsDefault">Open when the screen opens.</param>
    public readonly record struct Tab(RectTransform Container, int TabIndex, bool IsDefault, bool IsDisabled, Toggle ToggleP);

    public float animationTime = 0.5f;
    public Ease animationCurve = Ease.Linear;
    public TabChangedEvent? onTabChenged;
    public Tab[] tabs = [];
    public SceneEvent tabAnimationStart = new();
    public SceneEvent tabAnimationEnd = new();

    /// <summary>While it is set, the open tab stays.</summary>
    public bool ignoreInput;

    Tab current;
    Tab requested;
    bool isSetFromContext;

    /// <summary>
    /// A screen has chosen the tab, so neither the toggles nor the default tab may override it. Lasts for a moment after the
    /// controller is enabled.
    /// </summary>
    public bool TabSetFromContext
    {
        get => isSetFromContext;
        set
        {
            isSetFromContext = value;
            if (value && SceneObject.ActiveInHierarchy)
                StartRoutine(ForgetContext());
        }
    }

    /// <summary>For the toggles.</summary>
    public void SetTab(int tabIndex)
    {
        if (!TabSetFromContext && Find(tabIndex) is { } tab)
            Open(tab);
    }

    /// <summary>For a screen that opens on a certain tab, even before it shows.</summary>
    public void SetTabFromContext(int tabIndex)
    {
        if (ignoreInput || Find(tabIndex) is not { IsDisabled: false } tab)
            return;
        TabSetFromContext = true;
        Open(tab);
        tab.ToggleP.SetIsOnWithoutNotify(true);
    }

    public void SetTogglesInteractability(bool interactable)
    {
        foreach (var tab in tabs)
            if (!tab.IsDisabled)
                tab.ToggleP.Interactable = interactable;
    }

    protected override void OnEnable()
    {
        if (TabSetFromContext)
        {
            StartRoutine(ForgetContext());
            return;
        }

        // A slide that was under way when the screen closed.
        foreach (var tab in tabs)
            Tweens.Kill(tab.Container, complete: true);
        foreach (var tab in tabs)
        {
            tab.Container.SceneObject.SetActive(tab.IsDefault);
            if (!tab.IsDisabled)
                tab.ToggleP.SetIsOnWithoutNotify(tab.IsDefault);
            if (!tab.IsDefault)
                continue;
            PlaceAt(tab, 0);
            current = requested = tab;
            onTabChenged?.RaiseEvent(tab);
        }
    }

    Tab? Find(int tabIndex)
    {
        foreach (var tab in tabs)
            if (tab.TabIndex == tabIndex)
                return tab;
        Log.Exception(new IndexOutOfRangeException("Tab index doesn't exist"));
        return null;
    }

    void Open(Tab tab)
    {
        var isFirst = current.Container is null;
        if (ignoreInput || tab.IsDisabled || (!isFirst && tab.TabIndex == current.TabIndex))
            return;
        requested = tab;
        if (TabSetFromContext)
            foreach (var other in tabs)
                other.Container.SceneObject.SetActive(other == tab);
        else
            SetTogglesInteractability(false);
        onTabChenged?.RaiseEvent(tab);

        var shift = tabs[0].Container.Width * (current.TabIndex > tab.TabIndex ? 1 : -1);
        if (!isFirst)
            Slide(current, shift);
        tab.Container.SceneObject.SetActive(true);
        PlaceAt(tab, -shift);
        tabAnimationStart.Invoke();
        Slide(tab, 0).OnComplete(() => Arrive(tab));
    }

    void Arrive(Tab tab)
    {
        if (current.Container is not null && current != tab)
            current.Container.SceneObject.SetActive(false);
        current = tab;
        SetTogglesInteractability(true);
        // A toggle pressed in vain during the slide must not stay on.
        requested.ToggleP.SetIsOnWithoutNotify(true);
        tabAnimationEnd.Invoke();
    }

    Tween Slide(Tab tab, float x) => tab.Container.TweenAnchorPositionX(x, animationTime).SetEase(animationCurve);

    static void PlaceAt(Tab tab, float x) => tab.Container.AnchoredPosition = tab.Container.AnchoredPosition with { X = x };

    IEnumerator ForgetContext()
    {
        yield return new WaitForSeconds(ContextTime);
        isSetFromContext = false;
    }
}

/// <summary>Tells of the tab that opens, and remembers it for whoever comes later.</summary>
public class TabChangedEvent : BaseScriptableEvent<TabController.Tab>
{
    public TabController.Tab Current { get; private set; }

    public override void RaiseEvent(TabController.Tab value)
    {
        Current = value;
        base.RaiseEvent(value);
    }
}
