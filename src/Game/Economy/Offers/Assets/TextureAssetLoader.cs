using System.Globalization;
using Harbinet.Foundation;
using Harbinet.Sorvel.Offers;

namespace Harbinet.Store.OfferTool.AssetLoaders;

/// <summary>
/// Downloads pictures, and keeps them for as long as they are used now and then. Each server has its own, since the addresses are the same.
/// </summary>
public sealed class TextureAssetLoader : AssetLoader
{
    /// <summary>In bytes, fifty photographs as they come from a telephone. A server can give its pictures ever new names.</summary>
    const long MostKept = 512 << 20;

    /// <summary>One after the other: each clears away what it finds no room beside.</summary>
    static readonly Lock Keeping = new();

    readonly INowProvider _nowProvider;
    readonly Dictionary<string, Task<Texture?>> _pending = [];

    public TextureAssetLoader(INowProvider nowProvider, string textureDurationExpire)
    {
        _nowProvider = nowProvider;
        var limit = nowProvider.UtcNow - App.Duration.ParseToTimeSpan(textureDurationExpire);
        ExceptionHandler.Guard(() =>
        {
            foreach (var file in Directory.CreateDirectory(GetPath("")).GetFiles().Where(file => file.LastAccessTimeUtc < limit))
                file.Delete();
        });
    }

    public override AssetLoaderType AssetLoaderType => AssetLoaderType.Texture;

    /// <summary>The folder, for no address.</summary>
    public static string GetPath(string? url) =>
        Path.Combine(ChosenServer.DataFolder, "Textures",
            string.IsNullOrEmpty(url) ? "" : Hash(url).ToString(CultureInfo.InvariantCulture));

    public override bool IsInCache(string assetId) => File.Exists(GetPath(assetId));

    public override IAssetHandle<T> LoadAssetAsync<T>(string assetId)
    {
        return new TextureAssetHandle<T>(Load());

        async Task<T?> Load() => (T?)(object?)await DownloadTextureAsync(assetId);
    }

    /// <summary>Null when there is no picture to be had. Callers that ask for the same address share one download.</summary>
    async Task<Texture?> DownloadTextureAsync(string? url)
    {
        if (string.IsNullOrEmpty(url))
            return null;
        if (IsInCache(url) && await ReadKept(url) is { } kept)
            return kept;
        if (_pending.TryGetValue(url, out var download) && !download.IsCompleted)
        {
            Log.Info($"Get texture from pending download operation: {url}");
        }
        else
        {
            Log.Info($"Get texture - start download operation: {url}");
            _pending[url] = download = DownloadTextureInternal(url);
        }

        return await download;
    }

    async Task<Texture?> ReadKept(string url)
    {
        var (path, now) = (GetPath(url), _nowProvider.UtcNow);
        try
        {
            return await Photographs.Open(() =>
            {
                File.SetLastAccessTimeUtc(path, now);
                return File.ReadAllBytes(path);
            });
        }
        catch (Exception error)
        {
            Report("load", url, error);
            return null;
        }
    }

    async Task<Texture?> DownloadTextureInternal(string url)
    {
        Texture? texture = null;
        // When the answer comes, the game may have gone on to another server.
        var path = GetPath(url);
        try
        {
            using var request = WebRequest.Get(url);
            // What is no picture must not be served from the disk.
            texture = await Photographs.Fetch(request, picture => Keep(url, path, picture));
        }
        catch (Exception error)
        {
            Report("save", url, error);
        }

        _pending.Remove(url);
        return texture;
    }

    async Task Keep(string url, string path, byte[] picture)
    {
        var now = _nowProvider.UtcNow;
        try
        {
            await BesideFrames.Run(() =>
            {
                lock (Keeping)
                {
                    MakeRoom(Path.GetDirectoryName(path)!, picture.Length);
                    // All of it or nothing: half a picture, as from a full disk, would be shown from then on.
                    PrivateFile.Write(path, picture);
                    File.SetLastAccessTimeUtc(path, now);
                }
            });
        }
        catch (Exception error)
        {
            Report("save", url, error);
        }
    }

    /// <summary>Those that were shown last stay.</summary>
    static void MakeRoom(string folder, long bytes)
    {
        foreach (var file in Directory.CreateDirectory(folder).GetFiles().OrderByDescending(static file => file.LastAccessTimeUtc))
            if ((bytes += file.Length) > MostKept)
                file.Delete();
    }

    static void Report(string step, string url, Exception error) => ExceptionHandler.HandleException(
        new IOException($"[TextureAssetLoader] Cache {step} failed for url: {url}. {error.GetType().Name}: {error.Message}", error));

    /// <summary>Unlike a string's own hash, it is the same in every run.</summary>
    static int Hash(string url)
    {
        Span<int> halves = [5381, 5381];
        for (var i = 0; i < url.Length; i++)
            halves[i % 2] = unchecked(halves[i % 2] * 33) ^ url[i];
        return unchecked(halves[0] + halves[1] * 1566083941);
    }
}

/// <summary>It succeeds without an asset when the picture couldn't be fetched.</summary>
public sealed class TextureAssetHandle<T>(Task<T?> task) : IAssetHandle<T> where T : class
{
    public Task<T?> Task => task;

    public AssetHandleStatus Status =>
        !task.IsCompleted ? AssetHandleStatus.Pending
            : task.IsCompletedSuccessfully ? AssetHandleStatus.Succeeded : AssetHandleStatus.Failed;

    public T? Asset => task.IsCompletedSuccessfully ? task.Result : null;

    public Exception? Exception => task.Exception?.InnerException;
}
