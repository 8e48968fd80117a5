using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Players;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

// What the screens ask for. One thing is done at a time: a second tap does nothing.
public sealed partial class ClubManager
{
    bool isBusy;

    public Task Create(
        Action<ClubsOperationResponse>? callback, string name, string description, ClubLogoData clubLogoData, bool isPublic,
        int minDivision) => Do(async () =>
    {
        var data = new ClubCreationData { name = name, description = description, open = isPublic, joinSkillMin = minDivision };
        data.SetLogo(clubLogoData);
        data.SetCustomData(new ZivazoClubCustomData());
        var answer = await Clubs.CreateClub(data);
        if (answer is { OperationCompleted: true, Club: { } club })
            ServiceLocator.Analytics.SendEvent(
                ClubCreate.GetWith(description, NameOf(clubLogoData), club.id, name, TypeOf(isPublic)), Feature.Club,
                Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.Club_Create));
        callback?.Invoke(answer);
    });

    public void Edit(string description, ClubLogoData clubLogoData, Action<ClubsOperationResponse>? callback, bool isPublic,
        int minDivision) => Do(async () =>
    {
        var data = new ClubUpdateData();
        data.SetLogo(clubLogoData);
        data.SetDescription(description);
        data.SetOpen(isPublic);
        data.SetJoinSkillMin(minDivision);
        var answer = await Clubs.UpdateClub(data);
        if (answer.OperationCompleted)
            Send(ClubEdit.GetWith(
                MyClubId, description, NameOf(clubLogoData), $"{clubData?.MinTable ?? 0}", clubData?.name, TypeOf(isPublic)));
        else
            LogRefusal(answer);
        callback?.Invoke(answer);
    }).Forget();

    public void UpdateDailyMessage(string message, Action<ClubsOperationResponse>? callback) => Do(async () =>
    {
        var answer = await Clubs.SetDailyMessage(message);
        callback?.Invoke(answer);
    }).Forget();

    public void GetClub(string id, Action<ClubData> callback, Action<Exception>? errorCallback = null) => Fetch(async () =>
    {
        if (await Clubs.GetClubById(id, userDetails: true, useCache: false) is { } club)
            callback(club);
        else
            errorCallback?.Invoke(new InvalidOperationException("Get club exception"));
    }).Forget();

    /// <summary>
    /// Opens the club's popup, unless the player has gone on, or is being asked something, by the time that the club comes.
    /// </summary>
    /// <param name="shown">Called only when it opens.</param>
    public void Show(string id, Action<Exception> errorCallback, Action? shown = null)
    {
        var asked = SceneManager.ActiveScene;
        GetClub(id, club =>
        {
            if (SceneManager.ActiveScene != asked)
                return;
            shown?.Invoke();
            ServiceLocator.NavigationSystem.NavigateImmediate(
                ClubInfoPopup.SceneName, new ClubInfoPopupContext(new(club), club.id == clubData?.id));
        }, error => Fetch(async () =>
        {
            // A club that has ended and a call that has failed look the same until then. Without a line, nobody waits for a second failure.
            if (Services.Get<ISorvelClientV2>().Socket.IsConnected && (await Clubs.GetClubsByIds([id], useCache: false)).Count == 0)
                PlayerToast.Info("sorvel_clubs_error_dead_club");
            else
                errorCallback(error);
        }, () => errorCallback(error)).Forget());
    }

    /// <summary>A club that has turned private meanwhile takes this for a request.</summary>
    public void Join(string id, Action<ClubsOperationResponse>? callback) => Do(async () =>
    {
        var answer = await Clubs.JoinRequest(id);
        callback?.Invoke(answer);
        if (answer.OperationCompleted)
            Send(ClubJoin.GetWith(id));
    }).Forget();

    public void CreateJoinRequest(string id, Action<ClubsOperationResponse>? callback) => Do(async () =>
    {
        var answer = await Clubs.JoinRequest(id);
        if (answer.OperationCompleted)
            Send(ClubRequestjoin.GetWith(id));
        callback?.Invoke(answer);
    }).Forget();

    public void AcceptJoinRequest(string notificationId, string otherPlayerId, Action<ClubsOperationResponse>? callback) =>
        Answer(
            notificationId, otherPlayerId, true, ClubAcceptrequest.GetWith(MyClubId, otherPlayerId), "error_accept_join_request", callback);

    public void DeclineJoinRequest(string notificationId, string otherPlayerId, Action<ClubsOperationResponse>? callback) =>
        Answer(notificationId, otherPlayerId, false,
            ClubDeclinerequest.GetWith(MyClubId, otherPlayerId), "error_decline_join_request", callback);

    public Task GetSuggestedClubs(Action<List<ClubSearchItem>> callback, Action? errorCallback = null) => Fetch(async () =>
    {
        var clubs = await Clubs.GetSuggested(ServiceLocator.GameTableCollection.GetUnlockedNumberedTables());
        callback([.. clubs.Select(static club => new ClubSearchItem(club))]);
    }, errorCallback);

    /// <summary>Hands the club over and leaves it.</summary>
    /// <param name="callback">Gets the answer to the leaving, if the club could be handed over.</param>
    public void ChangeOwner(string newOwner, Action<ClubsOperationResponse> callback, Action? finallyCallback = null) => Do(async () =>
    {
        var id = MyClubId;
        if (await Clubs.ChangeOwner(newOwner) is { OperationCompleted: false } refused)
        {
            Explain(refused);
            return;
        }

        Send(ClubTransferownership.GetWith(id, newOwner));
        var answer = await Clubs.Leave();
        if (answer.OperationCompleted)
        {
            ForgetNotifications();
            Send(ClubChangemembergrade.GetWith(id, "owner", "member", newOwner));
            Send(ClubLeave.GetWith(id));
        }
        else
            Log.Error($"Error: {answer.Error?.id}, Message: {answer.Error?.message}");
        callback(answer);
    }, finallyCallback).Forget();

    public void RemovePlayer(string playerId, Action<ClubsOperationResponse> callback, Action? finallyCallback = null) => Do(async () =>
    {
        var answer = await Clubs.Kick(playerId);
        if (!answer.OperationCompleted)
        {
            Explain(answer);
            return;
        }

        Send(ClubKick.GetWith(MyClubId, playerId));
        ReloadAfterClubOperation(answer);
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
        callback(answer);
    }, finallyCallback).Forget();

    public void AddColeader(string playerId, Action<ClubsOperationResponse>? callback, Action? finallyCallback = null) => Do(async () =>
    {
        var answer = await Clubs.Promote(playerId, clubData?.id ?? "");
        if (!answer.OperationCompleted)
        {
            Explain(answer);
            return;
        }

        Send(ClubChangemembergrade.GetWith(MyClubId, "coleader", "member", playerId));
        callback?.Invoke(answer);
    }, finallyCallback).Forget();

    public void RemoveColeader(
        string playerId, Action<ClubsOperationResponse>? callback, Action<Exception> errorCallback, Action? finallyCallback = null) =>
        Do(async () =>
    {
        var answer = await Clubs.Demote(playerId, clubData?.id ?? "");
        if (answer.OperationCompleted)
        {
            Send(ClubChangemembergrade.GetWith(MyClubId, "member", "coleader", playerId));
            callback?.Invoke(answer);
        }
        else
            errorCallback(
                new InvalidOperationException($"Couldn't remove coleader. Code: {answer.Error?.id}, Message: {answer.Error?.message}"));
    }, finallyCallback).Forget();

    /// <summary>Asked again before the answer, it does nothing.</summary>
    public void Leave(Action<ClubsOperationResponse>? callback)
    {
        if (isLeaving)
            return;
        isLeaving = true;
        Do(async () =>
        {
            var id = MyClubId;
            var answer = await Clubs.Leave(id);
            if (answer.OperationCompleted)
                Send(ClubLeave.GetWith(id));
            callback?.Invoke(answer);
        }, () => isLeaving = false).Forget();
    }

    /// <param name="shared">Only after a good answer; the player is told of any other.</param>
    /// <param name="finallyCallback">Also after a failure.</param>
    public void Share(string userID, Action? shared = null, Action? finallyCallback = null) => Do(async () =>
    {
        var answer = await Clubs.ShareClub(userID);
        if (!answer.OperationCompleted)
        {
            LogRefusal(answer);
            Explain(answer);
            return;
        }

        ServiceLocator.Analytics.SendEvent(ClubShare.GetWith(MyClubId, userID), Feature.Social);
        shared?.Invoke();
    }, finallyCallback).Forget();

    /// <param name="failed">Releases whoever waits for the clubs.</param>
    public void Search(string key, Action<ClubSearchResult> callback, Action? failed = null) =>
        Fetch(async () => callback(await Clubs.Search(key)), failed).Forget();

    /// <param name="callback">Gets the best, the first one first.</param>
    /// <param name="finallyCallback">Also after an error.</param>
    public void ClubRankingByDishes(
        Action<List<ClubLBDishesItem>> callback, Action<Exception>? errorCallback = null, Action? finallyCallback = null)
    {
        Rank().Forget();

        async Task Rank()
        {
            try
            {
                var answer = await ServerEventHandler
                    .CallEventAsync<Club_LeaderboardDishesEventDataInput, Club_LeaderboardDishesEventDataOutput>(new());
                callback(answer.Entries);
            }
            catch (Exception error)
            {
                errorCallback?.Invoke(error);
            }

            finallyCallback?.Invoke();
        }
    }

    /// <summary>Tells the player why the server has refused something.</summary>
    public static void Explain(ClubsOperationResponse answer) => PlayerToast.Error(answer.Error?.traslationKey ?? "RequestError");

    static string NameOf(ClubLogoData logo) => $"{logo.background}_{logo.shape}_{logo.symbol}";

    static string TypeOf(bool isPublic) => isPublic ? "public" : "private";

    static void Send<T>(T happened) where T : AnalyticsEvent => ServiceLocator.Analytics.SendEvent(happened, Feature.Club);

    static void LogRefusal(ClubsOperationResponse answer) =>
        Log.Error($"Club update error code: {answer.ErrorCode} and message: {answer.Error?.message}");

    /// <summary>Gives every button back, whatever happens.</summary>
    static async Task Fetch(Func<Task> fetch, Action? failed = null)
    {
        try
        {
            await fetch();
        }
        catch (Exception error)
        {
            Log.Exception(error, "Clubs");
            failed?.Invoke();
        }
    }

    void Answer(string notificationId, string player, bool isAccepted, AnalyticsEvent happened, string errorKey,
        Action<ClubsOperationResponse>? callback) =>
        Do(async () =>
        {
            var answer = await Clubs.JoinResponse(player, isAccepted, clubData?.id ?? "");
            if (answer.OperationCompleted)
                Send(happened);
            else
                PlayerToast.Error(answer.ErrorCode == ClubsError.MAX_MEMBERS ? "sorvel_clubs_error_club_full" : errorKey);
            ForgetNotification(notificationId);
            callback?.Invoke(answer);
        }).Forget();

    async Task Do(Func<Task> operation, Action? finallyCallback = null)
    {
        if (isBusy)
            return;
        isBusy = true;
        using var overlay = BlackOverlayLoadingComponent.Show();
        try
        {
            await operation();
        }
        catch (Exception error)
        {
            Log.Exception(error, "Clubs");
            PlayerToast.Error(CallFailures.TextOf(error));
        }
        finally
        {
            isBusy = false;
            finallyCallback?.Invoke();
        }
    }
}
