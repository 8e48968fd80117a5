using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Economy;

public enum ChestState
{
    NotReady,

    /// <summary>Not ready, but a video would shorten the wait.</summary>
    ReducibleTime,

    Ready,
}

/// <summary>The free chest is a purchasable, and its timer is the end of that purchasable's period.</summary>
public static class FreeChest
{
    public const string Id = "freeChest";

    const string ShortenId = "freeChestShortenDuration";

    /// <summary>There once the player has opened a chest on this device.</summary>
    public static string CanReduceChestTimeKey => "unlockChestReduced_" + ServiceLocator.UserId;

    public static ContainerInstance? Container => Purchasing?.GetContainerCached(Id);

    public static bool IsAvailable => Purchasable?.IsAvailable(Now) == true;

    /// <summary>When the next one can be opened, in UTC.</summary>
    public static DateTime Date => Purchasable?.Expire ?? DateTime.MaxValue;

    static ISorvelPurchasing? Purchasing => Services.GetIfExists<ISorvelPurchasing>();

    static PurchasableInstance? Purchasable => Container?.Purchasables is [var first, ..] ? first : null;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    /// <summary>The server knows whether the wait can be shortened: chest and video may have been used on another device.</summary>
    /// <param name="isReducibleAtFirst">What holds on a device that has never opened a chest.</param>
    public static ChestState State(bool isReducibleAtFirst) =>
        IsAvailable ? ChestState.Ready
        : CanShorten() && (isReducibleAtFirst || Preferences.HasKey(CanReduceChestTimeKey)) ? ChestState.ReducibleTime
        : ChestState.NotReady;

    /// <summary>Signals at once, and then whenever the state or the date has changed; time alone can do that.</summary>
    public static Observable<Unit> Changes => Observable.Interval(TimeSpan.FromSeconds(0.5)).Prepend(Unit.Default)
        .DistinctUntilChangedBy(static _ => (State(true), State(false), Date));

    /// <summary>Hands the date to the player's reminders. They forget it whenever the game starts anew.</summary>
    public static void NoteReminder()
    {
        if (!IsAvailable && Date.Year < DateTime.MaxValue.Year)
            ServiceLocator.LocalNotificationManager.AddChestNotification(Date.ToLocalTime());
    }

    static bool CanShorten() => Array.Find(Container?.Purchasables ?? [], static it => it.id == ShortenId)?.IsAvailable(Now) == true;
}
