using System.Web;
using Harbinet.Account;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Home;
using Zivazo;

namespace Harbinet.Players;

/// <summary>Both sides of an invitation, on entering the home: the invited player's welcome gift, and the news for who has invited.</summary>
public sealed class RAFAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public const string ReferrerIdKey = "ReferralLinkChecker_referrerId";
    public const string ReferralLinkKey = "ReferralLinkChecker_referralLink";

    const string RafInvitedKey = "raf_received_reward";
    const string InviterPopup = "YourInvitedAcceptedPopup";
    const float ToastSeconds = 5;

    /// <summary>The home is hidden while the player is elsewhere, and links that come meanwhile are handled on return.</summary>
    int handledLinks;

    string[] _userIDs = [];
    bool _showed;

    /// <summary>Whose invitation was accepted and is still to be rewarded. A link that is refused later doesn't touch it.</summary>
    string? unpaidReferrer;

    public override float Priority => AuthorityPriority.ViralUser;

    /// <param name="callback">Learns whether the server has accepted it.</param>
    public static void AcceptReferral(Uri link, Action<bool>? callback)
    {
        if (ReferrerOf(link) is not { } referrer || ServiceLocator.UserManager is not { } users)
        {
            callback?.Invoke(false);
            return;
        }

        users.AcceptReferral(
            referrer,
            isAccepted =>
            {
                if (isAccepted)
                    Preferences.SetString(ReferrerIdKey, referrer);
                Preferences.Delete(ReferralLinkKey);
                callback?.Invoke(isAccepted);
            },
            _ =>
            {
                ToastManager.ShowLocalized("RequestError", ToastType.Error, ToastSeconds);
                callback?.Invoke(false);
            });
    }

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (unpaidReferrer is { } referrer)
            ClaimReward(referrer);
        else if (!_showed && _userIDs.Length > 0 && SceneManager.IsRegistered(InviterPopup))
            Show();
        else
            return AuthorityDirective.Continue;
        return AuthorityDirective.Break;
    }

    public void QueryReferral() => ServiceLocator.UserManager?.CheckNewReferrals((needsRewarding, invited) =>
    {
        if (needsRewarding)
            _userIDs = [.. invited];
    });

    public void Show()
    {
        _showed = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(InviterPopup, new YourInviteToInstallPopupParameters(_userIDs));
    }

    protected override void OnStart() => QueryReferral();

    protected override void OnEnable()
    {
        var links = ServiceLocator.CloudDynamicLinkReceiver;
        links.dynamicLinkReceived += OnLinkReceived;
        foreach (var link in links[DynamicLinkType.ReferFriend].Skip(handledLinks))
            OnLinkReceived(link);
    }

    protected override void OnDisable()
    {
        var links = ServiceLocator.CloudDynamicLinkReceiver;
        links.dynamicLinkReceived -= OnLinkReceived;
        handledLinks = links[DynamicLinkType.ReferFriend].Length;
    }

    static string? ReferrerOf(Uri link) => HttpUtility.ParseQueryString(link.Query).GetValues("referrer_id")?[0];

    void OnLinkReceived(Uri link) => AcceptReferral(link, isAccepted =>
    {
        if (isAccepted)
            unpaidReferrer = ReferrerOf(link);
    });

    void ClaimReward(string referrer)
    {
        var gains = ServiceLocator.CgaController;
        (unpaidReferrer, gains.Wait) = (null, true);
        ServerEventHandler.GetEvent<Referral_RewardEventDataInput, Referral_RewardEventDataOutput>()
            .Then(answer =>
            {
                gains.Wait = false;
                ServiceLocator.Analytics.SendEvent(SocialReferred.GetWith(referrer), Feature.Social, answer.TransactionDelta);
                ServiceLocator.UserManager?.GetUserProfile(referrer, static friend =>
                    ToastManager.Show(RafInvitedKey.GetLocalization(friend.NameInText), ToastType.Info, ToastSeconds));
            })
            // A call that runs out of time has no final callback.
            .Catch(_ => gains.Wait = false)
            .Send(new());
    }
}

/// <summary>Tells "YourInvitedAcceptedPopup" which invited players have come.</summary>
public sealed record YourInviteToInstallPopupParameters(string[] userIDs) : ISceneContext;

sealed class PlayerHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddCheck<RAFAuthority>(CheckPlace.Home);
}
