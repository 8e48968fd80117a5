using Harbinet.Engine;

namespace Zivazo;

/// <summary>The camera that shows all popups. There is one for the whole game.</summary>
public sealed class PopupCamera : Component
{
    public static PopupCamera? Instance;

    [NotCopied] Camera? _camera;

    public Camera? Camera => _camera.OrNull() ?? (_camera = GetComponent<Camera>());

    protected override void OnWakeUp()
    {
        if (Instance.IsPresent())
            Destroy(SceneObject);
        else
            Instance = this;
    }
}
