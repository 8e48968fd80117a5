namespace Harbinet.Analytics;

/// <summary>Where event lines wait until the collector has taken them.</summary>
public interface IAnalyticsPersistence
{
    /// <summary>Fills both lists with the oldest entries.</summary>
    void Load(List<string> ids, List<string> lines, int? max = null);

    void Save(string id, string line);

    void Delete(List<string> ids);
}

/// <summary>
/// A queue in numbered slots of the preferences, from <see cref="Begin"/> to before <see cref="End"/>, possibly with holes.
/// </summary>
public sealed class AnalyticsPreferencesPersistence(string root = AnalyticsPreferencesPersistence.DefaultRoot) : IAnalyticsPersistence
{
    public const string DefaultRoot = "com.harbinet.analytics";

    /// <summary>Some evenings' worth. Where no server takes them, each start of the game would read more of them.</summary>
    const int MostKept = 1000;

    /// <summary>In letters, five times the longest. Servers word parts of them.</summary>
    const int LongestLine = 1 << 14;

    readonly string keyBegin = root + "/events/begin", keyEnd = root + "/events/end", keyId = root + "/events/id/",
        keyItem = root + "/events/item/";

    public int Begin { get => Preferences.GetInt(keyBegin); set => Preferences.SetInt(keyBegin, value); }

    public int End { get => Preferences.GetInt(keyEnd); set => Preferences.SetInt(keyEnd, value); }

    public void Save(string id, string line)
    {
        if (line.Length > LongestLine)
        {
            Log.Warning($"[Analytics] A line of {line.Length} letters isn't kept.");
            return;
        }

        if (End == int.MaxValue)
            Shift();
        SetItem(End++, id, line);
        for (; End - Begin > MostKept; Begin++)
            DeleteItem(Begin);
    }

    public void Load(List<string> ids, List<string> lines, int? max = null)
    {
        ids.Clear();
        lines.Clear();
        foreach (var (id, line) in Filled(Begin, End).Take(Math.Max(1, max ?? int.MaxValue)).Select(GetItem))
        {
            ids.Add(id);
            lines.Add(line);
        }
    }

    public void Delete(List<string> ids)
    {
        var (begin, end) = (Begin, End);
        foreach (var id in ids)
        {
            if (Filled(begin, end).FirstOrDefault(slot => Preferences.GetString(KeyId(slot)) == id, -1) is >= 0 and var found)
                DeleteItem(found);
            begin = Filled(begin, end).FirstOrDefault(end);
        }

        // Begin first: a crash in between leaves empty slots to pass over, and never an end before the beginning.
        Begin = begin == end ? 0 : begin;
        if (begin == end)
            End = 0;
    }

    /// <summary>Moves the entries down to the first slots.</summary>
    public void Shift()
    {
        var entries = Filled(Begin, End).Select(GetItem).ToList();
        foreach (var (slot, (id, line)) in entries.Index())
            SetItem(slot, id, line);
        (Begin, End) = (0, entries.Count);
    }

    IEnumerable<int> Filled(int begin, int end) => Enumerable.Range(begin, Math.Max(0, end - begin)).Where(HasItem);

    string KeyId(int slot) => keyId + slot;

    string KeyItem(int slot) => keyItem + slot;

    bool HasItem(int slot) => Preferences.HasKey(KeyId(slot));

    (string Id, string Line) GetItem(int slot) => (Preferences.GetString(KeyId(slot)), Preferences.GetString(KeyItem(slot)));

    // The id makes the slot count, so it is written last and deleted first.
    void SetItem(int slot, string id, string line)
    {
        Preferences.SetString(KeyItem(slot), line);
        Preferences.SetString(KeyId(slot), id);
    }

    void DeleteItem(int slot)
    {
        Preferences.Delete(KeyId(slot));
        Preferences.Delete(KeyItem(slot));
    }
}

/// <summary>A queue that throws out the lines that can't be posted, so that they never hold up the others.</summary>
public sealed class TavrinAnalyticsPersistence(string root = AnalyticsPreferencesPersistence.DefaultRoot) : IAnalyticsPersistence
{
    readonly AnalyticsPreferencesPersistence implementation = new(root);

    public void Load(List<string> ids, List<string> lines, int? max = null)
    {
        implementation.Load(ids, lines, max);
        var bad = ids.Where((_, i) => FullEvent.Read(lines[i]) is null).ToList();
        if (bad.Count == 0)
            return;
        bad.ForEach(static _ => Log.Exception(new ArgumentException("Invalid JSON in Analytic persistence")));
        implementation.Delete(bad);
        implementation.Load(ids, lines, max);
    }

    public void Save(string id, string line) => implementation.Save(id, line);

    public void Delete(List<string> ids) => implementation.Delete(ids);

    /// <summary>For testers.</summary>
    public void AddBadEvent() => Save("CiccioPasticcio", "AHAHA this does not work {{{");
}
