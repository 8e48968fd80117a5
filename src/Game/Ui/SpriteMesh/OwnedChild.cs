using Harbinet.Engine;

namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>The child object on which an adapter keeps the component that it drives.</summary>
static class OwnedChild
{
    /// <summary>The component below the owner, the one on the child of that name first; made when there is none yet.</summary>
    /// <returns>Null while the owner's scene isn't loaded: what is only being built gets no children behind its back.</returns>
    public static T? Get<T>(Component owner, string name) where T : Component, new()
    {
        if (owner.SceneObject.IsDestroyed || owner.SceneObject.Scene is not { IsLoaded: true })
            return null;
        if (owner.Transform.Find(name)?.GetComponent<T>() is { } named)
            return named;
        foreach (var child in owner.Transform.Children)
            if (child.GetComponent<T>() is { } found)
            {
                found.Name = name;
                return found;
            }

        return new SceneObject(name, owner.Transform).AddComponent<T>();
    }

    public static bool IsOf(Component? child, Component owner) => child.IsPresent() && child.Transform.Parent == owner.Transform;
}
