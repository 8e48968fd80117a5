namespace Zivazo;

public static class SceneBehaviourExtension
{
    /// <summary>Destroys an object that may be gone already, after so many seconds of game time.</summary>
    public static void CheckAndDestroy(this Component component, EngineObject? target, float delay = 0)
    {
        if (!target.IsPresent())
            return;
        if (delay > 0)
            Tweens.Call(delay, () => EngineObject.Destroy(target)).SetTarget(target);
        else
            EngineObject.Destroy(target);
    }

    /// <summary>The component of that type, added when it is missing.</summary>
    public static T ForceGetComponent<T>(this Component component) where T : Component, new() => component.SceneObject.GetOrAdd<T>();
}

public static class SceneExtension
{
    public static bool IsPopup(this Scene scene) => scene.Name.IsPopupName();

    public static bool IsPanel(this Scene scene) => scene.Name.IsPanelName();
}
