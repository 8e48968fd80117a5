namespace Harbinet.Players;

/// <summary>Shows whether a followed player is there.</summary>
public sealed class OnlineStatusRenderer : Component
{
    public Sprite? onlineSprite, busySprite, offlineSprite, unavailableSprite;
    public Image statusImage = null!;
    public PhraseLocalizationRichTextUI? statusDescription;

    /// <summary>The words' colour while the player is there. Without one they keep their own.</summary>
    public Color? presentColor;

    RuzuraDeze? shown;

    /// <summary>Whoever isn't followed yet is asked for again when the player is next set.</summary>
    bool isFollowed;

    /// <summary>Without a player it hides.</summary>
    public void SetUser(RuzuraDeze? user)
    {
        SceneObject.SetActive(user is not null);
        if (user == shown && isFollowed)
            return;
        LetGo();
        isFollowed = false;
        if ((shown = user) is null || ServiceLocator.UserManager is not { } users)
            return;
        isFollowed = users.UserStatusDictionary.ContainsKey(shown.UserId);
        users.SubscribeToStatusChanged(shown.UserId, DisplayUserOnlineStatus, removeOthers: false);
        DisplayUserOnlineStatus(users.UserStatusDictionary.GetValueOrDefault(shown.UserId)?.Status ?? OnlineStatus.Offline);
    }

    public void DisplayUserOnlineStatus(OnlineStatus status)
    {
        (statusImage.Sprite, var word) = status switch
        {
            OnlineStatus.Ready => (onlineSprite, "online"),
            OnlineStatus.Playing => (busySprite, "busy"),
            OnlineStatus.Offline => (offlineSprite, "offline"),
            _ => (unavailableSprite, "offline"),
        };
        statusDescription?.SetAndUpdate($"status_{word}", word);
        if (presentColor is { } present && statusDescription?.GetComponent<TextLabel>() is { } label)
            label.Color = word == "offline" ? Theme.Mist : present;
    }

    protected override void OnDestroy() => LetGo();

    /// <summary>Others may show the same player: a list's rows change places while they do.</summary>
    void LetGo()
    {
        if (shown is not null)
            ServiceLocator.UserManager?.UserStatusDictionary.GetValueOrDefault(shown.UserId)
                ?.StatusChangedAction -= DisplayUserOnlineStatus;
    }
}
