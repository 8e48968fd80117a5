using Harbinet.Competition;
using Harbinet.Home;

namespace Harbinet.TowerClubWar.Server;

/// <summary>How the record is kept up to date.</summary>
public sealed partial class ClubWarDataGetter
{
    const int MostChainedReloads = 3;

    const double Chained = 0.5;

    /// <summary>After a failure the next try waits, and longer each time.</summary>
    const double FirstPause = 0.5, LongestPause = 30;

    double lastReloadTime = -10;
    int chainedRefreshCounter;

    /// <summary>Completes when the data say that an enemy was looked for.</summary>
    TaskCompletionSource<bool> clubWarDataReady = new();

    public void Reload() => Reload(null);

    public void Reload(Action? callback) => ReloadAsync(callback).Forget();

    /// <summary>Ends when the data have come. A screen that asks again and again is left for the home instead.</summary>
    public async Task ReloadAsync(Action? callback = null)
    {
        if (Time.Now - lastReloadTime < Chained)
        {
            Log.Info("[TCW] Reload +1");
            if (++chainedRefreshCounter > MostChainedReloads)
            {
                Log.Info("[TCW] Reload >3");
                Log.Info("[TCW] Too many Reload: return to HOME");
                ServiceLocator.NavigationSystem.EnqueueNavigation(HomePanelController.SceneName);
                return;
            }
        }
        else
        {
            Log.Info("[TCW] Reload =0");
            chainedRefreshCounter = 0;
        }

        Log.Info("[TCW] Reloading...");
        lastReloadTime = Time.Now;
        for (var pause = FirstPause; !await Fetch(); pause = Math.Min(2 * pause, LongestPause))
            await Frames.Delay(pause);
        await clubWarDataReady.Task;
        callback?.Invoke();
    }

    public Task GetDataRPC(bool showBlackOverlay) => ReloadAsync();

    /// <summary>For the home, when it asks whether there is a war.</summary>
    public void RefreshStateIfNecessary(Action? callback)
    {
        if (CampaignState is not (ClubWarCampaignState.NotInitialized or ClubWarCampaignState.Closed))
            return;
        Log.Info($"[TCW] Refresh Because Current campaign state is {CampaignState}");
        Reload(callback);
    }

    protected override void OnDataReceived(TowerClubWarContainer data)
    {
        data.towerClubWarResponse?.ParseFields();
        if (data.towerClubWarResponse is { CampaignState: ClubWarCampaignState.NotInitialized })
            HasData = false;
        clubwarConfig = ServiceLocator.MainConfig.towerClubWar;
        if (data.matchmakingState == TowerClubWarMatchmakingState.Matched)
        {
            clubWarDataReady.TrySetResult(true);
            if (LastBattleResult == TowerClubBattleResult.Lost)
                SetLastBattleUpdateSeen().Forget();
            return;
        }

        if (clubWarDataReady.Task.IsCompleted)
            clubWarDataReady = new();
        if (data.matchmakingState == TowerClubWarMatchmakingState.ToMatch)
            Match(data.matchmaking).Forget();
    }

    async Task Match(TowerClubWarAsyncMatchmakingRequest? request)
    {
        if (request is null || string.IsNullOrWhiteSpace(request.leaderboardId))
        {
            Log.Error("Cannot match without matchmaking data");
            return;
        }

        await ServerEventHandler.CallEventAsync<TowerClubWar_JoinEventDataInput, TowerClubWar_JoinEventDataOutput>(new(request));
        Reload();
    }

    /// <returns>Whether the server has answered.</returns>
    Task<bool> Fetch()
    {
        var fetched = new TaskCompletionSource<bool>();
        ReloadData(_ => fetched.TrySetResult(true), onErrorCallback: error =>
        {
            ExceptionHandler.HandleException(error);
            fetched.TrySetResult(false);
        });
        return fetched.Task;
    }
}
