using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation.Async;
using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>What a page may show of a link.</summary>
public sealed record SerializableSocialMetaTagParameters(string title = "", string description = "", string imageUrl = "");

/// <summary>Makes the links that players send each other. Nobody has to be asked for one: the game opens them itself.</summary>
public sealed class CloudDynamicLinkCreator
{
    /// <summary>Leaves out the title, the text and the picture that a page would show.</summary>
    public bool shortLink = true;

    public SerializableSocialMetaTagParameters socialMetaTagParameters = new("viral_title", "viral_text");

    public Promise<Uri> CreateDynamicLink(Uri deepLink, SerializableSocialMetaTagParameters? smtParams = null)
    {
        if (shortLink)
            return Promise<Uri>.Fulfilled(deepLink);
        var preview = smtParams ?? socialMetaTagParameters;
        (string Name, string Value)[] shown =
            [("st", Translated(preview.title)), ("sd", Translated(preview.description)), ("si", preview.imageUrl)];
        return Promise<Uri>.Fulfilled(new(deepLink.OriginalString
            + string.Concat(shown.Where(static part => part.Value.Length > 0)
                .Select(static part => $"&{part.Name}={Uri.EscapeDataString(part.Value)}"))));
    }

    static string Translated(string key) => PhraseLocalization.GetTranslationText(key) is { Length: > 0 } text ? text : key;
}

/// <summary>Puts something to share where the player can take it to any program.</summary>
public sealed class NativeTextSharer
{
    public event Action? OnShareComplete;

    public void Share(string? text, string? url)
    {
        Clipboard.Text = string.Join('\n', new[] { text, url }.Where(static part => !string.IsNullOrEmpty(part)));
        OnShareComplete?.Invoke();
    }

    public void ShareText(string text) => Share(text, null);

    public void ShareURL(string url) => Share(null, url);
}

/// <summary>The player's own link, by which a friend's game knows who has invited them.</summary>
public sealed class ReferralLinkSharer
{
    public const string REFERRAL_LINK_KEY = "ReferralLinkSharer_referralLink_V2_{0}";

    const float ErrorSeconds = 3.5f;

    public string baseLink = CloudDynamicLinkReceiver.Invitation;
    public CloudDynamicLinkCreator linkCreator = new();
    public NativeTextSharer textSharer = new();

    public ReferralLinkSharer() => textSharer.OnShareComplete += ShareComplete;

    static string PrefsKey => string.Format(REFERRAL_LINK_KEY, ServiceLocator.UserId);

    /// <summary>
    /// What a friend types to come by the link, which holds what the server calls the player: no shell may find a command in it, nor
    /// Windows' own the name of a variable, whose value would go to the server.
    /// </summary>
    internal static string CommandFor(string link)
    {
        var quoted =
            $"\"{string.Concat(link.Select(static letter => IsPlain(letter) ? $"{letter}" : Uri.EscapeDataString($"{letter}")))}\"";
        return StartCommand.Play + (ChosenServer.Address is { } server ? $" --server {NameElsewhere(server)}" : "") + $" --link {quoted}";
    }

    static bool IsPlain(char letter) => char.IsAsciiLetterOrDigit(letter) || ":/?&=-_.".Contains(letter);

    /// <summary>
    /// Whoever plays on the server's own machine may call it what nobody else can: friends need the name that "./serve" tells.
    /// </summary>
    static string NameElsewhere(string server)
    {
        var address = new Uri(server.Contains("://", StringComparison.Ordinal) ? server : "http://" + server);
        return address.IsLoopback ? server.Replace(address.Host, Environment.MachineName, StringComparison.OrdinalIgnoreCase) : server;
    }

    public void ShareReferralLink() => Share().Forget();

    public void ShareComplete()
    {
        ServiceLocator.Analytics.SendEvent(SocialReferral.Instance, Feature.Social);
        ToastManager.ShowLocalized(ChosenServer.Address is null ? "invitation_copied_here" : "invitation_copied", ToastType.Info, 5);
    }

    async Task Share()
    {
        try
        {
            var link = Preferences.GetString(PrefsKey);
            if (link == "" || link.Contains("http://", StringComparison.Ordinal))
            {
                var query = new Uri(baseLink).Query is { Length: > 1 } given ? given[1..] + "&" : "";
                var deepLink = new Uri($"{baseLink.Split('?')[0]}?{query}referrer_id={ServiceLocator.UserId}");
                link = (await linkCreator.CreateDynamicLink(deepLink).AsTask()).OriginalString;
                Preferences.SetString(PrefsKey, link);
            }

            ServiceLocator.AnalyticsWrapper.Invite();
            textSharer.Share("invitation_text".GetLocalization(), CommandFor(link));
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("FriendsReferralLinkCreationError", ToastType.Error, ErrorSeconds);
        }
    }
}
