using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Engine;

/// <summary>
/// The player's small settings: numbers and texts under a key. Each change is on disk before the call returns, so
/// nobody has to ask for saving and a killed game loses nothing. What changes during a visit is kept apart, above the player's own.
/// </summary>
public static class Preferences
{
    /// <summary>In letters, far beyond what the game keeps. Servers word some of it, and each start reads it all.</summary>
    const int LongestEntry = 1 << 18;

    const string FileName = "preferences.jsonl";

    /// <summary>In letters, for all that visits to one server leave. It can give them ever new names.</summary>
    const int MostLetters = 1 << 24;

    static readonly Lock Gate = new();
    static readonly Dictionary<string, object> Values = [], Visited = [];
    static readonly HashSet<string> Shared = [];
    static PreferenceFile? file, visit;
    static long letters;

    /// <summary>Reads the settings in this folder and keeps them there from now on. Until then they live in memory.</summary>
    public static void Open(string folder)
    {
        lock (Gate)
        {
            UseMemory();
            file = new PreferenceFile(Path.Combine(folder, FileName), Values);
        }
    }

    /// <summary>Starts empty and writes nothing to disk, for tests and tools.</summary>
    public static void UseMemory()
    {
        lock (Gate)
        {
            Visit(null);
            file?.Dispose();
            file = null;
            Values.Clear();
        }
    }

    /// <summary>Until it ends, changes are kept in this folder, and hold for visits there alone. Null ends it.</summary>
    public static void Visit(string? folder)
    {
        lock (Gate)
        {
            visit?.Dispose();
            Visited.Clear();
            visit = folder is null ? null : new PreferenceFile(Path.Combine(folder, FileName), Visited);
            KeepMeasure();
        }
    }

    /// <summary>
    /// The key of a setting that is the same during visits: what the player chooses for the device, and what the game tells once, in
    /// its own words. No server may have a say in the key.
    /// </summary>
    public static string Everywhere(string key)
    {
        lock (Gate)
            Shared.Add(key);
        return key;
    }

    /// <summary>Without those of a visit.</summary>
    public static string[] Keys
    {
        get
        {
            lock (Gate)
                return [.. Values.Keys];
        }
    }

    public static bool HasKey(string key)
    {
        lock (Gate)
            return Find(key) is not null;
    }

    /// <summary>The stored number, or the fallback where the key is missing or holds something else.</summary>
    public static int GetInt(string key, int fallback = 0) => TryGet<int>(key, out var value) ? value : fallback;

    /// <inheritdoc cref="GetInt"/>
    public static float GetFloat(string key, float fallback = 0) => TryGet<float>(key, out var value) ? value : fallback;

    /// <inheritdoc cref="GetInt"/>
    public static string GetString(string key, string fallback = "") => TryGet<string>(key, out var value) ? value : fallback;

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetFloat(string key, float value) => Set(key, value);

    public static void SetString(string key, string value) => Set(key, value ?? "");

    public static void Delete(string key)
    {
        lock (Gate)
        {
            if (Find(key) is null)
                return;
            var (values, place) = PlaceOf(key);
            values.Remove(key);
            // Below a visit's own, the player's would show through.
            if (Find(key) is not null)
                values[key] = DBNull.Value;
            place?.Append(key, values.GetValueOrDefault(key));
        }
    }

    public static void DeleteAll()
    {
        lock (Gate)
        {
            Visited.Clear();
            visit?.Rewrite();
            Values.Clear();
            file?.Rewrite();
        }
    }

    /// <summary>Makes sure that the settings survive even a power cut at this moment.</summary>
    public static void Save()
    {
        lock (Gate)
        {
            visit?.Flush();
            file?.Flush();
        }
    }

    static bool TryGet<T>(string key, [NotNullWhen(true)] out T? value)
    {
        lock (Gate)
        {
            if (Find(key) is T found)
            {
                value = found;
                return true;
            }
        }

        value = default;
        return false;
    }

    static void Set(string key, object value)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (LettersOf(key, value) > LongestEntry)
        {
            // A list to which a server has added without end can begin anew.
            Log.Warning($"A setting is too long to be kept: {key[..Math.Min(key.Length, 100)]}");
            Delete(key);
            return;
        }

        lock (Gate)
        {
            var (values, place) = PlaceOf(key);
            if (values.TryGetValue(key, out var stored) && stored.Equals(value))
                return;
            values[key] = value;
            place?.Append(key, value);
            letters += LettersOf(key, value);
            if (letters > MostLetters)
                KeepMeasure();
        }
    }

    static (Dictionary<string, object> Values, PreferenceFile? File) PlaceOf(string key) =>
        visit is null || Shared.Contains(key) ? (Values, file) : (Visited, visit);

    static object? Find(string key) =>
        (PlaceOf(key).Values.TryGetValue(key, out var found) || Values.TryGetValue(key, out found)) && found is not DBNull ? found : null;

    /// <summary>Counts anew. If a visit has left too much, it begins anew; just below the bound, each change would count all.</summary>
    static void KeepMeasure()
    {
        letters = Visited.Sum(static entry => LettersOf(entry.Key, entry.Value));
        if (letters <= MostLetters / 2)
            return;
        Log.Warning($"The {Visited.Count} settings of this server are too many to be kept.");
        letters = 0;
        Visited.Clear();
        visit?.Rewrite();
    }

    static long LettersOf(string key, object value) => key.Length + (value is string text ? text.Length : 0);
}
