using System.Globalization;

namespace Harbinet.Server;

/// <summary>The values that the game mirrors, all as culture-free text. A key that was never set has its feature's initial value.</summary>
public sealed class UserData
{
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    readonly Caller player;
    readonly StoredUserData stored;
    readonly HashSet<string> changed = [];

    internal UserData(Caller player) => (this.player, stored) = (player, player.Record<StoredUserData>());

    /// <summary>Those that are set or declared.</summary>
    public IEnumerable<string> Keys => player.Server.Setup.UserDataDefaults.Keys.Union(stored.values.Keys);

    /// <summary>Empty for a key that is neither set nor declared.</summary>
    public string Text(string key) =>
        stored.values.GetValueOrDefault(key)
        ?? (player.Server.Setup.UserDataDefaults.TryGetValue(key, out var initial) ? TextOf(initial(player)) : "");

    public long Number(string key) => long.TryParse(Text(key), Invariant, out var number) ? number : 0;

    public decimal Money(string key) => decimal.TryParse(Text(key), Invariant, out var money) ? money : 0;

    public bool Flag(string key) => Text(key) == "true";

    public DateTime? Date(string key) =>
        DateTime.TryParse(Text(key), Invariant, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date)
            ? date
            : null;

    /// <param name="value">A text, number, flag or date; anything else is kept as JSON.</param>
    public void Set(string key, object value)
    {
        var (text, before) = (TextOf(value), Text(key));
        (stored.values[key], stored.HasChanged) = (text, true);
        if (text == before)
            return;
        changed.Add(key);
        player.Server.Raise(new UserDataChanged(player, key, before));
    }

    public void Add(string key, long amount) => Set(key, checked(Number(key) + amount));

    internal object Whole() => Message(Keys);

    internal object? Changes() => changed.Count == 0 ? null : Message(changed);

    static string TextOf(object value) => value switch
    {
        string text => text,
        DateTime date => date.ToString("O", Invariant),
        Enum choice => choice.ToString(),
        _ => RecordJson.WriteSet(value),
    };

    UserdataGetDataResponse Message(IEnumerable<string> keys) =>
        new() { userdata = [.. keys.Select(key => new UserdataGetDataResponseData(key, Text(key)))] };

    sealed class StoredUserData : IKnowsChange
    {
        public Dictionary<string, string> values = [];

        public bool HasChanged { get; set; }
    }
}
