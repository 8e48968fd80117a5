namespace Harbinet.Players;

/// <summary>The presence of a player who is followed.</summary>
public sealed class UserStatus(OnlineStatus status)
{
    public Action<OnlineStatus>? StatusChangedAction { get; set; }

    public OnlineStatus Status
    {
        get => status;
        set
        {
            if (value == status)
                return;
            status = value;
            StatusChangedAction?.Invoke(value);
        }
    }
}
