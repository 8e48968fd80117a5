using System.Web;
using Harbinet.Analytics;
using Harbinet.Foundation;

namespace Harbinet.Ads;

/// <summary>
/// Our own layer in the place of an attribution service. It knows nothing of the install and tells nobody anything; all
/// that it reports is a link that the game was started with, and its invitations are links of that kind.
/// </summary>
public sealed class AttributionPlugIn() : OutsideService("Attribution")
{
    public const string LinkScheme = "zivazo";

    /// <summary>With the link's parameters as a JSON object.</summary>
    public event Action<string>? AppOpenAttribution;

    public event Action<string>? AppOpenAttributionFailure;

    public static async Task<string> GenerateUserInviteLink(Dictionary<string, string> parameters)
    {
        await Frames.Next();
        var pairs = parameters.Select(given => $"{Uri.EscapeDataString(given.Key)}={Uri.EscapeDataString(given.Value)}");
        return $"{LinkScheme}://invite?{string.Join('&', pairs)}";
    }

    public void Start()
    {
        if (Application.TakeLaunchLink() is not { } link)
            return;
        ServiceLocator.ApplinkReceiver.ForwardDeeplink(link);
        if (!Uri.TryCreate(link, UriKind.Absolute, out var address) || address.Scheme != LinkScheme)
        {
            AppOpenAttributionFailure?.Invoke("The link is none of this game's.");
            return;
        }

        var query = HttpUtility.ParseQueryString(address.Query);
        AppOpenAttribution?.Invoke(RecordJson.Write(query.AllKeys.OfType<string>().ToDictionary(key => key, key => query[key])));
    }
}
