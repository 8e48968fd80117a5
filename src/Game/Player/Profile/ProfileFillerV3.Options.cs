using Harbinet.Social;

namespace Harbinet.Players;

/// <summary>The buttons of a profile's bubble; each is named after its value.</summary>
public enum ProfileOption
{
    AddFriend,
    WaitingAnswer,
    TakeBackRequest,
    RemoveFriend,
    GoToClub,
    Mute,
    Unmute,
    Report,
}

public sealed partial class ProfileFillerV3
{
    /// <summary>The bubble, and what catches taps beside it.</summary>
    public CanvasGroup options = null!;

    public RectTransform bubble = null!;

    /// <summary>Computer players have no id that lasts, so they are known by name.</summary>
    string MuteId => otherUser.IsGuest ? otherUser.Username : otherUser.UserId;

    static string OwnId => ServiceLocator.UserId ?? "";

    public void OnOptionsClicked()
    {
        SetButtons();
        Tweens.Kill(options);
        Tweens.Kill(bubble);
        options.SceneObject.SetActive(true);
        (options.Alpha, options.BlocksRaycasts, bubble.LocalScale) = (0, true, Vector3.One);
        options.TweenFade(1, 0.3);
        bubble.TweenPunchScale(new Vector3(0.06f, 0.06f, 0), 0.2, vibrations: 0);
    }

    public void OnCloseOptionClicked()
    {
        Tweens.Kill(options);
        Tweens.Kill(bubble);
        options.BlocksRaycasts = false;
        bubble.TweenScale(0, 0.15).SetEase(Ease.InCubic);
        options.TweenFade(0, 0.15).OnComplete(() => options.SceneObject.SetActive(false));
    }

    /// <summary>Shows those that apply to the player now.</summary>
    public void SetButtons()
    {
        var isFriend = ServiceLocator.RuzuraDeze?.Friends.Contains(otherUser.UserId) == true;
        var isInvited = otherUser.IsGuest
            ? LastPlayersHandler.IsBefriended(OwnId, otherUser.Username)
            : ServiceLocator.Friends.IsAlreadyInvited(otherUser.UserId);
        var isMuted = MuteSetting.HasMutedPlayer(MuteId);
        Show(ProfileOption.AddFriend, !isFriend && !isInvited);
        Show(ProfileOption.WaitingAnswer, isInvited);
        Show(ProfileOption.TakeBackRequest, isInvited && !isFriend && !otherUser.IsGuest);
        Show(ProfileOption.RemoveFriend, isFriend);
        Show(ProfileOption.GoToClub,
            displayClubButton && !IsInMatch && otherUser.IsInClub && ServiceLocator.FeatureBlockModel.IsFeatureEnabled("clubs"));
        Show(ProfileOption.Mute, !isMuted);
        Show(ProfileOption.Unmute, isMuted);

        void Show(ProfileOption option, bool applies) => bubble.Find($"{option}")!.SceneObject.SetActive(applies);
    }

    public void OnAddFriendPressed() =>
        Confirm("profile_add_friend", FriendActions.QuestionBeforeAsking(otherUser), "friend_add_send",
            () => FriendActions.Ask(otherUser, EndFriendAction));

    public void OnRemoveFriendPressed() =>
        Confirm("profile_remove_friend", "friend_remove_question".GetLocalization(otherUser.NameInText), "friend_remove_confirm",
            () => FriendActions.Remove(otherUser, EndFriendAction));

    public void AddPendingFriend()
    {
        PlayerToast.Info("social_player_already_invited");
        OnCloseOptionClicked();
    }

    public void TakeBackRequest()
    {
        if (FriendActions.AreBlocked())
            return;
        OnCloseOptionClicked();
        // The other may have accepted since the options were opened, and would be a friend no longer.
        if (ServiceLocator.Friends.IsAlreadyInvited(otherUser.UserId))
            ServiceLocator.UserManager!.RemoveMyFriendRequest(otherUser.UserId, static () => PlayerToast.Info("friend_request_gone"));
    }

    public void MutePlayer() => ChangeMuting(MuteSetting.MutePlayer, "social_player_muted");

    public void UnMutePlayer() => ChangeMuting(MuteSetting.RemoveMutePlayer, "social_player_unmuted");

    public void OnReportPressed()
    {
        if (FriendActions.AreBlocked())
            return;
        OnCloseOptionClicked();
        FakeNavigationToReportPopup();
    }

    public void OnOpenClubPressed() => ServiceLocator.ClubManager.Show(
        otherUser.MyClub.id!,
        static error =>
        {
            ExceptionHandler.HandleException(error);
            PlayerToast.Info("video_reward_button_internet_not_reachable");
        });

    /// <summary>At the table there is no time for questions.</summary>
    void Confirm(string titleKey, string question, string answerKey, Func<Task> action)
    {
        if (FriendActions.AreBlocked())
            return;
        if (IsInMatch)
        {
            action().Forget();
            return;
        }

        FriendActions.Confirm(titleKey, question, answerKey, action);
    }

    /// <summary>Outside a match the question has taken this popup's place.</summary>
    void EndFriendAction(FriendReloadEvent.Type[] changed)
    {
        foreach (var list in changed)
            ServiceLocator.FriendReloadEvent.RaiseEvent(list);
        if (this.IsPresent())
            OnCloseOptionClicked();
    }

    void ChangeMuting(Action<string> change, string doneKey)
    {
        OnCloseOptionClicked();
        if (MuteSetting.IsMute)
        {
            PlayerToast.Info("game_chat_mute_player_adv");
            return;
        }

        change(MuteId);
        PlayerToast.Info(doneKey, otherUser.NameInText);
    }
}
