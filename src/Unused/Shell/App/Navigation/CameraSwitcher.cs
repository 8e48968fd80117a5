namespace Harbinet.App;

/// <summary>Moves its canvas to the popups' camera for as long as the blurred picture shows.</summary>
public sealed class CameraSwitcher : AttachMainCameraToCanvas
{
    public override bool isPopup => ServiceLocator.CameraModeEvent.CurrentCameraMode == CameraMode.Popup;

    protected override void OnEnable()
    {
        base.OnEnable();
        ServiceLocator.CameraModeEvent.Subscribe(Switch);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ServiceLocator.CameraModeEvent.UnSubscribe(Switch);
    }

    void Switch(CameraMode mode, RenderTexture? picture, bool withAnimation) => AttachCamera();
}
