namespace Harbinet.Server;

/// <summary>A request to one of the small web services.</summary>
/// <param name="Values">What the pattern's "{name}" stood for, unescaped.</param>
/// <param name="Address">The sender's; empty for this machine.</param>
public sealed record WebVisit(WebCall Call, IReadOnlyDictionary<string, string> Values, string Address)
{
    /// <exception cref="CallFailed">The body is not such a record.</exception>
    public T Body<T>() => (T)CallTable.Request(Call.Text, typeof(T));
}

sealed class WebRoutes
{
    readonly List<(string Method, string[] Pattern, Func<WebVisit, SlowReply> Serve)> routes = [];

    readonly List<(string Method, string[] Pattern, Func<WebVisit, long, FilePermit> Admit)> forFiles = [];

    public void Add(string method, string pattern, Func<WebVisit, SlowReply> serve) => routes.Add((method, pattern.Split('/'), serve));

    public void AddForFiles(string method, string pattern, Func<WebVisit, long, FilePermit> admit) =>
        forFiles.Add((method, pattern.Split('/'), admit));

    /// <summary>Whether the request brings a file. Unlike all else here, any thread may ask.</summary>
    public bool TakesFile(string method, string path) =>
        forFiles.Exists(route => route.Method == method && Match(route.Pattern, path.Split('/')) is not null);

    /// <param name="length">Of the request's body.</param>
    public FilePermit Admit(WebCall call, string address, long length)
    {
        var segments = call.Path.Split('/');
        var (_, pattern, admit) = forFiles.First(route => route.Method == call.Method && Match(route.Pattern, segments) is not null);
        return admit(new(call, Match(pattern, segments)!, address), length);
    }

    public SlowReply Serve(WebCall call, string address)
    {
        var segments = call.Path.Split('/');
        foreach (var (method, pattern, serve) in routes)
            if (method == (call.Method == "HEAD" ? "GET" : call.Method) && Match(pattern, segments) is { } values)
                return serve(new(call, values, address));
        throw new CallFailed("There is nothing at this address.", CallFailure.NotFound);
    }

    static Dictionary<string, string>? Match(string[] pattern, string[] segments)
    {
        var takesRest = pattern[^1].StartsWith("{*", StringComparison.Ordinal);
        if (takesRest ? segments.Length < pattern.Length : segments.Length != pattern.Length)
            return null;
        var values = new Dictionary<string, string>();
        for (var i = 0; i < pattern.Length; i++)
        {
            if (pattern[i].StartsWith('{'))
                values[pattern[i].Trim('{', '*', '}')] = Uri.UnescapeDataString(
                    takesRest && i == pattern.Length - 1 ? string.Join('/', segments[i..]) : segments[i]);
            else if (pattern[i] != segments[i])
                return null;
        }

        return values;
    }
}
