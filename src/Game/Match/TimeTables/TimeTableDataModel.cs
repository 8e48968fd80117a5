namespace Zivazo;

/// <summary>The latest record of every time table that the server has told of.</summary>
public sealed class TimeTableDataModel : BaseNotificationListener<TimeTableNotification>
{
    readonly OrderedDictionary<string, TimeTableConfig> records = [];

    /// <summary>A known table has got its next window, which the server tells just after the last one has closed.</summary>
    public GameEvent WindowTurned { get; } = new();

    protected override NotificationCodeId NotificationId => NotificationCodeId.TimeTable;

    protected override void ProcessNotification(TimeTableNotification notification)
    {
        if (notification?.tables is not { Length: > 0 } tables)
            return;
        var hasTurned = tables.Any(table => records.TryGetValue(table.shortCode, out var known) && known.window.end != table.window.end);
        foreach (var table in tables)
            records[table.shortCode] = table;
        foreach (var title in tables.Select(table => table.title).OfType<PhraseWithId>()
            .Where(title => title.id != "").DistinctBy(title => title.id))
            AddTranslations(title);
        PhraseLocalization.UpdateTranslations();
        if (hasTurned)
            WindowTurned.RaiseEvent();
    }

    /// <summary>Those that are visible and whose look is on this device.</summary>
    public IEnumerable<GameTimeTable> GetTimeTables(DateTime now)
    {
        foreach (var record in Visible(now))
            if (ServiceLocator.TimeTableBundleDownloader.GetAsset(record.skin) is { } skin)
                yield return new(record, skin);
    }

    public IEnumerable<string> GetTimeTablesSkinNames(DateTime now) => Visible(now).Select(record => record.skin).Distinct();

    public MatchMakingGradeMap[] GetMatchMakingGradeMaps(DateTime now) =>
        GetTimeTables(now).Select(table => table.Config.matchMakingGradeMapper).FirstOrDefault(maps => maps is { Length: > 0 }) ?? [];

    public bool ShouldOverrideMatchMakingRule(DateTime now) => GetMatchMakingGradeMaps(now).Length > 0;

    IEnumerable<TimeTableConfig> Visible(DateTime now) => records.Values.Where(record => record.IsVisible(now));

    static void AddTranslations(PhraseWithId title)
    {
        foreach (var translation in title.values ?? [])
            if (ServiceLocator.PhraseLocalization?.AddTranslationWithCulture(
                translation.Language.ToString().ToLowerInvariant(), title.id) is { } entry)
                entry.Text = translation.localizedValue ?? "";
    }
}
