namespace Harbinet.App;

/// <summary>
/// Fetches the data of a timed feature again when all that they tell is over, or when there are none and the player has come further.
/// So a game that stays open for days goes on with the calendar. Keep one beside the data.
/// </summary>
/// <param name="end">When the last of the data's times has passed.</param>
public sealed class DataRenewal<T>(BaseRunTimeTypedDataGetter<T> getter, Func<T, DateTime> end) where T : class
{
    /// <summary>The game's clock may run a moment ahead of the server's, which then still answers the former times.</summary>
    const double FirstPause = 2;

    const double LongestPause = 3600;

    long? askedAtPoints;
    bool isUnderWay;

    static long Points => ServiceLocator.RuzuraDeze?.TableUnlockPoints ?? 0;

    public bool IsDue => getter.Data is { } data ? ServiceLocator.NowProvider.UtcNow >= end(data) : (askedAtPoints ??= Points) != Points;

    /// <summary>Costs nothing while nothing is due, or the answer is under way.</summary>
    /// <param name="renewed">Hears of every answer.</param>
    public void FetchIfDue(Action renewed)
    {
        if (!isUnderWay && IsDue)
            Fetch(renewed).Forget();
    }

    async Task Fetch(Action renewed)
    {
        isUnderWay = true;
        for (var pause = getter.Data is null ? 0 : FirstPause; IsDue; pause = Math.Clamp(2 * pause, FirstPause, LongestPause))
        {
            await Frames.Delay(pause);
            var (points, request) = (Points, new PlayerData_GetModulesDataEventDataInput { moduleInfos = [getter.ModuleInfo] });
            try
            {
                // Not as a call of a screen: if this one fails, the player needn't know.
                var answer = await Services.Get<ISorvelClient>()
                    .RpcAsync<PlayerData_GetModulesDataEventDataOutput>(request.EventName, request.Json);
                getter.DataConverter(answer);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                ExceptionHandler.HandleException(error);
                continue;
            }

            askedAtPoints = points;
            ExceptionHandler.Guard(renewed);
        }

        isUnderWay = false;
    }
}
