namespace Harbinet.Home;

/// <summary>A badge whose text is set by hand.</summary>
public sealed class NotificationIconController : Component
{
    public TextLabel badge = null!;
    public Image image = null!;

    /// <summary>No text, or a zero, hides it.</summary>
    public void SetBadge(string? text)
    {
        image.Enabled = badge.Enabled = text is not (null or "" or "0");
        badge.Text = text ?? "";
    }

    public void HideBadge() => SetBadge(null);

    public static Element Build() => Kit.Badge("").With<NotificationIconController>(it =>
    {
        (it.image, it.badge) = (it.GetComponent<Image>()!, it.GetComponentInChildren<TextLabel>(includeInactive: true)!);
        it.HideBadge();
    });
}

/// <summary>Marks the settings button while the help desk has answered.</summary>
public sealed class OptionButtonController : Component
{
    public NotificationIconController notificationIcon = null!;

    public void OnCheckUnreadMessages(int unread)
    {
        if (unread < 1)
        {
            notificationIcon.HideBadge();
            return;
        }

        notificationIcon.SetActiveIfNot(true);
        notificationIcon.SetBadge("!");
    }
}
