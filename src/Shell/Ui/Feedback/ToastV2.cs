using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>The toast that players see. It stays while scenes change, and drops what is asked for while it shows.</summary>
public sealed class ToastV2 : Component
{
    public TextLabel text = null!;
    public RectTransform target = null!;
    public CanvasGroup canvasGroup = null!;
    public Image plate = null!;

    /// <summary>Tells the news, with the props of its kind.</summary>
    public SceneObject hostCharacter = null!;
    public SceneObject hammer = null!;
    public SceneObject cards = null!;

    /// <summary>Brings what the player gets.</summary>
    public SceneObject rewardCharacter = null!;
    public SceneObject clock = null!;
    public SceneObject tokens = null!;
    public SceneObject gift = null!;
    public SceneObject key = null!;

    public AnimationCurve scaleEnter = AnimationCurve.Of(Ease.OutCubic);
    public AnimationCurve scaleExit = AnimationCurve.Of(Ease.OutCubic);
    public float timeEnter = 0.24f;
    public float timeExit = 0.18f;
    public Transform defaultPortraitPosition = null!;

    const float Small = 0.1f;
    const float TopBarHeight = 128;

    /// <summary>A screen that has little room may scale its place.</summary>
    float size = 1;

    /// <summary>How far it reaches down from the top of the window; 0 while none shows.</summary>
    public float Reach => target.SceneObject.ActiveSelf ? RectTransform.Rect.YMax - target.LocalPosition.Y + target.Height / 2 : 0;

    public void Show(string message, ToastType toastType, float duration, Transform? anchor)
    {
        if (!Enum.IsDefined(toastType))
            throw new ArgumentOutOfRangeException(nameof(toastType), toastType, "No such toast.");
        if (target.SceneObject.ActiveSelf)
            return;

        text.Text = message;
        Place(anchor);
        target.SceneObject.SetActive(true);
        LayoutRebuilder.ForceRebuildImmediate(target);
        Illustrate(toastType);

        canvasGroup.Alpha = 1;
        target.LocalScale = new Vector3(Small, Small, Small);
        Tweens.Kill(target);
        Tweens.Kill(canvasGroup);
        target.TweenScale(size, timeEnter).SetEase(scaleEnter);
        target.TweenScale(Small, timeExit).SetEase(scaleExit).SetDelay(duration);
        canvasGroup.TweenFade(0, timeExit).SetEase(Ease.Linear).SetDelay(duration).OnComplete(Hide);
    }

    protected override void OnStart()
    {
        Hide();
        ToastManager.OnShow += Show;
        OrientationManager.OrientationChangedOneFrameAgo += PlaceAgain;
        SceneManager.ActiveSceneChanged += FollowScreen;
        DontDestroyOnLoadManager.DontDestroyOnLoad(SceneObject);
    }

    protected override void OnDestroy()
    {
        ToastManager.OnShow -= Show;
        OrientationManager.OrientationChangedOneFrameAgo -= PlaceAgain;
        SceneManager.ActiveSceneChanged -= FollowScreen;
    }

    void Hide() => target.SceneObject.SetActive(false);

    void PlaceAgain(object? sender, OrientationChangedEventArgs e)
    {
        if (target.SceneObject.ActiveSelf)
            Place(null);
    }

    /// <summary>The place that suited the screen before may be the middle of a popup, or the way back.</summary>
    void FollowScreen(Scene? former, Scene next)
    {
        if (target.SceneObject.ActiveSelf)
            Place(null);
    }

    void Place(Transform? anchor)
    {
        var screen = SceneManager.ActiveScene.Roots.Select(static root => root.GetComponent<BaseSceneController>())
            .FirstOrDefault(static it => it is not null);
        var isUpright = OrientationManager.IsCurrentOrientationPortrait;
        var ofScreen = (isUpright ? screen?.toastPosPortrait : screen?.toastPosLandscape).OrNull();
        var place = anchor.OrNull() ?? ofScreen;
        target.Position = (place ?? defaultPortraitPosition).Position;
        size = place is not null && place == ofScreen ? place.LocalScale.X : 1;
        // The way back and the counters stay free.
        var hasTopBar = screen is PanelSceneController
            && (isUpright ? screen.visibilityP : screen.visibilityL) != InfoBarVisibility.CompleteHide;
        target.LocalPosition =
            target.LocalPosition with { Y = target.LocalPosition.Y - (place is null && hasTopBar ? TopBarHeight : 0), Z = 0 };
    }

    void Illustrate(ToastType toastType)
    {
        var isHost = toastType is ToastType.Info or ToastType.Error;
        var isReward = toastType is ToastType.Prize or ToastType.Wait or ToastType.Key;
        hostCharacter.SetActive(isHost);
        rewardCharacter.SetActive(isReward);
        if (isHost)
        {
            hammer.SetActive(toastType == ToastType.Error);
            cards.SetActive(toastType == ToastType.Info);
        }

        if (isReward)
        {
            clock.SetActive(toastType == ToastType.Wait);
            tokens.SetActive(toastType == ToastType.Prize);
        }

        gift.SetActive(toastType == ToastType.Gift);
        key.SetActive(toastType == ToastType.Key);
        plate.Sprite = Sprites.Get(toastType == ToastType.Error ? "ui/toast-coral" : "ui/toast");
    }
}
