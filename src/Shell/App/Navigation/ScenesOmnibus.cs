namespace Harbinet.App;

/// <summary>Brings a screen's controller and its context together, whichever of the two comes first.</summary>
public static class ScenesOmnibus
{
    static Dictionary<string, ISceneContext?> SceneContextMap => ServiceLocator.Kept<Dictionary<string, ISceneContext?>>();

    static List<BaseSceneController> SceneControllers => ServiceLocator.Kept<List<BaseSceneController>>();

    public static void SetSceneContext(string sceneName, ISceneContext? context)
    {
        SceneContextMap[sceneName] = context;
        ApplySceneContext(sceneName);
    }

    public static void SetSceneContext(Scene scene, ISceneContext? context) => SetSceneContext(scene.Name, context);

    public static ISceneContext? GetSceneContext(string sceneName) => SceneContextMap.GetValueOrDefault(sceneName);

    public static void ApplySceneContext(string sceneName)
    {
        if (SceneContextMap.TryGetValue(sceneName, out var context))
            SceneControllers.Find(controller => controller.SceneObject.Scene.Name == sceneName)?.SetContext(context);
    }

    public static void RegisterSceneController(BaseSceneController controller)
    {
        if (controller.IsDestroyed || SceneControllers.Contains(controller))
            return;
        SceneControllers.Add(controller);
        ApplySceneContext(controller.SceneObject.Scene.Name);
    }

    public static void UnregisterSceneController(BaseSceneController controller) => SceneControllers.Remove(controller);

    public static BaseSceneController? GetSceneController(Scene? scene) => SceneControllers.Find(controller => controller.SceneObject.Scene == scene);
}
