/*
 * Sends GET and POST requests through the engine's WebRequest and hands the answer's text back as
 * a promise. Both clients check their input first, build the request in the following step, and
 * pass it to the shared Send, which waits on the active runner. Send then calls the client's own
 * CheckErrorAndGetText, where a failure is thrown. The clients differ in how they treat headers,
 * which clock they use and what they count as an error.
 */
using System.Text;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Foundation.Async.Http;
using HttpStatusCode = System.Net.HttpStatusCode;

namespace Harbinet.FoundationEngine;

/// <summary>What both clients share: checked input, and a runner that waits for the answers.</summary>
public abstract class EngineHttpClient : RoutineHost, IHttpClient
{
    /// <summary>The form of the date that goes with a request.</summary>
    public string dateHeaderFormat = "O";

    protected abstract ILogger Logger { get; }

    protected override string RunnerName => "Routine Runner (EngineLegacyHttpClient)";

    public abstract Promise<string> Get(string url, IReadOnlyDictionary<string, string>? headers = null);

    public abstract Promise<string> Post(string url, string data, IReadOnlyDictionary<string, string>? headers = null);

    protected override void OnRunnerMissing(Component disabled) =>
        Logger.Warning("[EngineLegacyHttpClient] creating new scene object because {0} is not enabled", disabled);

    protected static void CheckUrl(string url)
    {
        // Only null and the empty string are refused; the form of the address is not examined.
        if (string.IsNullOrEmpty(url))
            throw new ArgumentException("url can't be empty");
    }

    protected static void CheckPost(string url, string data)
    {
        // The url goes first, so when both are empty the error names the url. A post without a
        // body is refused.
        CheckUrl(url);
        if (string.IsNullOrEmpty(data))
            throw new ArgumentException("data can't be empty");
    }

    /// <summary>
    /// The request is read only after the routine has finished, because the text and the status are
    /// not there earlier.
    /// </summary>
    protected Promise<string> Send(WebRequest request) =>
        PromiseRoutine.ToPromise(request.Send(), ActiveRunner).Then(() => CheckErrorAndGetText(request));

    /// <summary>
    /// Gets a finished request and returns the text that becomes the promise's result, or throws to
    /// report a failure.
    /// </summary>
    protected abstract string CheckErrorAndGetText(WebRequest request);
}

/// <summary>Dates every request with the trusted clock, and names the status of a refusal.</summary>
public sealed class EngineWebRequestHttpClient : EngineHttpClient
{
    static readonly ILogger Log = LogManager.GetLogger<EngineWebRequestHttpClient>();

    protected override ILogger Logger => Log;

    public override Promise<string> Get(string url, IReadOnlyDictionary<string, string>? headers = null) =>
        Promise.Validate(() => CheckUrl(url)).Then(() => Send(SetHeaders(WebRequest.Get(url), headers)));

    public override Promise<string> Post(string url, string data, IReadOnlyDictionary<string, string>? headers = null) =>
        Promise.Validate(() => CheckPost(url, data)).Then(() => Send(SetHeaders(WebRequest.Post(url, data), headers)));

    protected override string CheckErrorAndGetText(WebRequest request)
    {
        // Checked before the status, which means something only if an answer arrived.
        if (request.IsNetworkError)
            throw new InvalidOperationException(request.Error);
        // Anything outside 200 to 299 fails, redirects included. The message is the status name,
        // so 404 gives "NotFound"; a code that the enum doesn't name gives its number.
        return request.StatusCode is >= 200 and < 300
            ? request.Text
            : throw new InvalidOperationException(((HttpStatusCode)request.StatusCode).ToString());
    }

    WebRequest SetHeaders(WebRequest request, IReadOnlyDictionary<string, string>? headers)
    {
        foreach (var (name, value) in headers ?? new Dictionary<string, string>())
        {
            // Caught for each header separately, so one that is rejected is logged and the others
            // are still set.
            try
            {
                request.SetHeader(name, value);
            }
            catch (Exception error)
            {
                Log.Warning("ignoring {0}.", error);
            }
        }

        // A date that can't be formatted or set is logged, and the request goes out without it.
        try
        {
            request.SetHeader("X-Date", ServiceLocator.NowProvider.LocalNow.ToString(dateHeaderFormat));
        }
        catch (Exception error)
        {
            Log.LogException(error);
        }

        return request;
    }
}

/// <summary>For services that expect a JSON post with its date in the usual header.</summary>
public sealed class EngineLegacyHttpClient : EngineHttpClient
{
    static readonly ILogger Log = LogManager.GetLogger<EngineLegacyHttpClient>();

    /// <summary>Of a post; empty sends none.</summary>
    public string contentType = "application/json";

    /// <summary>
    /// Stays null until the property is first read, so a clock that is set before then is used from
    /// the start.
    /// </summary>
    INowProvider? nowProvider;

    /// <summary>The device's clock unless set.</summary>
    public INowProvider NowProvider { get => nowProvider ??= new SystemNowProvider(); set => nowProvider = value; }

    protected override ILogger Logger => Log;

    public override Promise<string> Get(string url, IReadOnlyDictionary<string, string>? headers = null) =>
        Promise.Validate(() =>
        {
            CheckUrl(url);
            // Null and an empty dictionary both pass. Headers are refused rather than dropped, so
            // a caller learns that they would not be sent. A GET carries no date either.
            if (headers is { Count: > 0 })
                throw new InvalidOperationException("Engine download can't set headers with GET");
        }).Then(() => Send(WebRequest.Get(url)));

    public override Promise<string> Post(string url, string data, IReadOnlyDictionary<string, string>? headers = null) =>
        Promise.Validate(() => CheckPost(url, data)).Then(() =>
        {
            // The body is encoded here as UTF-8 bytes, and the content type is passed along with
            // it.
            var request = new WebRequest("POST", url, Encoding.UTF8.GetBytes(data), contentType);
            // An empty format leaves the date header out.
            if (!string.IsNullOrEmpty(dateHeaderFormat))
                request.SetHeader("Date", NowProvider.LocalNow.ToString(dateHeaderFormat));
            // Nothing is caught here, unlike in the other client: a header that throws ends this
            // step before the request is sent.
            foreach (var (name, value) in headers ?? new Dictionary<string, string>())
                request.SetHeader(name, value);
            return Send(request);
        });

    protected override string CheckErrorAndGetText(WebRequest request)
    {
        // The error text alone decides; the status code is not consulted here.
        if (request.Error.Length > 0)
            throw new InvalidOperationException(request.Error);
        var text = request.Text;
        // The answer itself may hold what is nobody else's business.
        Log.Info("Received {0} characters", text.Length);
        return text;
    }
}
