using System.Globalization;

namespace Harbinet.Notifications;

/// <summary>The badge of the <see cref="INotificationSource"/> on this object.</summary>
public sealed class NotificationController : Component
{
    public SceneObject notificationGobj = null!;
    public TextLabel countText = null!;

    INotificationSource? source;

    public INotificationSource? Notifier => source ??= SceneObject.GetInterface<INotificationSource>();

    public void OnNotificationChanged(NotificationType notificationType, long notificationCount)
    {
        notificationGobj.SetActive(notificationCount > 0);
        countText.Text = notificationType switch
        {
            NotificationType.Count => notificationCount.ToString(CultureInfo.InvariantCulture),
            NotificationType.OnOff => "!",
            _ => throw new ArgumentOutOfRangeException(nameof(notificationType), notificationType, "A badge is a mark or a number."),
        };
    }

    protected override void OnEnable()
    {
        if (Notifier is not { } notifier)
            return;
        notifier.OnNotificationChanged += OnNotificationChanged;
        OnNotificationChanged(notifier.NotificationType, notifier.NotificationCount);
    }

    protected override void OnDisable()
    {
        if (Notifier is { } notifier)
            notifier.OnNotificationChanged -= OnNotificationChanged;
    }
}

/// <summary>The look that all badges share.</summary>
public sealed class NotificationGraphicConfig(Sprite notificationSprite)
{
    public static NotificationGraphicConfig Default => new(Sprites.Get("ui/badge"));

    public Sprite NotificationSprite => notificationSprite;
}

public static class BadgeElements
{
    /// <summary>Puts a badge on an element that already has its <see cref="INotificationSource"/>.</summary>
    /// <param name="anchor">A point of the element, which the badge lies x and y away from.</param>
    public static Element WithBadge(this Element element, Vector2 anchor, float x = 0, float y = 0) =>
        element.Do(built => built.AddBadge(anchor, x, y));

    /// <inheritdoc cref="WithBadge"/>
    public static void AddBadge(this SceneObject built, Vector2 anchor, float x, float y)
    {
        // On a button that slides or sinks, the badge goes along.
        var holder = built.Transform.Find("Face") ?? built.Transform;
        var badge = Badge("").At(anchor, x, y).Hidden()(holder);
        badge.GetComponent<Image>()!.Sprite = NotificationGraphicConfig.Default.NotificationSprite;
        built.AddComponent<NotificationController>(it =>
            (it.notificationGobj, it.countText) = (badge, badge.GetComponentInChildren<TextLabel>(includeInactive: true)!));
    }
}
