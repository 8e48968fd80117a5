using Harbinet.Engine;

namespace Zivazo;

/// <summary>What drives a screen; it stands on the screen's first object.</summary>
public abstract class BaseSceneController : Component
{
    /// <summary>Where toasts show over this screen; without one, at the top.</summary>
    public RectTransform? toastPosPortrait;
    public RectTransform? toastPosLandscape;
}
