using System.Web;
using Harbinet.Foundation;
using Harbinet.Players;

namespace Harbinet.Account;

/// <summary>A source of links. Whoever listens late hears the earlier ones at once.</summary>
public abstract class LinkSource
{
    readonly List<Uri> receivedUri = [];

    event Action<Uri>? applinkReceived;

    public void AddListener(Action<Uri> listener)
    {
        applinkReceived += listener;
        foreach (var link in receivedUri.ToArray())
            listener(link);
    }

    public void RemoveListener(Action<Uri> listener) => applinkReceived -= listener;

    protected void Forward(Uri link)
    {
        receivedUri.Add(link);
        applinkReceived?.Invoke(link);
    }
}

/// <summary>Links with which the game was started.</summary>
public sealed class ApplinkReceiver : LinkSource
{
    public void ForwardDeeplink(string address)
    {
        Log.Info($"The game was opened by a link of {address.Length} characters.");
        if (Uri.TryCreate(address, UriKind.Absolute, out var link))
            Forward(link);
        else
            TellUnreadable().Forget();
    }

    /// <summary>The game reads its link while it starts: neither texts nor toasts are there yet.</summary>
    internal static async Task TellUnreadable()
    {
        await Frames.Until(static () =>
            ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true, IsUserNavigationOpen: true });
        ToastManager.ShowLocalized("invitation_unreadable", ToastType.Error);
    }
}

/// <summary>
/// The invitation that brought the player here, kept until its gift is paid: through terms, sign-in and lesson, and over a closed game.
/// </summary>
public sealed class FacebookLinkReceiver : LinkSource
{
    public void ForwardFacebookLink(string? link, string? targetLink)
    {
        var chosen = string.IsNullOrWhiteSpace(targetLink) ? link : targetLink;
        if (Uri.TryCreate(chosen, UriKind.Absolute, out var address))
            Forward(address);
        else
            Log.Info("There is no deferred link.");
    }
}

/// <summary>The start-up step that takes up an invitation which waits for its answer or its gift.</summary>
public sealed class FacebookLinkFetcher : AppLoadingOperation
{
    public override void Run()
    {
        // An invitation that can't be right would be refused at every start.
        if (ReferralLinkChecker.FindIn(ReferralLinkChecker.Kept) is null)
            ReferralLinkChecker.Kept = "";
        ServiceLocator.FacebookLinkReceiver.ForwardFacebookLink(ReferralLinkChecker.Kept, null);
        Completed = true;
    }
}

/// <summary>Where the invitation stands that the player has come by.</summary>
public static class ReferralLinkChecker
{
    public const string REFERRER_ID_KEY = RAFAuthority.ReferrerIdKey;

    public static string REFERRAL_LINK_KEY => RAFAuthority.ReferralLinkKey;

    /// <summary>The link of an invitation that isn't answered yet, or not paid.</summary>
    public static string Kept
    {
        get => Preferences.GetString(REFERRAL_LINK_KEY);
        set => Preferences.SetString(REFERRAL_LINK_KEY, value);
    }

    /// <summary>Finds the invitation in whatever text came with it.</summary>
    public static Uri? FindIn(string? text)
    {
        if (text is null
            || text.IndexOf(CloudDynamicLinkReceiver.Invitation, StringComparison.OrdinalIgnoreCase) is not (>= 0 and var start))
            return null;
        var end = text.AsSpan(start).IndexOfAny(" \t\r\n\"'<>");
        var found = end < 0 ? text[start..] : text.Substring(start, end);
        return Uri.TryCreate(found, UriKind.Absolute, out var link) && ReferrerOf(link) is not null ? link : null;
    }

    /// <summary>Nothing for what can be nobody's id.</summary>
    public static string? ReferrerOf(Uri link) =>
        HttpUtility.ParseQueryString(link.Query).GetValues("referrer_id")?[0] is { Length: > 0 and <= BoundAttribute.Characters } id
            ? id
            : null;

    /// <summary>Lets go of the invitation, unless another has come since.</summary>
    public static void Drop(Uri link)
    {
        if (Kept == link.OriginalString)
            Preferences.Delete(REFERRAL_LINK_KEY);
    }
}
