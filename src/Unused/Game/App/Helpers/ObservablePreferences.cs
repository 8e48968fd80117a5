using System.Globalization;
using R3;

namespace Harbinet.App;

/// <summary>A setting of the signed-in player, kept on this device under a key that begins with the player's id.</summary>
public abstract class ObservablePreferences<TValue, TDefault>(string key, TDefault defaultValue) : IDisposable
{
    readonly ReplaySubject<TValue> _valueSubject = new(1);
    IDisposable? _subscription;

    /// <exception cref="InvalidOperationException">Nobody is signed in.</exception>
    public TValue Value
    {
        get => Read(UserId("Cannot read property, no session"));
        set
        {
            SetPreferences(GetPreferencesKey(UserId("Cannot write property, no session")), value);
            _valueSubject.OnNext(value);
        }
    }

    /// <summary>The latest value, every one that is written, and the other player's after a change of account.</summary>
    public Observable<TValue> ObservableValue
    {
        get
        {
            _subscription ??= GetCurrentUserIdObservable().Select(Read)
                .Subscribe(_valueSubject.OnNext, _valueSubject.OnErrorResume, static _ => { });
            return _valueSubject;
        }
    }

    public string GetPreferencesKey(string userId) => $"{userId}_{key}";

    public static Observable<string> GetCurrentUserIdObservable() => Observable.Defer(static () =>
    {
        var client = Services.Get<ISorvelClientV2>();
        var changes = Observable.FromEvent<Session>(
            handler => client.SessionChanged += handler, handler => client.SessionChanged -= handler);
        // A session that is still to come is a change as well.
        return client.CurrentSession.IsCompletedSuccessfully ? changes.Prepend(client.CurrentSession.Result) : changes;
    }).Select(static session => session.UserId).DistinctUntilChanged();

    public void Dispose()
    {
        _subscription?.Dispose();
        _subscription = null;
    }

    protected abstract void SetPreferences(string storeKey, TValue value);

    protected abstract TValue GetPreferences(string storeKey, TDefault fallback);

    TValue Read(string userId) => GetPreferences(GetPreferencesKey(userId), defaultValue);

    static string UserId(string complaint) => Services.Get<ISorvelClientV2>().CurrentSession is { IsCompletedSuccessfully: true } session
        ? session.Result.UserId
        : throw new InvalidOperationException(complaint);
}

public sealed class ObservablePreferencesBool(string key, bool defaultValue = false) : ObservablePreferences<bool, bool>(key, defaultValue)
{
    protected override void SetPreferences(string storeKey, bool value) => Preferences.SetInt(storeKey, value ? 1 : 0);

    protected override bool GetPreferences(string storeKey, bool fallback) => Preferences.GetInt(storeKey, fallback ? 1 : 0) != 0;
}

public sealed class ObservablePreferencesInt(string key, int defaultValue = 0) : ObservablePreferences<int, int>(key, defaultValue)
{
    protected override void SetPreferences(string storeKey, int value) => Preferences.SetInt(storeKey, value);

    protected override int GetPreferences(string storeKey, int fallback) => Preferences.GetInt(storeKey, fallback);
}

public sealed class ObservablePreferencesFloat(string key, float defaultValue = 0) : ObservablePreferences<float, float>(key, defaultValue)
{
    protected override void SetPreferences(string storeKey, float value) => Preferences.SetFloat(storeKey, value);

    protected override float GetPreferences(string storeKey, float fallback) => Preferences.GetFloat(storeKey, fallback);
}

public sealed class ObservablePreferencesString(string key, string defaultValue = "")
    : ObservablePreferences<string, string>(key, defaultValue)
{
    protected override void SetPreferences(string storeKey, string value) => Preferences.SetString(storeKey, value);

    protected override string GetPreferences(string storeKey, string fallback) => Preferences.GetString(storeKey, fallback);
}

/// <summary>In universal time. What is no date reads as the earliest one.</summary>
public sealed class ObservablePreferencesDateTime(string key, string defaultValue = "")
    : ObservablePreferences<DateTime, string>(key, defaultValue)
{
    protected override void SetPreferences(string storeKey, DateTime value) =>
        Preferences.SetString(storeKey, value.ToUniversalTime().ToString("O", CultureInfo.InvariantCulture));

    protected override DateTime GetPreferences(string storeKey, string fallback) =>
        DateTime.TryParse(Preferences.GetString(storeKey, fallback), CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal, out var date)
            ? date
            : DateTime.MinValue;
}
