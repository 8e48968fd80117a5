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

    /// <summary>The toast that sent the player home may still show, and one that comes meanwhile is dropped.</summary>
    internal static async Task Answer(string text)
    {
        var toast = SceneManager.FindComponent<ToastV2>();
        await Frames.Until(() => toast.OrNull()?.Reach is null or 0);
        ToastManager.Show(text, ToastType.Info, ToastSeconds);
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
                    Answer(RafInvitedKey.GetLocalization(friend.NameInText)).Forget());
            })
            // A call that runs out of time has no final callback.
            .Catch(_ => gains.Wait = false)
            .Send(new());
    }
}
