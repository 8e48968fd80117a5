using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Engine;

/// <summary>
/// The player's small settings: numbers and texts under a key. Each change is on disk before the call returns, so
/// nobody has to ask for saving and a killed game loses nothing.
/// </summary>
public static class Preferences
{
    /// <summary>In letters, far beyond what the game keeps. Servers word some of it, and each start reads it all.</summary>
    const int LongestEntry = 1 << 18;

    /// <summary>In letters, for all entries. A server can give what is kept ever new names.</summary>
    const int MostLetters = 1 << 24;

    static readonly Lock Gate = new();
    static readonly Dictionary<string, object> Values = [];
    static PreferenceFile? file;
    static long letters;

    /// <summary>Reads the settings in this folder and keeps them there from now on. Until then they live in memory.</summary>
    public static void Open(string folder)
    {
        lock (Gate)
        {
            file?.Dispose();
            Values.Clear();
            file = new PreferenceFile(Path.Combine(folder, "preferences.jsonl"), Values);
            KeepMeasure();
        }
    }

    /// <summary>Starts empty and writes nothing to disk, for tests and tools.</summary>
    public static void UseMemory()
    {
        lock (Gate)
        {
            file?.Dispose();
            file = null;
            Values.Clear();
        }
    }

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
            return Values.ContainsKey(key);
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
            if (Values.Remove(key))
                file?.Append(key, null);
    }

    public static void DeleteAll()
    {
        lock (Gate)
        {
            Values.Clear();
            file?.Rewrite();
        }
    }

    /// <summary>Makes sure that the settings survive even a power cut at this moment.</summary>
    public static void Save()
    {
        lock (Gate)
            file?.Flush();
    }

    static bool TryGet<T>(string key, [NotNullWhen(true)] out T? value)
    {
        lock (Gate)
        {
            if (Values.TryGetValue(key, out var stored) && stored is T found)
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
            // A list to which one server has added without end can begin anew on the next.
            Log.Warning($"A setting is too long to be kept: {key[..Math.Min(key.Length, 100)]}");
            Delete(key);
            return;
        }

        lock (Gate)
        {
            if (Values.TryGetValue(key, out var stored) && stored.Equals(value))
                return;
            Values[key] = value;
            file?.Append(key, value);
            letters += LettersOf(key, value);
            if (letters > MostLetters)
                KeepMeasure();
        }
    }

    /// <summary>Counts anew. If there are too many, the latest go: what the player had before the visit stays.</summary>
    static void KeepMeasure()
    {
        letters = Values.Sum(static entry => LettersOf(entry.Key, entry.Value));
        if (letters <= MostLetters)
            return;
        Log.Warning($"There are {Values.Count} settings, too many to be kept. The latest are dropped.");
        letters = 0;
        foreach (var (key, value) in Values.ToArray())
            if (letters + LettersOf(key, value) > MostLetters / 2)
                Values.Remove(key);
            else
                letters += LettersOf(key, value);
        file?.Rewrite();
    }

    static long LettersOf(string key, object value) => key.Length + (value is string text ? text.Length : 0);
}
