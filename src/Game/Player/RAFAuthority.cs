using Harbinet.Account;
using Harbinet.Home;
using Harbinet.Social;

namespace Harbinet.Players;

/// <summary>Tells a player who has invited others that they have come.</summary>
public sealed class RAFAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public const string ReferrerIdKey = "ReferralLinkChecker_referrerId";

    const float ToastSeconds = 5;

    string[] _userIDs = [];
    bool _showed;

    public static string ReferralLinkKey => ChosenServer.PreferenceKey("ReferralLinkChecker_referralLink");

    public override float Priority => AuthorityPriority.ViralUser;

    /// <summary>An accepted invitation is kept until its gift is paid.</summary>
    /// <param name="callback">Learns whether the server has accepted it.</param>
    public static void AcceptReferral(Uri link, Action<bool>? callback)
    {
        if (ReferralLinkChecker.ReferrerOf(link) is not { } referrer || ServiceLocator.UserManager is not { } users)
        {
            callback?.Invoke(false);
            return;
        }

        users.AcceptReferral(
            referrer,
            isAccepted =>
            {
                if (isAccepted)
                {
                    Preferences.SetString(ReferrerIdKey, referrer);
                    ReferralLinkChecker.Kept = link.OriginalString;
                }
                else
                {
                    // Nothing is wrong with one whose gift came while the answer to it was lost.
                    if (Preferences.GetString(ReferrerIdKey) != referrer)
                        RafReceivedHandler.Answer("invitation_refused".GetLocalization()).Forget();
                    ReferralLinkChecker.Drop(link);
                }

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
        if (_showed || _userIDs.Length == 0)
            return AuthorityDirective.Continue;
        Show();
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
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            YourInvitedAcceptedScene.SceneName, new YourInviteToInstallPopupParameters(_userIDs));
    }

    protected override void OnStart() => QueryReferral();
}

/// <summary>Tells "YourInvitedAcceptedPopup" which invited players have come.</summary>
public sealed record YourInviteToInstallPopupParameters(string[] userIDs) : ISceneContext;

sealed class PlayerHome : IHomeFeature
{
    public void AddTo(HomeParts home) =>
        home.AddCheck<RAFAuthority>(CheckPlace.Home, static it => it.SceneObject.AddComponent<RafReceivedHandler>());
}
