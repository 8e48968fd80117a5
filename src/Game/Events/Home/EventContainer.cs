using Harbinet.Home;
using Harbinet.Notifications;

namespace Harbinet.Events;

/// <summary>One event in the events panel. When its count-down ends, it goes by itself.</summary>
public sealed class EventContainer : Component, INotificationSource
{
    static readonly Vector2 CardSize = new(1008, 476);

    public TextLabel eventTitle = null!, timerText = null!, eventStatusText = null!, buttonText = null!;
    public SceneObject concludedOverlay = null!, goldOverlay = null!, blueOverlay = null!, newContainer = null!,
        glowBehind = null!, shadow = null!;
    public SceneObject lockSign = null!;
    public TimerController eventTimer = null!;
    public Sprite timerNormalSprite = Sprites.Get("ui/pill-dark"), timerGoldSprite = Sprites.Get("ui/pill-sun");
    public Sprite normalButton = Sprites.Get("ui/button-teal"), orangeButton = Sprites.Get("ui/button-sun");
    public Image eventImage = null!, timerImage = null!, buttonImage = null!;
    public CanvasGroup canvasGroup = null!;
    public RectTransform eventTransform = null!;
    public Ease popCurve = Ease.OutBack, hideCurve = Ease.InCubic;
    public float popDuration = 0.28f, hideDuration = 0.16f;

    /// <summary>Gates taps on the card. Without a switch it lets all through, since some events don't wait for one.</summary>
    public FeatureBlocker? _featureBlocker;

    BaseSpecialEvent _specialEvent = null!;
    Action _onTimerConcluded = null!;

    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;

    public long NotificationCount => _specialEvent?.Notifications ?? 0;

    /// <summary>It began less than a day ago.</summary>
    public bool IsNew => _specialEvent.PlayableInterval.From.AddDays(1) >= ServiceLocator.NowProvider.UtcNow
        && !SpecialEventInfoAuthority.HasVisited(_specialEvent.EventType, _specialEvent.PlayableInterval.From);

    /// <summary>Cards of one kind, two in a row while the window lies across.</summary>
    public static Element Section() => Area().Named("section")
        .With<GridLayoutGroup>(static grid =>
            (grid.Constraint, grid.ChildAlignment) = (GridConstraint.FixedColumnCount, ChildAlignment.UpperCenter))
        .Shaped(static (rect, isWide) =>
        {
            var grid = rect.GetComponent<GridLayoutGroup>()!;
            (grid.ConstraintCount, grid.CellSize, grid.Spacing) = (isWide ? 2 : 1, CardSize * (isWide ? 0.9f : 1), new Vector2(28, 36));
        });

    public static Element Build() => Area().Named("event").With<EventContainer>(static card => Area(Area(
            Around("ui/glow-key").Do(built => card.glowBehind = built),
            Around("ui/shadow-panel", 0.3f).Do(built => card.shadow = built),
            Picture("ui/panel").Fill(),
            Picture("ui/button-sun").Fill().Do(built => card.goldOverlay = built),
            Picture("ui/plate-dark").Fill(18, 22, 18, 18).With<Mask>().Containing(
                Picture("events/card-adventure").Size(972, 486).At(new Vector2(0.5f)).Out<Image>(built => card.eventImage = built),
                Fill(Theme.Scrim.WithAlpha(0.26f)).Do(built => card.concludedOverlay = built),
                Fill(Color.Hex("1E4C9C").WithAlpha(0.42f)).Do(built => card.blueOverlay = built)),
            AtLeft(WhiteText("", 50, align: TextAlignment.CapitalLeft).Out<TextLabel>(built => card.eventTitle = built), 300, 64, 142),
            AtLeft(WhiteText("", 30, FontWeight.Bold, TextAlignment.CapitalLeft, shadow: Theme.Night)
                .Out<TextLabel>(built => card.eventStatusText = built), 380, 40, 60),
            AtLeft(TimerPill(250).Out<TimerController>(built => card.eventTimer = built), 250, 58, 2),
            AtLeft(Picture("ui/button-teal").Out<Image>(built => card.buttonImage = built).Containing(
                Row(12, Icon("glyphs/lock", 40, Theme.Muted).Do(built => card.lockSign = built),
                    Text("", 42, weight: FontWeight.ExtraBold).Named("action").Out<TextLabel>(built => card.buttonText = built)
                ).Fill(20, 8, 20, 0)), 290, 100, -124),
            Picture("ui/name-coral").Size(150, 58).At(new Vector2(0, 1), 124, -10).Containing(
                WhiteText("event_new".GetLocalization(), 32).Fill(10, 4, 10, 0)).Do(built => card.newContainer = built)
        ).Size(CardSize.X, CardSize.Y).Shaped(static (content, isWide) => content.LocalScale = new Vector3(isWide ? 0.9f : 1)))
        .Named("Face").With<CanvasGroup>(built => card.canvasGroup = built)(card.Transform))
        .Do(static built =>
        {
            var card = built.GetComponent<EventContainer>()!;
            card.timerText = card.eventTimer.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            card.timerImage = card.eventTimer.GetComponent<Image>()!;
            card.eventTransform = built.RectTransform!;
        })
        .Pressable<EventContainer>(static card => card.OnClick()).WithBadge(Vector2.One, -16, -16);

