namespace Zivazo;

/// <summary>The player's scratch tickets.</summary>
public sealed class ScratchTicketHelper
{
    public event Action? onTicketCountChanged;

    public static ScratchTicketHelper Instance => ServiceLocator.Kept<ScratchTicketHelper>();

    /// <summary>Of all kinds together.</summary>
    public long GetOwnedVG { get; private set; }

    public void SetOwned(long tickets)
    {
        GetOwnedVG = tickets;
        onTicketCountChanged?.Invoke();
    }
}

/// <summary>The player's games of red or black.</summary>
public sealed class BlackOrRedHelper
{
    public event Action<long>? onMatchNumberChange;

    public static BlackOrRedHelper Instance => ServiceLocator.Kept<BlackOrRedHelper>();

    public long OwnedInitialMatches { get; private set; }

    public void SetOwned(long games) => onMatchNumberChange?.Invoke(OwnedInitialMatches = games);
}
