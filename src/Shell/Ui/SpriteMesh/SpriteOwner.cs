namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>Shows a sprite through a component on a child object, which it finds or makes and which is named after it.</summary>
public abstract class SpriteOwner<TSelf, TDriven> : SetterBehaviour<TSelf>, ILayoutElement
    where TSelf : SpriteOwner<TSelf, TDriven>
    where TDriven : Component, new()
{
    public Sprite? _sprite;
    TDriven? driven;

    public string name { get => Name; set => Name = value; }

    /// <summary>The scene object's name; that of the child follows it.</summary>
    public override string Name
    {
        get => base.Name;
        set
        {
            if (base.Name == value)
                return;
            // Found by its former name before that changes.
            var child = Driven;
            base.Name = value;
            if (child is not null)
                child.Name = DrivenName;
        }
    }

    public RectTransform? rect => SceneObject.RectTransform;

    float ILayoutElement.MinWidth => 0;
    float ILayoutElement.MinHeight => 0;
    float ILayoutElement.PreferredWidth => _sprite.OrNull()?.Rect.Width ?? 0;
    float ILayoutElement.PreferredHeight => _sprite.OrNull()?.Rect.Height ?? 0;

    protected abstract string DrivenName { get; }

    /// <summary>
    /// The component on the child; null while the scene isn't loaded: what is only being built gets no children behind its back.
    /// </summary>
    protected TDriven? Driven => driven.IsPresent() && driven.Transform.Parent == Transform ? driven : driven = FindOrMake();

    /// <summary>Only the one that was found or made before.</summary>
    protected TDriven? PresentDriven => driven.OrNull();

    protected void RebuildLayout()
    {
        if (Transform.Parent is RectTransform parent)
            LayoutRebuilder.ForceRebuildImmediate(parent);
    }

    /// <summary>The one on the child of the right name comes first.</summary>
    TDriven? FindOrMake()
    {
        if (SceneObject.IsDestroyed || SceneObject.Scene is not { IsLoaded: true })
            return null;
        if (Transform.Find(DrivenName)?.GetComponent<TDriven>() is { } named)
            return named;
        foreach (var child in Transform.Children)
            if (child.GetComponent<TDriven>() is { } found)
            {
                found.Name = DrivenName;
                return found;
            }

        return new SceneObject(DrivenName, Transform).AddComponent<TDriven>();
    }
}
