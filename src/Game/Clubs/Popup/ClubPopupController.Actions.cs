using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Social;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

// What the buttons and the members' menus do.
public sealed partial class ClubPopupController
{
    public void OnJoinPressed()
    {
        if (FriendActions.AreBlocked() || !HasFreeHands())
            return;
        var id = clubData!.id;
        Clubs.Join(id, answer =>
        {
            if (!answer.OperationCompleted || answer.Club is null)
            {
                ExceptionHandler.HandleException(new InvalidOperationException($"Cannot join club, error: {answer.ErrorMessage}"));
                ExplainJoining(answer);
                return;
            }

            if (!answer.Club.members.Exists(static member => member.userId == UserId))
            {
                // It has turned private meanwhile, so this was a request.
                Remember(id);
                return;
            }

            ServiceLocator.AnalyticsWrapper.ClubJoin(id, clubData?.logo?.league ?? 0);
            Clubs.ClubCreated(answer.Club);
            SubscribedClubs.Forget();
            Navigation.EnqueueNavigationBack();
            Clubs.reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
        });
    }

    public void OnSubscribeClick()
    {
        if (FriendActions.AreBlocked() || !HasFreeHands())
            return;
        Log.Info("[ClubPopupController] subscribeButton clicked ");
        var id = clubData!.id;
        Clubs.CreateJoinRequest(id, answer =>
        {
            if (answer.OperationCompleted && answer.Club?.members.Exists(static member => member.userId == UserId) == true)
            {
                // The club has opened its doors meanwhile.
                Clubs.ClubCreated(answer.Club);
                Navigation.EnqueueNavigationBack();
                Clubs.reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
            }
            else if (answer.OperationCompleted)
            {
                ServiceLocator.AnalyticsWrapper.ClubJoin(id, clubData?.logo?.league ?? 0);
                Remember(id);
            }
            else
            {
                Log.Error($"Error in creating join request: {answer.ErrorCode}, message: {answer.ErrorMessage}");
                if (answer.ErrorCode == ClubsError.JOIN_REQUEST_ALREADY_ACTIVE)
                    SubscribedClubs.Add(id);
                ExplainJoining(answer);
                Refresh();
            }
        });
    }

    public void OnUnsubscribePressed()
    {
        if (FriendActions.AreBlocked() || clubData is not { } club)
            return;
        var isLast = club.members.Length == 1;
        if (isOwner && !isLast)
        {
            Navigation.NavigateImmediate(ChangeClubOwnershipPopup.SceneName);
            return;
        }

        Navigation.NavigateImmediate(GenericPopupScene.SceneName, new GenericPopupDataContext
        {
            titleKey = "club_leave_popup_title", descriptionKey = isLast ? "club_leave_last_member" : "club_leave_popup_subtitle",
            positiveButtonKey = "club_leave",
            positiveAction = Leave,
        });
    }

    static void Leave()
    {
        // The player has answered once more while the question closes, or was put out of the club while it was open.
        if (!Clubs.IsMyClubExistent)
        {
            Navigation.NavigateImmediate(ClubScene.SceneName);
            return;
        }

        Navigation.EnqueueNavigation(ClubScene.SceneName);
        Clubs.Leave(static answer =>
        {
            if (answer.OperationCompleted)
                Clubs.ClubLeft();
            else
            {
                ExceptionHandler.HandleException(
                    new InvalidOperationException($"Cannot leave club, error: {answer.ErrorCode}, Message {answer.ErrorMessage}"));
                ClubManager.Explain(answer);
            }

            Clubs.reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
        });
    }

    public void OnSharePressed()
    {
        if (!FriendActions.AreBlocked() && Clubs.clubData is { } own)
            Navigation.NavigateImmediate(ShareClubPopup.SceneName, new ShareClubContext(own.id));
    }

    public void ModifyClubData()
    {
        if (FriendActions.AreBlocked() || clubData is not { } club)
            return;
        var logo = club.logo ?? new();
        Navigation.NavigateImmediate(CreateClubPopup.SceneName, new CreateClubIconContext
        {
            backgroundIndex = logo.background, shapeIndex = logo.shape, symbolIndex = logo.symbol, clubData = club,
            cachedDescription = (isMyClub ? Clubs.clubData?.description : null) ?? club.description, cachedTitle = club.name,
            cachedPublicType = !club.IsPrivate, cachedMinDivision = club.MinTable, isEditing = true,
        });
    }

    public void NavigateToProfile(string userId)
    {
        balloon.CloseBaloon();
        ClubMembers.OpenProfile(userId, sceneContext);
    }

    public void OnPromoteClicked(string userId) => Clubs.AddColeader(userId, TakeRoles, balloon.CloseBaloon);

    public void OnDemoteClicked(string userId) => Clubs.RemoveColeader(userId, TakeRoles, static error =>
    {
        ExceptionHandler.HandleException(error);
        PlayerToast.Error("RequestError");
    }, balloon.CloseBaloon);

    public void OnRemoveClicked(string userId, string name)
    {
        balloon.CloseBaloon();
        ClubMembers.AskToRemove(userId, name);
    }

    /// <summary>Only a player who is in no club can join one.</summary>
    bool HasFreeHands()
    {
        var isFree = clubData is not null && !Clubs.IsMyClubExistent;
        if (!isFree)
            PlayerToast.Error("cannot_join_club_error_1");
        return isFree;
    }

    void ExplainJoining(ClubsOperationResponse answer)
    {
        if (answer.ErrorCode == ClubsError.NOT_ENOUGH_JOIN_SKILL)
            PlayerToast.Error("cannot_join_club_error_low_skill", TableNames.Of(clubData!.MinTable));
        else if (answer.ErrorCode == ClubsError.JOIN_REQUEST_ALREADY_ACTIVE)
            PlayerToast.Error("join_request_same_club");
        else if (answer.ErrorCode == ClubsError.MAX_JOIN_REQUEST)
            PlayerToast.Error("join_request_too_many");
        else
            ClubManager.Explain(answer);
    }

    void Remember(string clubId)
    {
        PlayerToast.Info("join_request_success");
        SubscribedClubs.Add(clubId);
        Refresh();
    }

    /// <summary>A club that refuses somebody doesn't tell them, and can be asked again.</summary>
    async Task CheckRequest(string clubId)
    {
        if ((await Services.Get<ISorvelClubs>().GetUserJoinRequestPending(UserId)).Exists(request => request.clubId == clubId))
            return;
        SubscribedClubs.Forget(clubId);
        Refresh();
    }

    /// <summary>The answer may come when the popup has been left.</summary>
    void Refresh()
    {
        if (this.IsPresent() && clubData is { } club)
            ShowJoining(club);
    }

    void TakeRoles(ClubsOperationResponse answer)
    {
        if (answer.Club is null)
            return;
        Clubs.ReloadAfterClubOperation(answer);
        Clubs.LoadChest().Forget();
        if (sceneContext is ClubInfoPopupContext context && Clubs.clubData is { } own)
            sceneContext = context with { clubData = own };
        // Another call may have run out of time meanwhile, which leads home.
        if (this.IsPresent())
            Initialization(Clubs.clubData, isMyClub, sceneContext);
        PlayerToast.Info("generic_operation_success");
    }
}

/// <summary>Tables go by Roman numerals.</summary>
static class TableNames
{
    public static string Of(int number) =>
        ServiceLocator.GameTableCollection.NumberedTables.ElementAtOrDefault(Math.Max(1, number) - 1)?.tableHeaderText ?? $"{number}";
}
