using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Players;

namespace Harbinet.Account;

/// <summary>Accepts the invitation by which the player has come, and collects its gift.</summary>
public sealed class RafReceivedHandler : Component
{
    const string RafInvitedKey = "raf_received_reward";
    const float ToastSeconds = 5;

    /// <summary>The home is hidden while the player is elsewhere, and links that come meanwhile are handled on return.</summary>
    int handledLinks;

    static CloudDynamicLinkReceiver Links => ServiceLocator.CloudDynamicLinkReceiver;

    public void OnLinkReceived(Uri link)
    {
        handledLinks = Links[CloudDynamicLinkReceiver.Type.ReferFriend].Count;
        RAFAuthority.AcceptReferral(link, isAccepted =>
        {
            if (isAccepted)
                ClaimReward(link);
        });
    }

    protected override void OnEnable()
    {
        Links.dynamicLinkReceived += OnLinkReceived;
        foreach (var link in Links[CloudDynamicLinkReceiver.Type.ReferFriend].Skip(handledLinks).ToArray())
            OnLinkReceived(link);
    }

    protected override void OnDisable() => Links.dynamicLinkReceived -= OnLinkReceived;

    static void ClaimReward(Uri link)
    {
        var referrer = ReferralLinkChecker.ReferrerOf(link)!;
        var gains = ServiceLocator.CgaController;
        gains.Wait = true;
        ServerEventHandler.GetEvent<Referral_RewardEventDataInput, Referral_RewardEventDataOutput>()
            .Then(answer =>
            {
                gains.Wait = false;
                ReferralLinkChecker.Drop(link);
                ServiceLocator.Analytics.SendEvent(SocialReferred.GetWith(referrer), Feature.Social, answer.TransactionDelta);
                ServiceLocator.UserManager?.GetUserProfile(referrer, static friend =>
                    ToastManager.Show(RafInvitedKey.GetLocalization(friend.NameInText), ToastType.Info, ToastSeconds));
            })
            // A call that runs out of time has no final callback.
            .Catch(_ => gains.Wait = false)
            .Send(new());
    }
}