    public void SetData(BaseSpecialEvent specialEvent, Action onTimerConcluded, float delay)
    {
        (_specialEvent, _onTimerConcluded) = (specialEvent, onTimerConcluded);
        Name = $"event-{specialEvent.EventType}";
        (eventTitle.Text, eventImage.Sprite) = (specialEvent.EventTitleKey.GetLocalization(), specialEvent.EventSectionSprite);
        var status = specialEvent.SpecialEventStatus;
        var (isPlayable, isConcluded) = (status == SpecialEventStatus.Playable, status == SpecialEventStatus.ConcludedButRedeemable);
        if (!isPlayable && !isConcluded && status != SpecialEventStatus.PreVisible)
        {
            Destroy(SceneObject);
            return;
        }

        var (hasPrize, isNew) = (isConcluded || (isPlayable && NotificationCount > 0), isPlayable && IsNew);
        concludedOverlay.SetActive(isConcluded);
        goldOverlay.SetActive(isPlayable && hasPrize);
        blueOverlay.SetActive(status == SpecialEventStatus.PreVisible);
        newContainer.SetActive(isNew);
        glowBehind.SetActive(isNew);
        shadow.SetActive(!isNew);
        timerImage.Sprite = isConcluded ? timerGoldSprite : timerNormalSprite;
        foreach (var part in timerImage.Transform.GetChild(0).GetComponentsInChildren<Graphic>(includeInactive: true))
            part.Color = isConcluded ? Theme.OnSun : Theme.Sun;
        ShowButton(hasPrize, isSoon: status == SpecialEventStatus.PreVisible);
        var (key, end) = status switch
        {
            SpecialEventStatus.Playable => ("will_end_in", specialEvent.PlayableInterval.To),
            SpecialEventStatus.PreVisible => ("available_in", specialEvent.PlayableInterval.From),
            _ => ("event_disappear in", specialEvent.VisibilityInterval.To),
        };
        // Elsewhere the same phrases go around the time, which stands below here.
        eventStatusText.Text = key.GetLocalization("").Trim();
        InitializeTimer(end);
        PopEvent(delay);
        OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
    }

    public void OnClick()
    {
        if (_featureBlocker is null or { IsFeatureEnabled: true })
            _specialEvent.OnClick();
        else
            _featureBlocker.ShowToast();
    }

    public void HideEvent()
    {
        StopMotion();
        (eventTransform.LocalScale, canvasGroup.Alpha) = (Vector3.One, 1);
        canvasGroup.TweenFade(0, hideDuration);
        eventTransform.TweenScale(0, hideDuration).SetEase(hideCurve).OnComplete(_onTimerConcluded);
    }

    void ShowButton(bool hasPrize, bool isSoon)
    {
        buttonImage.Sprite = isSoon ? Sprites.Get("ui/button-cream-disabled") : hasPrize ? orangeButton : normalButton;
        lockSign.SetActive(isSoon);
        buttonText.Text = (isSoon ? "event_soon" : hasPrize && _specialEvent.CanCollect ? "event_collect" : "play").GetLocalization();
        buttonText.Color = isSoon ? Theme.Muted : hasPrize ? Theme.OnSun : Color.White;
    }

    void InitializeTimer(DateTime end)
    {
        eventTimer.OnEndTimer.RemoveAllListeners();
        eventTimer.Initialize(end, reset: true);
        eventTimer.StartTimer(timerText);
        eventTimer.OnEndTimer.AddListener(HideEvent);
    }

    void PopEvent(float delay)
    {
        StopMotion();
        (eventTransform.LocalScale, canvasGroup.Alpha) = (Vector3.Zero, 0);
        eventTransform.TweenScale(1, popDuration).SetEase(popCurve).SetDelay(delay);
        canvasGroup.TweenFade(1, popDuration).SetEase(Ease.Linear).SetDelay(delay);
    }

    void StopMotion()
    {
        Tweens.Kill(eventTransform);
        Tweens.Kill(canvasGroup);
    }

    static Element AtLeft(Element part, float width, float height, float y) =>
        part.Size(width, height).At(new Vector2(0, 0.5f), 84 + width / 2, y, new Vector2(0.5f));
}
