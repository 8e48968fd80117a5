/// <summary>Makes a layout rectangle take the pointer without showing anything.</summary>
public sealed class InvisibleRaycaster : Component
{
    /// <summary>How far the hit area stays within the rectangle's edges.</summary>
    public sealed class RaycastBounds
    {
        public float bottom;
        public float left;
        public float top;
        public float right;
    }

    /// <summary>Takes the pointer only while its own scene is the active one.</summary>
    public bool disableOnNonActiveScene = true;
    public RaycastBounds bounds = new();
    BoxCollider2D? _collider;

    public RectTransform rect => RectTransform;

    public BoxCollider2D collider
    {
        get
        {
            if (_collider.IsPresent())
                return _collider;
            _collider = GetComponent<BoxCollider2D>();
            if (_collider is null)
            {
                _collider = SceneObject.AddComponent<BoxCollider2D>();
                AdaptSize();
            }

            return _collider;
        }
    }

    public void AdaptSize()
    {
        var center = rect.Rect.Center;
        collider.Size = rect.Size - new Vector2(bounds.left + bounds.right, bounds.bottom + bounds.top);
        collider.Offset = center + new Vector2(bounds.left - bounds.right, bounds.bottom - bounds.top) / 2;
    }

    protected override void OnWakeUp() => collider.IsTrigger = true;

    protected override void OnEnable()
    {
        AdaptSize();
        if (!disableOnNonActiveScene)
            return;
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        OnActiveSceneChanged(null, SceneObject.Scene);
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    protected override void OnRectChanged() => AdaptSize();

    protected override void OnParentChanged() => AdaptSize();

    void OnActiveSceneChanged(Scene? former, Scene next) => collider.Enabled = next == SceneObject.Scene;
}
