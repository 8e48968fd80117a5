using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using ZivazoV2;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

// The ways out of a match: to the screen that it came from, or through the waiting room to the next one.
public sealed partial class MatchSceneController
{
    const float RefusalSeconds = 5;
    const string NoRematch = "error_rematch";

    bool canShowInterstitials;
    bool hasLeft;

    void Leave(bool isInactive, string reason)
    {
        HomeInactivityPopup.ShouldShowInactivityPopup = isInactive;
        var isGivenUp = reason == "user_action_leave";
        ServiceLocator.MatchRejoinDataModel.WasLeftOnPurpose = isGivenUp;
        // The round is lost by now, whatever the others do at the table.
        if (isGivenUp && Context is { matchType: MatchType.TOURNAMENT, gameSession: not null })
            PersistentMatchSceneContext.GiveUp(Context.MatchId);
        var (panel, context) = MatchDestinations.Origin(Context);
        LeaveGameSignal(isInactive ? MatchDestinations.Home : panel, context, canShowAdv: true, isInactive, reason);
    }

    /// <summary>The first way out counts. The room is left first, so that the others see a computer take the seat at once.</summary>
    void LeaveGameSignal(string destination, ISceneContext? context, bool canShowAdv, bool isInactive, string reason)
    {
        if (hasLeft)
            return;
        LeaveRoom();
        ExitGame(destination, context, canShowAdv, isInactive, reason);
    }

    void LeaveRoom()
    {
        if (hasLeft)
            return;
        hasLeft = true;
        GameLoop.Instance.OrNull()?.SceneObject.SetActive(false);
        if (_currentRoom is not null)
            ExceptionHandler.Guard(() => _currentRoom.LeaveRoom().Done());
        else if (_context?.gameSession is { Alive: true } session)
            ServiceLocator.MultiPlayer.Leave(session).Done();
        (_currentRoom as IDisposable)?.Dispose();
        _currentRoom = null;
    }

    void ExitGame(string destination, ISceneContext? context, bool canShowAdv, bool isInactive, string reason)
    {
        ServiceLocator.GameTableProvider.Table = null;
        loadingScreen.HideLoadingScreen();
        CameraMain.Instance?.SetBackgroundActive(true);
        var feature = Consts.MatchToFeatureMap(_context?.matchType ?? MatchType.NORMAL);
        ServiceLocator.Analytics.SendEvent(GameplayLeavematch.GetWith(reason), feature);
        if (isInactive)
            ServiceLocator.Analytics.SendEvent(GameplayKickedout.Instance, feature);
        MusicController.Instance.RestartDefaultMusic();

        var ads = ServiceLocator.ZivazoAdController;
        Log.Info($"[INTERSTITIAL] Can show {canShowInterstitials} {canShowAdv} {ads.IsInterstitialsReady}");
        if (canShowAdv && canShowInterstitials && ads.IsInterstitialsReady
            && !Table.HasGameFeature(TableGameFeature.HideInterstitials) && !ServiceLocator.AfterMatchRunner.IsEnabled)
            ads.ShowInterstitial().Forget();
        ServiceLocator.NavigationSystem.EnqueueNavigation(destination, context);
    }

    /// <summary>A rematch is a new search at the same table.</summary>
    void RematchSignal(bool isOffline, bool isAutomatic, MultiplierType? multiplierType)
    {
        if (Timeouts is not { ContinueEnabled: true })
            return;
        if (Table.ShortCode is "" or "AF1" or TableConfig.TutorialCode)
        {
            LeaveGameSignal(MatchDestinations.Home, null, canShowAdv: true, isInactive: false, NoRematch);
            return;
        }

        if (MatchDestinations.FeaturePanel(Context) is { } panel)
        {
            LeaveGameSignal(panel, MatchDestinations.Origin(Context).Context, canShowAdv: true, isInactive: false, "return");
            return;
        }

        var stake = multiplierType is { } type && MultiplierFeatureBlocker.IsMultiplierEnabled(Table)
            ? Table.TableMultipliers[(int)type]
            : Context.TableMultiplier;
        if (!IsRematchPossible(stake))
        {
            LeaveGameSignal(MatchDestinations.Chooser, MatchDestinations.CentredOn(Table), canShowAdv: true, isInactive: false, NoRematch);
            return;
        }

        if (!ServiceLocator.GameTableCollection.GetChooseTableList(ServiceLocator.NowProvider.UtcNow)
            .Exists(table => table.ShortCode == Table.ShortCode))
        {
            LeaveGameSignal(MatchDestinations.Chooser, null, canShowAdv: true, isInactive: false, NoRematch);
            return;
        }

        ServiceLocator.Analytics.SendEvent(GameplayRematch.GetWith(isAutomatic), Consts.MatchToFeatureMap(Context.matchType));
        var waitingRoom = new WaitingRoomSceneContext(Context.IsChooseTableMatch)
        {
            GameTable = Table,
            matchType = Context.matchType,
            specialEventID = Context.specialEventId,
            rematch = !isOffline,
            selectedMultiplier = stake,
            coinsMultiplier = Table.NextCoinsMultiplier(),
        };
        var reason = isAutomatic ? "automatic_rematch" : "user_action_continue";
        LeaveGameSignal(WaitingRoomPanelSceneController.SceneName, waitingRoom, canShowAdv: false, isInactive: false, reason);
    }

    /// <summary>Tells the player every reason why not.</summary>
    bool IsRematchPossible(TableMultiplier stake)
    {
        var canPay = _matchCloudOps.CanPayRematch(stake);
        var isOpen = ServiceLocator.GameTableCollection.Get(Table.ShortCode)?.HasStateFeature(TableStateFeature.Unlocked) ?? false;
        if (!canPay)
            ToastManager.ShowLocalized("club_not_enough_tokens", ToastType.Error, RefusalSeconds);
        if (!isOpen)
            ToastManager.ShowLocalized("match_table_unavailable_warning", ToastType.Error, RefusalSeconds);
        return canPay && isOpen && !Table.HasGameFeature(TableGameFeature.DisableRematch);
    }
}
