namespace Harbinet.ApiClient;

/// <summary>An address that begins with a slash is one of the game's own server, whose host and port may change from run to run.</summary>
public static class WebAddress
{
    static readonly Uri AnyHost = new("http://server");

    /// <exception cref="UriFormatException">It is neither such an address nor a whole one.</exception>
    public static Uri Parse(string address) => new(address, address.StartsWith('/') ? UriKind.Relative : UriKind.Absolute);

    public static Uri Resolve(Uri baseUri, string pathAndQuery) =>
        baseUri.IsAbsoluteUri ? new(baseUri, pathAndQuery) : Parse(new Uri(new Uri(AnyHost, baseUri), pathAndQuery).PathAndQuery);

    public static string Text(this Uri address) => address.IsAbsoluteUri ? address.AbsoluteUri : address.OriginalString;
}
