namespace com.Harbinet.Layout;

/// <summary>A tap on an item of the <see cref="SnappedScroll"/> on its object brings that item into the middle.</summary>
public sealed class SnapOnElementClick : Component
{
    readonly Dictionary<SceneObject, Button> buttonColliders = [];
    SnappedScroll mSnapScroll = null!;

    /// <summary>Gives every new item its button.</summary>
    public void UpdateColliders()
    {
        foreach (var item in mSnapScroll.ActiveChildren)
            if (!buttonColliders.ContainsKey(item))
                buttonColliders[item] =
                    item.AddComponent<Button>(button => button.OnClick.AddListener(() => mSnapScroll.SnapAnimated(item)));
    }

    protected override void OnWakeUp() => mSnapScroll = GetComponent<SnappedScroll>()
        ?? throw new InvalidOperationException($"'{Name}' needs a SnappedScroll beside its SnapOnElementClick.");

    protected override void OnEnable()
    {
        UpdateColliders();
        ListenWhileEnabled(mSnapScroll.OnSnap, OnSnapped);
        mSnapScroll.ItemsChanged += OnItemsChanged;
    }

    protected override void OnDisable() => mSnapScroll.ItemsChanged -= OnItemsChanged;

    void OnSnapped(int page, RectTransform item) => UpdateColliders();

    void OnItemsChanged(object? sender, EventArgs e) => UpdateColliders();
}
