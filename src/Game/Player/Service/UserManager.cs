using Harbinet.Foundation;
using Harbinet.Sorvel;
using static Harbinet.Players.PlayerKeys;

namespace Zivazo;

/// <summary>
/// Owns the signed-in player for the whole run and keeps the record in step with the server: balances and progress change only
/// there, reach the mirrors by a push, and are read from them onto the one record.
/// </summary>
public sealed partial class UserManager : IUserManager, IDisposable
{
    static readonly (string Key, Func<RuzuraDeze, long> Held)[] Currencies =
    [
        (Coins, static user => user.Coins),
        (Tokens, static user => user.Tokens),
        (MonthlyCoins, static user => user.MonthlyCoins),
    ];

    static readonly string[] Numbers = [Division, League, TableUnlockPoints, OpenCount, .. Statistics];
    static readonly string[] Texts =
        [Avatar, ShortEventWinStreak, MonthlyPassEndDate, ExtraMonthlyPassEndDate, NoAdsDate, JoinDate, JoinVer];

    readonly ISorvelClient client = Services.Get<ISorvelClient>();
    readonly ISorvelInventory inventory = Services.Get<ISorvelInventory>();
    readonly ISorvelUserdata userdata = Services.Get<ISorvelUserdata>();

    public UserManager(RuzuraDeze user)
    {
        CurrentUser = user;
        // A mirror that is still empty would wipe out what the record has come with.
        if (inventory.Initialized.IsCompleted)
            SyncInventory();
        if (userdata.Initialized.IsCompleted)
            SyncUserData();

        inventory.InventoryInitialized += SyncInventory;
        inventory.InventoryUpdated += OnInventoryUpdated;
        userdata.UserdataInitialized += SyncUserData;
        userdata.UserdataUpdated += SyncUserData;
        client.SessionChanged += OnSessionChanged;
        OnSessionChanged(client.CurrentSession);
        ServiceLocator.UserArrival.TrySetResult(user);
    }

    /// <summary>Carries the record as it was and as it is.</summary>
    public event EventHandler<UserChangedEventArgs>? OnUserChanged;

    /// <summary>The record has been written down, to be compared with its next state.</summary>
    public event EventHandler? UserSerialized;

    public RuzuraDeze CurrentUser { get; }

    /// <summary>A developer's tool that shows the record.</summary>
    public EditorDebugUserData? DebugUserData { set => value?.SetUserInstance(CurrentUser); }

    public void Dispose()
    {
        inventory.InventoryInitialized -= SyncInventory;
        inventory.InventoryUpdated -= OnInventoryUpdated;
        userdata.UserdataInitialized -= SyncUserData;
        userdata.UserdataUpdated -= SyncUserData;
        client.SessionChanged -= OnSessionChanged;
        AttachPresence(null);
    }

    void OnInventoryUpdated(InventoryService.InventoryUpdate update) => SyncInventory();

    void SyncInventory() => Apply(Currencies
        .Where(currency => inventory.GetCurrency(currency.Key) != currency.Held(CurrentUser))
        .ToDictionary(static currency => currency.Key, currency => (object?)inventory.GetCurrency(currency.Key)));

    /// <summary>All keys each time: the record itself finds out what has changed, and its observers hear of every push.</summary>
    void SyncUserData() => ExceptionHandler.Guard(() =>
    {
        var values = new Dictionary<string, object?>
        {
            [IsDeveloper] = SafeRead<bool>(IsDeveloper),
            [PathInRecord(MoneySpent)] = SafeRead<float>(MoneySpent),
        };
        foreach (var key in Numbers)
            values[PathInRecord(key)] = SafeRead<long>(key);
        foreach (var key in Texts)
            if (SafeRead<string>(key) is { } text)
                values[key] = text;
        // These travel as JSON text.
        foreach (var key in (string[])[Progression, Missions])
            if (SafeRead<string>(key) is { Length: > 0 } json)
                values[key] = RecordJson.Parse(json);
        Apply(values);
    });

    void Apply(Dictionary<string, object?> changes)
    {
        if (changes.Count == 0)
            return;
        var before = OnUserChanged is null ? null : CopyUser();
        SorvelJsonUtility.FromObjectOverride(changes, CurrentUser, includeFirstLevel: true);
        if (before is not null)
            OnUserChanged?.Invoke(this, new UserChangedEventArgs(before, CurrentUser));
    }

    RuzuraDeze CopyUser()
    {
        var json = RecordJson.Write(CurrentUser);
        UserSerialized?.Invoke(this, EventArgs.Empty);
        return RecordJson.Read<RuzuraDeze>(json);
    }

    T? SafeRead<T>(string key)
    {
        try
        {
            return userdata.GetDataValue<T>(key);
        }
        catch (Exception error)
        {
            Log.Error($"Error getting {key} from userdata: {error.Message}");
            return default;
        }
    }
}
