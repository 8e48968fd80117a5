namespace Harbinet.Foundation.Async.Http;

/// <summary>Small requests whose answer is a text. Whatever goes wrong rejects the promise.</summary>
public interface IHttpClient
{
    Promise<string> Get(string url, IReadOnlyDictionary<string, string>? headers = null);

    Promise<string> Post(string url, string data, IReadOnlyDictionary<string, string>? headers = null);
}
