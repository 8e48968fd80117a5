namespace Zivazo;

/// <summary>The blurred, darkened picture of the panel behind all popups. There is one for the whole game.</summary>
public sealed class PopupCamera : Component
{
    /// <summary>Seconds in which a click was meant for what had been there before the popup: some come by themselves.</summary>
    public const float SurpriseTime = 0.7f;

    const float greyEffectTime = 0.18f;

    static PopupCamera? instance;

    Camera? _camera;
    CanvasGroup? background;
    RawImage image = null!;
    Image night = null!;
    Button backgroundBackButton = null!;
    Tween? tween;
    SceneAnimationBehaviour? _currentPopup;
    double surprisesUntil;

    public static PopupCamera? Instance => instance.OrNull();

    /// <summary>None while popups lie over the screen without a camera of their own.</summary>
    public Camera? Camera => _camera.OrNull() ?? (_camera = GetComponent<Camera>());

    static CameraModeEvent cameraModeEvent => ServiceLocator.CameraModeEvent;

    /// <summary>It comes with the first popup.</summary>
    public static void Ensure()
    {
        if (Instance is not null)
            return;
        var canvas = ScreenScene.BuildCanvas("Popup background", -1);
        canvas.GetComponent<Canvas>()!.SortingLayerName = SharedParts.PopupLayer;
        canvas.AddComponent<PopupCamera>(static it => it.Build());
        canvas.AddComponent<CameraCapture>(static it => it.cameraModeEvent = cameraModeEvent);
        DontDestroyOnLoadManager.DontDestroyOnLoad(canvas);
    }

    public static void SetBackgroundData(BackgroundTypeData data, bool backButtonInteractable)
    {
        if (Instance is not { background: not null } camera)
            return;
        camera.backgroundBackButton.Interactable = backButtonInteractable;
        camera.surprisesUntil = Time.Now + SurpriseTime;
        // All that is taken from the picture goes to the night's colour; plain dimming would make it black.
        camera.night.Color = Theme.Scrim.WithAlpha(1 - data.ColorChannelAmount * (1 - data.GrayAmount));
    }

    /// <summary>The picture goes at once.</summary>
    public void CloseAnimation() => cameraModeEvent.RaiseEvent(CameraMode.Panel, null, true);

    protected override void OnWakeUp()
    {
        if (Instance is null)
            instance = this;
        else
            Destroy(SceneObject);
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        cameraModeEvent.Subscribe(Show);
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        cameraModeEvent.UnSubscribe(Show);
        Destroy(image?.Texture);
    }

    void Build() => Transform.Build(Area(
        Area().With<RawImage>().Out<RawImage>(built => image = built),
        Fill(Theme.Scrim).Named("beside").Out<Image>(built => (night = built).RaycastTarget = true)
            .With<Button>(static button => button.IsGround = true)
            .Out<Button>(button => (backgroundBackButton = button).OnClick.AddListener(GoBack))
    ).With<CanvasGroup>(built => background = built).Hidden());

    void GoBack()
    {
        if (Time.Now >= surprisesUntil)
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
    }

    void Show(CameraMode mode, RenderTexture? picture, bool withAnimation)
    {
        if (background is null)
            return;
        Destroy(image.Texture);
        image.Texture = picture;
        background.SceneObject.SetActive(mode == CameraMode.Popup);
        if (mode != CameraMode.Popup || !withAnimation)
            return;
        background.Alpha = 0;
        Fade(1);
    }

    Tween Fade(float alpha)
    {
        tween?.Kill();
        return tween = background!.TweenFade(alpha, greyEffectTime);
    }

    void OnActiveSceneChanged(Scene? former, Scene active)
    {
        if (background is null)
            return;
        if (!active.IsPopup())
        {
            CloseUnlessPopupFollows().Forget();
            return;
        }

        // It may have been on its way out.
        Fade(1);
        _currentPopup.OrNull()?.animationExitStart.RemoveListener(WaitAndCloseAnimation);
        _currentPopup = ScenesOmnibus.GetSceneController(active)?.SceneAnimationBehaviour;
        _currentPopup?.animationExitStart.AddListener(WaitAndCloseAnimation);
    }

    void WaitAndCloseAnimation()
    {
        if (!ServiceLocator.NavigationSystem.IsNavigatingToPopup())
            Fade(0).OnComplete(CloseAnimation);
    }

    /// <summary>Between two popups the panel is the active scene for a moment.</summary>
    async Task CloseUnlessPopupFollows()
    {
        await Frames.Until(static () => !ServiceLocator.NavigationSystem.IsNavigatingToPopup(), this);
        if (!SceneManager.ActiveScene.IsPopup() && cameraModeEvent.RaisedMode == CameraMode.Popup)
            CloseAnimation();
    }
}
