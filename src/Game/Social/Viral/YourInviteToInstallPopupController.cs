using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Players;

namespace Harbinet.Social;

/// <summary>A friend has come through the player's link, and the player collects the reward for it.</summary>
public sealed class YourInviteToInstallPopupController : InviteToInstallSceneController
{
    public ProfileFillerV2 userPic = null!;
    public TextLabel userNameText = null!;
    public Button accept = null!;

    readonly Stack<string> userIDs = [];
    long _coinsVal, _tokensVal;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not YourInviteToInstallPopupParameters { userIDs.Length: > 0 } invited)
        {
            Close();
            return;
        }

        Array.ForEach(invited.userIDs, userIDs.Push);
        Show();
    }

    public void Show()
    {
        accept.Interactable = false;
        ServiceLocator.UserManager?.GetUserProfile(userIDs.Peek(), ShowFriend, _ => Enable());
    }

    /// <summary>One friend at a time: the others follow when the home is next entered after a start.</summary>
    public void Accept()
    {
        if (!accept.Interactable || userIDs.Count == 0)
            return;
        accept.Interactable = false;
        var friend = userIDs.Pop();
        PrizeClaim.Send<Referral_RewardEventDataInput, Referral_RewardEventDataOutput>(this, new() { referrees = [friend] }, answer =>
        {
            ServiceLocator.Analytics.SendEvent(
                PrizeRedeem.GetWith($"c{_coinsVal}_t{_tokensVal}", "referred"), Feature.Social, answer.TransactionDelta);
            // That has made the two friends, and only the other one is told.
            ServiceLocator.UserManager?.GetFriends(forceReload: true).Forget();
            Close();
        }, failed: Close);
    }

    protected override void OnStart()
    {
        base.OnStart();
        (_coinsVal, _tokensVal) = (RewardOf("Coins"), RewardOf("Tokens"));
    }

    void ShowFriend(RuzuraDeze friend)
    {
        if (!this.IsPresent())
            return;
        userPic.Show(friend);
        userNameText.ShowName(friend, Theme.Sun);
        Enable();
    }

    /// <summary>Also without the profile: the reward is due all the same.</summary>
    void Enable()
    {
        if (this.IsPresent())
            accept.Interactable = true;
    }
}
