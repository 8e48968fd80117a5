using Harbinet.ApiClient;
using Harbinet.Foundation;

namespace Harbinet.PopupToolbox;

/// <summary>The popup service knows two kinds of device; everything that isn't the one counts as the other.</summary>
public enum OsName { Android = 0, Ios = 1, Target = 0 }

/// <summary>Fetches the remotely written popups of one type, and asks only for changes the second time.</summary>
public class PopupToolboxClient
{
    const int NotModified = 304;

    readonly Dictionary<string, (Uri Address, string? LastModified, object Popups)> cache = [];
    readonly string _apiKey, _stage, _accessToken, _language, _appVersion, _osversion, _osname;
    readonly Uri _baseUrl;

    public PopupToolboxClient(
        string apiKey, string stage, string accessToken, string language, OsName osname, string osversion, string? appVersion = null,
        Uri? baseUrl = null)
    {
        ArgumentNullException.ThrowIfNull(accessToken);
        ArgumentNullException.ThrowIfNull(language);
        ArgumentNullException.ThrowIfNull(osversion);
        _osname = osname switch
        {
            OsName.Android => "android",
            OsName.Ios => "ios",
            _ => throw new ArgumentException("must be Android or Ios", nameof(osname)),
        };
        (_apiKey, _stage, _accessToken, _language, _osversion) = (apiKey, stage, accessToken, language, osversion);
        (_appVersion, _baseUrl) = (appVersion ?? Application.Version, baseUrl ?? WebAddress.Parse("/api/v1/client/"));
    }

    /// <param name="language">Two letters.</param>
    public static PopupToolboxClient ForOurServer(string language)
    {
        var settings = PlatformSettings.GetConfig();
        return new(settings.apiKey, settings.stage, settings.jwt, language, OsName.Target, Application.OperatingSystemText);
    }

    public Task<PopupData[]> Fetch(string type, FetchArgs args = default) => Fetch<PopupData>(type, args);

    /// <exception cref="EngineWebRequestException">The service didn't answer, or refused.</exception>
    public async Task<T[]> Fetch<T>(string type, FetchArgs args = default) where T : PopupData
    {
        var address = WebAddress.Resolve(_baseUrl, $"{_apiKey}/{_stage}/classes/{type}/popups?{Query(args)}");
        var cached = cache.TryGetValue(type, out var entry) && entry.Address == address ? entry.Popups as T[] : null;
        try
        {
            var (text, lastModified) = await EngineWebRequestGet(
                address, new("Bearer " + _accessToken, cached is null ? null : entry.LastModified));
            var popups = RecordJson.Read<FetchResponse<T>>(text).data;
            cache[type] = (address, lastModified, popups);
            return popups;
        }
        catch (HttpErrorException error) when (error.ResponseCode == NotModified && cached is not null)
        {
            return cached;
        }
    }

    protected virtual async Task<(string Text, string? LastModified)> EngineWebRequestGet(Uri address, Headers headers)
    {
        using var request = WebRequest.Get(address.Text());
        if (headers.authorization is { } authorization)
            request.SetHeader("Authorization", authorization);
        if (headers.ifModifiedSince is { } since)
            request.SetHeader("if-modified-since", since);
        return (await request.SendWebRequestAsync(), request.GetAnswerHeader("Last-Modified"));
    }

    string Query(FetchArgs args)
    {
        (string Name, string? Value)[] parameters =
        [
            ("version", _appVersion), ("osname", _osname), ("osversion", _osversion), ("lang", _language),
            ("isSpender", Json(args.isSpender)), ("isBlocked", Json(args.isBlocked)), ("joinDate", args.joinDate?.ToString("O")),
                ("data", Json(args.data)),
        ];
        return string.Join(
            '&', parameters.Where(given => given.Value is not null).Select(given => $"{given.Name}={Uri.EscapeDataString(given.Value!)}"));

        static string? Json(object? value) => value is null ? null : RecordJson.Write(value);
    }

    public readonly record struct FetchArgs(bool? isSpender = null, bool? isBlocked = null, DateTime? joinDate = null, object? data = null);

    public readonly record struct Headers(string? authorization, string? ifModifiedSince);

    sealed record FetchResponse<T>(T[] data);
}
