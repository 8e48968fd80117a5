namespace Harbinet.App;

/// <summary>Brings a screen's controller and its context together, whichever of the two comes first.</summary>
public static class ScenesOmnibus
{
    static Dictionary<string, ISceneContext?> SceneContextMap => ServiceLocator.Kept<Dictionary<string, ISceneContext?>>();

    static Dictionary<string, Dictionary<string, string>> Drafts => ServiceLocator.Kept<Dictionary<string, Dictionary<string, string>>>();

    static List<BaseSceneController> SceneControllers => ServiceLocator.Kept<List<BaseSceneController>>();

    public static void SetSceneContext(string sceneName, ISceneContext? context)
    {
        SceneContextMap[sceneName] = context;
        ApplySceneContext(sceneName);
    }

    public static void SetSceneContext(Scene scene, ISceneContext? context) => SetSceneContext(scene.Name, context);

    public static ISceneContext? GetSceneContext(string sceneName) => SceneContextMap.GetValueOrDefault(sceneName);

    /// <summary>
    /// What the player has begun on a screen and not handed in yet, by names of the screen's own. A popup that another one covers is
    /// built anew afterwards, and finds it here; once no way leads back to the screen, it is gone.
    /// </summary>
    public static Dictionary<string, string> GetDraft(string sceneName) =>
        Drafts.TryGetValue(sceneName, out var draft) ? draft : Drafts[sceneName] = [];

    /// <summary>What is typed here is part of the screen's draft, under the field's name.</summary>
    public static void KeepTyped(this InputField field)
    {
        var (draft, name) = (GetDraft(field.SceneObject.Scene!.Name), field.Name);
        if (draft.TryGetValue(name, out var typed))
            field.Text = typed;
        field.OnValueChanged.AddListener(text => draft[name] = text);
    }

    public static void DropDraft(string sceneName) => Drafts.Remove(sceneName);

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

    public static BaseSceneController? GetSceneController(Scene? scene) =>
        SceneControllers.Find(controller => controller.SceneObject.Scene == scene);
}
