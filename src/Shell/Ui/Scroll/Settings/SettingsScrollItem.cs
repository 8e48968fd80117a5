namespace Zivazo;

public sealed class EngineEventString : SceneEvent<string>;

/// <summary>One choice of a settings picker, with its button on the same object.</summary>
public sealed class SettingsScrollItem : Component
{
    /// <summary>Shown while the item is the chosen one.</summary>
    public SceneObject? highlight;

    public string itemID = "";

    /// <summary>Tinted while the player doesn't own the item.</summary>
    public Graphic[] disableTargets = [];
    public Color disabledColor = Color.White;

    public Vector3 selectedScale = Vector3.One;
    public Vector3 unselectedScale = new(0.8f, 0.8f, 1);

    /// <summary>The item has chosen itself.</summary>
    public Action<SettingsScrollItem>? OnClick;

    Button? button;
    bool itemEnabled = true;

    /// <summary>The player may use the item.</summary>
    public bool ItemEnabled
    {
        get => itemEnabled;
        set
        {
            itemEnabled = value;
            foreach (var target in disableTargets)
                target.Color = value ? Color.White : disabledColor;
        }
    }

    SceneObject Highlight => highlight.OrNull() ?? throw new NullReferenceException("Highlight Image not set for SettingsScrollItem");

    public void SetSelected()
    {
        if (!itemEnabled)
            return;
        Transform.LocalScale = selectedScale;
        Highlight.SetActiveIfNot(true);
    }

    public void Unselect()
    {
        Highlight.SetActiveIfNot(false);
        Transform.LocalScale = unselectedScale;
    }

    public void Select()
    {
        SetSelected();
        OnClick?.Invoke(this);
    }

    protected override void OnStart()
    {
        button = GetComponent<Button>();
        button?.OnClick.AddListener(Select);
    }

    protected override void OnDestroy() => button.OrNull()?.OnClick.RemoveListener(Select);
}
