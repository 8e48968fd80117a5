using System.Collections;

namespace Zivazo;

/// <summary>A row of looks to choose from, such as card backs. Choosing one that isn't owned opens the store.</summary>
public sealed class SettingsScrollController : Component
{
    const string Store = "StoreV3Panel";

    public RectTransform? content;
    public List<SettingsScrollItem> scrollItems = [];

    /// <summary>The area in which the content is seen.</summary>
    public RectTransform? container;

    /// <summary>The identifier chosen when the picker is shown.</summary>
    public string selectOnEnable = "";

    /// <summary>Gets the identifier of the item that the player has chosen.</summary>
    public EngineEventString ItemSelected = new();

    /// <summary>Moved into the content when it is filled.</summary>
    public SceneObject[] scrollItemsObj = [];

    /// <summary>The content is wider than its area.</summary>
    bool infiniteEnabled;
    bool hasStarted, isFilled;

    /// <summary>Hears of every item from now on.</summary>
    public void SetListeners()
    {
        foreach (var item in scrollItems)
            item.OnClick += ItemHasBeenClicked;
    }

    public void ItemHasBeenClicked(SettingsScrollItem? clicked)
    {
        if (!clicked.IsPresent())
            return;
        if (!clicked.ItemEnabled)
        {
            ServiceLocator.NavigationSystem.NavigateImmediate(Store, null);
            return;
        }

        foreach (var item in scrollItems)
            if (item.itemID != clicked.itemID)
                item.Unselect();
        selectOnEnable = clicked.itemID;
        ItemSelected.Invoke(clicked.itemID);
    }

    public void CenterSelectedItem(string identifier)
    {
        var index = scrollItems.FindIndex(item => item.itemID == identifier);
        if (index >= 0)
            scrollItems[index].SetSelected();
        if (isFilled)
            CenterSelectedItem(Math.Max(0, index));
    }

    public void CenterSelectedItem(int index)
    {
        if (index < 0 || index >= scrollItems.Count)
            return;
        for (var i = 0; i < scrollItems.Count; i++)
            if (i == index)
                scrollItems[i].SetSelected();
            else
                scrollItems[i].Unselect();

        if (infiniteEnabled && content.IsPresent() && scrollItems[index].GetComponent<LayoutElement>() is { } layout)
            content.LocalPosition = content.LocalPosition with { X = layout.MinWidth * (index + 1) };
    }

    public void FillScrollContent(IEnumerable<SceneObject> objects)
    {
        foreach (var item in objects)
            item.Transform.SetParent(content, worldPositionStays: false);
    }

    protected override void OnStart()
    {
        hasStarted = true;
        StartRoutine(SetUp());
    }

    protected override void OnEnable()
    {
        OrientationManager.OrientationChangedOneFrameAgo += OnOrientationChanged;
        if (isFilled)
            CenterSelectedItem(selectOnEnable);
        // Also when the picker was hidden before it was filled.
        if (hasStarted)
            StartRoutine(SetUp());
    }

    protected override void OnDisable() => OrientationManager.OrientationChangedOneFrameAgo -= OnOrientationChanged;

    protected override void OnDestroy()
    {
        foreach (var item in scrollItems)
            item.OnClick -= ItemHasBeenClicked;
    }

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs e)
    {
        if (isFilled)
            ExceptionHandler.Guard(() => StartRoutine(Fill()));
    }

    IEnumerator SetUp()
    {
        yield return Fill();
        isFilled = true;
        CenterSelectedItem(selectOnEnable);
    }

    IEnumerator Fill()
    {
        FillScrollContent(scrollItemsObj);
        yield return null;
        if (!content.IsPresent() || !container.IsPresent())
            yield break;
        var isWider = content.Width > container.Width;
        content.Pivot = new Vector2(isWider ? 0 : 0.5f, 0.5f);
        infiniteEnabled |= isWider;
    }
}
