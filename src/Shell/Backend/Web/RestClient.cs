using System.Text;
using Harbinet.Foundation;
using Headers = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Harbinet.ApiClient;

public enum HttpMethod { Get, Post, Put, Delete }

/// <summary>What a <see cref="RestClient"/> needs of its surroundings.</summary>
public interface IPlatformAPI
{
    Task<string> SendWebRequest(HttpMethod method, Uri address, Headers headers, string? body);

    string JsonSerialize<T>(T value);

    T JsonDeserialize<T>(string json);
}

public sealed class EngineAPI : IPlatformAPI
{
    public async Task<string> SendWebRequest(HttpMethod method, Uri address, Headers headers, string? body)
    {
        var bytes = string.IsNullOrEmpty(body) ? null : Encoding.UTF8.GetBytes(body);
        using var request = new WebRequest(
            method.ToString().ToUpperInvariant(), address.Text(), bytes, bytes is null ? null : "application/json");
        foreach (var (name, value) in headers)
            request.SetHeader(name, value);
        return await request.SendWebRequestAsync();
    }

    public string JsonSerialize<T>(T value) => RecordJson.Write(value);

    public T JsonDeserialize<T>(string json) => RecordJson.Read<T>(json);
}

/// <summary>Calls a web service with JSON. It repeats nothing and logs nothing: every failure is the caller's.</summary>
public sealed class RestClient(Uri baseUri, IPlatformAPI platformAPI)
{
    readonly Dictionary<string, string> defaultHeaders = new(StringComparer.OrdinalIgnoreCase);

    public Uri BaseUri => baseUri;

    public IPlatformAPI PlatformAPI => platformAPI;

    public RestClient Header(string name, string value)
    {
        defaultHeaders[name] = value;
        return this;
    }

    public Task Call(HttpMethod method, string pathAndQuery, Headers? headers, object? body = null) =>
        Send(method, pathAndQuery, headers, body);

    public async Task<T> Call<T>(HttpMethod method, string pathAndQuery, Headers? headers, object? body = null) =>
        platformAPI.JsonDeserialize<T>(await Send(method, pathAndQuery, headers, body));

    async Task<string> Send(HttpMethod method, string pathAndQuery, Headers? headers, object? body)
    {
        var all = new Dictionary<string, string>(defaultHeaders, defaultHeaders.Comparer);
        foreach (var (name, value) in headers ?? Enumerable.Empty<KeyValuePair<string, string>>())
            all[name] = value;
        var json = body is null ? null : platformAPI.JsonSerialize(body);
        return await platformAPI.SendWebRequest(method, WebAddress.Resolve(baseUri, pathAndQuery), all, json);
    }
}
