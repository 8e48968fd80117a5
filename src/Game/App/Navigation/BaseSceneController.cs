using Harbinet.Engine;

namespace Zivazo;

/// <summary>What drives a screen; it stands on the screen's first object.</summary>
public abstract class BaseSceneController : Component
{
    /// <summary>Where toasts show over this screen; without one, at the top.</summary>
    public RectTransform? toastPosPortrait;
    public RectTransform? toastPosLandscape;

    /// <summary>What the screen was told last.</summary>
    [NotCopied] protected ISceneContext? _baseContext;

    public virtual void SetContext(ISceneContext? context) => _baseContext = context;
}

/// <summary>Drives a screen that takes the place of the one before.</summary>
public abstract class PanelSceneController : BaseSceneController;
