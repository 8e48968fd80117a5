namespace Zivazo;

/// <summary>A layer that is there all the time and shows by its canvas alone.</summary>
public sealed class HideableCanvas : Component
{
    public Canvas _canvas = null!;

    public bool IsActive => _canvas.Enabled;

    public void Show() => _canvas.Enabled = true;

    public void Hide() => _canvas.Enabled = false;
}

/// <summary>A layer of which there is one at most; a second one destroys itself.</summary>
public abstract class GenericHideableCanvasSingleton<T> : Component where T : GenericHideableCanvasSingleton<T>
{
    static T? instance;

    public HideableCanvas hideableCanvas = null!;

    public static T? Instance => instance.OrNull();

    /// <summary>Lays the scene that carries the layer over the open ones.</summary>
    public static void Load(string sceneName) => SceneManager.LoadAsync(sceneName, additive: true);

    protected override void OnWakeUp()
    {
        if (Instance is null)
            instance = (T)this;
        else
            Destroy(SceneObject);
    }
}
