using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Backend;

/// <summary>The contents of downloaded configuration objects, by version.</summary>
public interface IConfigCache
{
    string Get(string key);

    bool TryGet(string key, [NotNullWhen(true)] out string? value);

    void Set(string key, string value);

    bool IsDirty();
}

/// <summary>Held whole in memory and written whole to one file. A file that can't be read counts as an empty cache.</summary>
public sealed class DefaultConfigCache : IConfigCache, IDisposable
{
    public const string DEFAULT_CACHE_FILENAME = "configCache.bin";
    public const byte VERSION = 1;

    readonly string _cacheFilePath;
    readonly Dictionary<string, string> _cache;
    bool _isDirty;

    public DefaultConfigCache(string? path = null)
    {
        _cacheFilePath = string.IsNullOrEmpty(path) ? Path.Combine(ChosenServer.DataFolder, DEFAULT_CACHE_FILENAME) : path;
        _cache = Load();
    }

    public IReadOnlyDictionary<string, string> Cache => _cache;

    public static void Delete(string path)
    {
        try
        {
            if (!File.Exists(path))
                return;
            File.Delete(path);
            Log.Info($"Cache deleted at {path}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "Deleting the configuration cache");
        }
    }

    public string Get(string key) => _cache[key];

    public bool TryGet(string key, [NotNullWhen(true)] out string? value) => _cache.TryGetValue(key, out value);

    public void Set(string key, string value) => (_cache[key], _isDirty) = (value, true);

    public bool IsDirty() => _isDirty;

    public void Save()
    {
        try
        {
            using var file = new MemoryStream();
            file.WriteByte(VERSION);
            NrbfTextTable.Write(file, _cache);
            PrivateFile.Write(_cacheFilePath, file.ToArray());
            _isDirty = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "Saving the configuration cache");
        }
    }

    public void Delete()
    {
        _cache.Clear();
        Delete(_cacheFilePath);
    }

    public void Dispose() => Save();

    Dictionary<string, string> Load()
    {
        if (!File.Exists(_cacheFilePath))
            return [];
        try
        {
            using var file = File.OpenRead(_cacheFilePath);
            if (file.ReadByte() is not VERSION and var actual)
                throw new InvalidOperationException($"Persistent cache version mismatch. Expected: {VERSION}, actual: {actual}");
            var table = NrbfTextTable.Read(file);
            Log.Info($"Loaded persistent cache ({table.Count} entries)");
            return table;
        }
        catch (Exception error)
        {
            Log.Exception(error, "Loading the configuration cache");
            return [];
        }
    }
}
