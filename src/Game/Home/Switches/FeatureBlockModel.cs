using R3;

namespace Harbinet.Home;

/// <summary>
/// The server's switches for twelve features, by the ids of <see cref="FeatureBlockList"/>. They can change at any moment.
/// </summary>
public sealed class FeatureBlockModel : BaseNotificationListener<FeatureBlockList>
{
    readonly Dictionary<string, bool> switches = [];
    readonly Subject<KeyValuePair<string, bool>> written = new();

    protected override NotificationCodeId NotificationId => NotificationCodeId.FeatureBlock;

    public void Initialize(FeatureBlockList? featureBlockList)
    {
        InitializeNotificationListener();
        Write(featureBlockList);
    }

    /// <summary>An unknown id is reported and counts as off; so does every id before the app is opened.</summary>
    public bool IsFeatureEnabled(string featureId)
    {
        if (switches.TryGetValue(featureId, out var isEnabled))
            return isEnabled;
        ReportMissing(featureId);
        return false;
    }

    /// <summary>The switch now and whenever it is written, changed or not. Before the app is opened it waits for the first value.</summary>
    public Observable<bool> ObserveFeatureEnabled(string featureId)
    {
        var later = written.Where(entry => entry.Key == featureId).Select(static entry => entry.Value);
        if (switches.TryGetValue(featureId, out var isEnabled))
            return later.Prepend(isEnabled);
        if (switches.Count == 0)
            return later;
        ReportMissing(featureId);
        return Observable.Return(false);
    }

    public void DebugState() =>
        Log.Info("[FeatureBlockModel] " + string.Join(", ", switches.Select(static entry => $"{entry.Key}: {entry.Value}")));

    protected override void ProcessNotification(FeatureBlockList notification) => Write(notification);

    void Write(FeatureBlockList? list)
    {
        // Whoever hears of one switch may ask for another, so all are in place before anybody is told.
        var entries = list.ToDictionary();
        foreach (var (id, isEnabled) in entries)
            switches[id] = isEnabled;
        foreach (var entry in entries)
            written.OnNext(entry);
    }

    static void ReportMissing(string featureId) =>
        ExceptionHandler.HandleException(
            new KeyNotFoundException($"{featureId} is referring to a missing feature. Please check the code."));
}
