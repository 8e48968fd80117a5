using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Home;

/// <summary>An entry of the <see cref="MenuComponent"/>.</summary>
public sealed class MenuIconPair(string sceneName, MenuIconAnimation iconAnimation, SceneObject button)
{
    public string SceneName => sceneName;
    public bool IsSelected { get; private set; }
    public RectTransform ButtonTransform => button.RectTransform!;
    public IMenuComponentButton? MenuComponentButton => button.GetComponent<IMenuComponentButton>();

    public void SelectButton()
    {
        IsSelected = true;
        iconAnimation.OnSelected();
    }

    public void DeselectButton()
    {
        IsSelected = false;
        iconAnimation.OnDeselected();
    }
}

/// <summary>
/// The older menu, which lies along the bottom upright and down the right edge across. Never shown beside <see cref="MenuController"/>.
/// </summary>
public sealed class MenuComponent : GenericHideableCanvasSingleton<MenuComponent>
{
    public const string SceneName = "MenuComponent";

    const float Away = 150;

    public List<MenuIconPair> menuIcons = [];

    InfoBarVisibility currentVisibility;

    public static event Action<RectTransform>? onButtonPressed;

    public CanvasGroup CanvasGroup => SceneObject.GetOrAdd<CanvasGroup>();

    public IEnumerable<IMenuComponentButton> Buttons =>
        menuIcons.Select(static pair => pair.MenuComponentButton).OfType<IMenuComponentButton>();

    public static void Load() => Load(SceneName);

    public static void SetVisibility(InfoBarVisibility mode, string sceneName)
    {
        if (mode == InfoBarVisibility.CompleteShow)
            Show();
        else
            Hide();
        foreach (var pair in Instance?.menuIcons ?? [])
        {
            if (pair.SceneName != sceneName)
            {
                pair.DeselectButton();
            }
            else if (!pair.IsSelected)
            {
                pair.SelectButton();
                onButtonPressed?.Invoke(pair.ButtonTransform);
            }
        }
    }

    public static void Show()
    {
        if (Instance is not { currentVisibility: not InfoBarVisibility.CompleteShow } menu)
            return;
        menu.currentVisibility = InfoBarVisibility.CompleteShow;
        foreach (var button in menu.Buttons)
            button.OnShow();
        menu.hideableCanvas.Show();
        menu.Slide(Vector2.Zero, 0.4, Ease.OutQuad).OnComplete(() => menu.CanvasGroup.Interactable = true);
    }

    public static void Hide()
    {
        if (Instance is not { currentVisibility: not InfoBarVisibility.CompleteHide } menu)
            return;
        (menu.currentVisibility, menu.CanvasGroup.Interactable) = (InfoBarVisibility.CompleteHide, false);
        var (away, ease) = ScreenShape.IsLandscape ? (new Vector2(Away, 0), Ease.OutQuad) : (new Vector2(0, -Away), Ease.InBack);
        menu.Slide(away, 0.25, ease).OnComplete(() =>
        {
            menu.hideableCanvas.Hide();
            foreach (var button in menu.Buttons)
                button.OnHide();
        });
    }

    Tween Slide(Vector2 to, double seconds, Ease ease)
    {
        var body = (RectTransform)Transform.GetChild(0);
        Tweens.Kill(body);
        return body.TweenAnchorPosition(to, seconds).SetEase(ease);
    }
}
