using Harbinet.Foundation.Async;
using Harbinet.Graphics.Buttons;
using Harbinet.Notifications;

namespace Harbinet.Home;

/// <summary>
/// The castle that leads to the fun scene. It is there while a section is; its windows are lit while something waits in it.
/// </summary>
public sealed class FunHomeButton : Component, INotificationSource, IButtonStateSource
{
    /// <summary>Stands where the castle will, and makes way for it.</summary>
    public SceneObject? standIn;

    FunSection[] _sections = [];
    SceneObject glow = null!;
    FeatureBlocker? blocker;

    public event NotificationChanged? OnNotificationChanged;
    public event ButtonStateChanged? OnButtonStateChanged;

    public NotificationType NotificationType => NotificationType.Count;
    public long NotificationCount => FunSection.CountOf(_sections);
    public ButtonState State => NotificationCount > 0 ? ButtonState.Highlighted : ButtonState.Normal;

    /// <param name="sections">Puts the sections on the object that it is given.</param>
    public static Element Build(Action<SceneObject> sections) => Area().Size(230, 270).Named("castle").With<FunHomeButton>(it =>
    {
        SceneObject locked = null!;
        Image castle = null!;
        // Away from the castle, whose badge would take the first section's count for the castle's.
        it._sections = Area().Named("sections").Do(sections)(it.Transform).GetComponents<FunSection>();
        Area(
            Picture("ui/glow").Size(400, 400).At(new Vector2(0.5f, 0), 0, 156).Do(built => it.glow = built),
            Picture("home/castle-idle").Size(250, 250).At(new Vector2(0.5f, 0), 0, 46).Out<Image>(built => castle = built),
            Pill("dark", WhiteText("", Theme.LabelText, FontWeight.Bold).Phrase("fun_title")).Size(170, 42).At(new Vector2(0.5f, 0), 0, 24),
            Icon("icons/lock", 76).At(new Vector2(0.5f), 0, -20).Hidden().Do(built => locked = built),
            HomeNotificationController.Build(it._sections).At(new Vector2(0.5f, 1), -20, 56)
        ).Named("Face")(it.Transform);
        it.SceneObject.AddComponent<ButtonStateController>(states => (states.buttonImage, states.buttonGraphicConfig) =
            (castle, new(new ButtonGraphicSet(SetType.HomeV2, Sprites.Get("home/castle-idle"), Sprites.Get("home/castle-lit")))));
        it.blocker = it.SceneObject.AddComponent<SuperFunBlocker>(off =>
            (off.featureId, off.gameObjectsForDisabled) = (nameof(FeatureBlockList.superFun), [locked]));
    }).Pressable<FunHomeButton>(static castle => castle.Open()).With<HomeSlot>().WithBadge(new Vector2(1, 0), -36, 44);

    public void NotificationHasChanged(NotificationType type, long count)
    {
        var isThere = GetComponent<HomeSlot>()!.IsShown = FunSceneController.InOrder(_sections).Any();
        standIn.SetActiveIfNot(!isThere);
        glow.SetActive(NotificationCount == 0);
        OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
        OnButtonStateChanged?.Invoke(State);
    }

    protected override void OnEnable()
    {
        foreach (var section in _sections)
            section.OnNotificationChanged += NotificationHasChanged;
        NotificationHasChanged(NotificationType, 0);
    }

    protected override void OnDisable()
    {
        foreach (var section in _sections)
            section.OnNotificationChanged -= NotificationHasChanged;
    }

    void Open()
    {
        if (blocker!.IsFeatureEnabled)
            ServiceLocator.NavigationSystem.NavigateImmediate(FunSceneController.SceneName);
        else
            blocker.ShowToast();
    }
}

/// <summary>The bubble above the castle: the most important thing that a section has to say.</summary>
public sealed class HomeNotificationController : Component
{
    static readonly Vector3 PunchingMagnitude = new(0.12f, 0.12f, 0);

    SceneObject notificationPopup = null!;
    Image notificationSprite = null!;
    TextLabel notificationDescription = null!;
    FunSection[] _sections = [];
    HomeNotificationInfo? _current;

    public static Element Build(FunSection[] sections) => Area().Size(250, 92).With<HomeNotificationController>(it =>
        (it._sections, it.notificationPopup) = (sections, Balloon("down", hot: false,
                Icon("icons/gift", 52).At(new Vector2(0, 0.5f), 22).Out<Image>(icon => it.notificationSprite = icon),
                Text("", Theme.LabelText, wrap: true).Fill(54).Out<TextLabel>(label => it.notificationDescription = label))
            .Named("bubble").Pressable(it.OnNotificationNavigation).Hidden()(it.Transform)));

    public void OnNotificationNavigation()
    {
        if (_current is { } notification)
            Punch().OnComplete(notification.PerformClickAction);
    }

    protected override void OnEnable()
    {
        foreach (var section in _sections)
            section.OnNotificationChanged += ShowBest;
        notificationPopup.SetActive(false);
        ShowBest(NotificationType.Count, 0);
    }

    protected override void OnDisable()
    {
        foreach (var section in _sections)
            section.OnNotificationChanged -= ShowBest;
    }

    void ShowBest(NotificationType type, long count)
    {
        _current = _sections.Where(static section => section.IsNotificationActive).SelectMany(static section => section.GetNotifications())
            .MaxBy(static notification => notification.priority);
        if (_current is null)
        {
            Tweens.Kill(notificationPopup.Transform);
            notificationPopup.SetActive(false);
            return;
        }

        (notificationDescription.Text, notificationSprite.Sprite) = (_current.descriptionKey.GetLocalization(), _current.iconSprite);
        Punch().SetDelay(0.3).OnStart(() => notificationPopup.SetActive(true));
    }

    Tween Punch()
    {
        var bubble = notificationPopup.Transform;
        Tweens.Kill(bubble);
        bubble.LocalScale = Vector3.One;
        return bubble.TweenPunchScale(PunchingMagnitude, 0.3, vibrations: 0, elasticity: 0);
    }
}
