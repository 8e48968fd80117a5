using Harbinet.Notifications;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Home;

/// <summary>The menu under the home's panels. Each panel says whether it is seen; the selected button follows the active scene.</summary>
public sealed class MenuController : GenericHideableCanvasSingleton<MenuController>
{
    const float HiddenHeight = -200;

    /// <summary>The drops behind the buttons' counts, by index.</summary>
    public List<Image> menuButtonsHighlights = [];

    public List<MenuButton> menuButtons = [];
    public RectTransform menuContent = null!;
    public float showDuration = 0.3f;
    public float hideDuration = 0.2f;
    public Ease showCurve = Ease.OutCubic;
    public Ease hideCurve = Ease.InCubic;

    MenuButton? selectedButton;
    InfoBarVisibility currentVisibility;
    Scene? inFront;

    /// <summary>The selected button, and its place among the visible ones.</summary>
    public static event Action<RectTransform, int>? onButtonPressed;

    public event Action? onMenuShow;
    public event Action? onMenuHide;

    public CanvasGroup CanvasGroup => SceneObject.GetOrAdd<CanvasGroup>();

    public MenuButton? SelectedButton => selectedButton;

    public void SetVisibility(InfoBarVisibility mode, string? sceneName = null)
    {
        if (mode == currentVisibility)
            return;
        currentVisibility = mode;
        if (mode == InfoBarVisibility.CompleteHide)
            Hide();
        else if (mode == InfoBarVisibility.CompleteShow)
            Show();
    }

    public void Show()
    {
        onMenuShow?.Invoke();
        hideableCanvas.Show();
        Slide(0, showDuration, showCurve).OnComplete(() => CanvasGroup.Interactable = true);
    }

    public void Hide()
    {
        onMenuHide?.Invoke();
        CanvasGroup.Interactable = false;
        Slide(HiddenHeight, hideDuration, hideCurve).OnComplete(hideableCanvas.Hide);
    }

    /// <summary>The menu is made before any panel wants it.</summary>
    public void HideAtOnce()
    {
        SetVisibility(InfoBarVisibility.CompleteHide);
        Tweens.Kill(menuContent, complete: true);
    }

    public void OnNotificationChanged(NotificationType notificationType, long notificationCount)
    {
        foreach (var (button, highlight) in menuButtons.Zip(menuButtonsHighlights))
            highlight.Color = Color.White.WithAlpha(button.NotificationCount > 0 ? 1 : 0);
    }

    /// <summary>The selected button moves when others come or go.</summary>
    public void FollowSelected()
    {
        if (selectedButton is { SceneObject.ActiveSelf: true } button)
            onButtonPressed?.Invoke(button.RectTransform, menuButtons.FindAll(static it => it.SceneObject.ActiveSelf).IndexOf(button));
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        foreach (var button in menuButtons)
            button.Subscribe(this);
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        foreach (var button in menuButtons)
            button.Desubscribe(this);
    }

    Tween Slide(float height, float seconds, Ease curve)
    {
        Tweens.Kill(menuContent);
        return menuContent.TweenAnchorPositionY(height, seconds).SetEase(curve);
    }

    void OnActiveSceneChanged(Scene? _, Scene now)
    {
        // The engine has forgotten a popup that closes by the time when it tells of the panel below.
        var before = inFront;
        inFront = now;
        if (menuButtons.Find(button => button.SceneObject.ActiveSelf && button.SceneName == now.Name) is not { } button)
            return;
        // A popup may lead back to its panel, or on to another.
        if (button == selectedButton && before?.IsPopup() == true)
            return;
        selectedButton?.Normalize();
        selectedButton = button;
        button.Enlage();
        FollowSelected();
    }
}
