using BalloonSystem;
using Harbinet.Social;

namespace Harbinet.NewHome.Friends;

/// <summary>A balloon with any buttons, beside what was tapped.</summary>
public sealed class FloatingGenericBaloon : Component
{
    const float Width = 380;

    public RectTransform buttonsContainer = null!, floatingArrow = null!, main = null!;
    public CanvasGroup group = null!;
    public Transform recycledButtons = null!;
    public Element buttonTemplate = CreamButton("", size: 32).Layout(height: 92).With<BaloonButtonController>(static button =>
        button.buttonText = button.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    public float fadeDuration = 0.2f;

    /// <summary>A balloon that is higher than its area begins at the top.</summary>
    public bool overflowToTop = true;

    public ScrollRect? targetScroll;
    public float xOffset = -236, maxScrollChange = 50, arrowOffset = Width / 2, baloonLimitOffset = 16, arrowLimitOffset = 30;

    readonly List<BaloonButtonController> buttonList = [];
    ObjectPool<BaloonButtonController>? buttonPooler;
    Transform? cachedTransform;
    Vector3 cachedPosition;
    bool balloonOpen;

    /// <param name="scroll">The list whose scrolling closes the balloon.</param>
    public static Element Build(Func<ScrollRect?>? scroll = null) => Driven<FloatingGenericBaloon>(static balloon => Area(
            Area().Named("recycled").Hidden().Do(built => balloon.recycledButtons = built.Transform),
            Area(
                BalloonMenu.Buttons(Width).Out<RectTransform>(rect => balloon.buttonsContainer = rect),
                BalloonMenu.Arrow().Out<RectTransform>(rect => balloon.floatingArrow = rect)
            ).With<CanvasGroup>().ClosedByEscape(() => balloon.balloonOpen, balloon.CloseBaloon).Hidden()
                .Do(built => (balloon.main, balloon.group) = (built.RectTransform!, built.GetComponent<CanvasGroup>()!))))
        .Do(built => built.GetComponent<FloatingGenericBaloon>()!.targetScroll = scroll?.Invoke());

    public void CreateBaloon(Transform target, params BaloonButtonAction[] buttonActions)
    {
        ReturnButtons();
        if (balloonOpen && target == cachedTransform)
        {
            CloseBaloon();
            cachedTransform = null;
            return;
        }

        cachedPosition = targetScroll?.Content?.LocalPosition ?? Vector3.Zero;
        (balloonOpen, cachedTransform) = (true, target);
        Tweens.Kill(group);
        main.SceneObject.SetActive(true);
        buttonPooler ??= new(MakeButton, TakeButton, PutAway);
        foreach (var action in buttonActions)
        {
            var button = buttonPooler.Get();
            button.Configure(action);
            button.Name = action.locKey;
            buttonList.Add(button);
        }

        LayoutRebuilder.ForceRebuildImmediate(buttonsContainer);
        SetPosition(target.Position);
    }

    public void SetPosition(Vector3 position)
    {
        BalloonMenu.Place(main, buttonsContainer, floatingArrow, position, xOffset, arrowOffset, baloonLimitOffset, arrowLimitOffset);
        if (buttonsContainer.Height > main.Height)
            buttonsContainer.LocalPosition = buttonsContainer.LocalPosition with
            {
                Y = (buttonsContainer.Height - main.Height) / 2 * (overflowToTop ? -1 : 1),
            };
        group.Alpha = 0;
        group.TweenFade(1, fadeDuration);
    }

    public void CloseBaloon()
    {
        balloonOpen = false;
        if (!main.SceneObject.ActiveSelf)
            return;
        Tweens.Kill(group);
        group.TweenFade(0, fadeDuration).OnComplete(() =>
        {
            ReturnButtons();
            main.SceneObject.SetActive(false);
        });
    }

    public void OnScrollPositionChanged(Vector2 position)
    {
        if (balloonOpen && MathF.Abs((targetScroll?.Content?.LocalPosition.Y ?? 0) - cachedPosition.Y) > maxScrollChange)
            CloseBaloon();
    }

    protected override void OnEnable()
    {
        OrientationManager.OrientationChangedOneFrameAgo += OnOrientationChanged;
        ListenWhileEnabled(targetScroll?.OnValueChanged, OnScrollPositionChanged);
    }

    protected override void OnDisable() => OrientationManager.OrientationChangedOneFrameAgo -= OnOrientationChanged;

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs change) => CloseBaloon();

    BaloonButtonController MakeButton() => buttonTemplate(recycledButtons).GetComponent<BaloonButtonController>()!;

    void TakeButton(BaloonButtonController button)
    {
        button.Transform.SetParent(buttonsContainer, worldPositionStays: false);
        button.Transform.LocalScale = Vector3.One;
    }

    void PutAway(BaloonButtonController button) => button.Transform.SetParent(recycledButtons, worldPositionStays: false);

    void ReturnButtons()
    {
        foreach (var button in buttonList)
            buttonPooler!.Release(button);
        buttonList.Clear();
    }
}
