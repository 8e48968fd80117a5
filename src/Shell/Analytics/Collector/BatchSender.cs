using System.Globalization;
using System.Text;
using Harbinet.Account;
using Harbinet.ApiClient;
using Harbinet.AsyncUtils;

namespace Harbinet.Analytics;

/// <summary>
/// Posts the stored lines, oldest first. A line is deleted only when the collector has taken it; a failed batch goes again
/// unchanged.
/// </summary>
sealed class BatchSender(Uri endpoint, OptionalArgs args)
{
    const int TooManyRequests = 429;
    const double UsualRetryAfter = 60;
    const double LongestRetryAfter = 24 * 3600;

    readonly IAnalyticsPersistence persistence = args.persistence ?? new AnalyticsPreferencesPersistence();
    readonly TimeSpan waitBeforeSendBatch = TimeSpan.FromSeconds(args.waitSecondsBeforeSendBatch);
    readonly int maxBatchLength = Math.Max(1, args.maxBatchLength);
    readonly int minRetryDelay = Math.Max(args.minRetryDelay, 1000) / 2;
    readonly List<string> sendingEventIds = [], sendingEventDatas = [];
    Task currentOp = Task.CompletedTask;
    bool isStopped;

    /// <summary>The player has forbidden the statistics: what waits is never sent.</summary>
    public void Forget()
    {
        persistence.Load(sendingEventIds, sendingEventDatas);
        while (sendingEventIds.Count > 0)
        {
            persistence.Delete(sendingEventIds);
            persistence.Load(sendingEventIds, sendingEventDatas);
        }
    }

    public void Enqueue(string id, string line)
    {
        persistence.Save(id, line);
        if (currentOp.IsCompleted)
            (currentOp = SendAll()).LogErrors();
    }

    public void Stop() => isStopped = true;

    static Task Wait(TimeSpan time) => PlayModeTask.Delay(time, PlayModeCancellation.ExitPlayMode);

    static double RetryAfter(WebRequest request) =>
        double.TryParse(request.GetAnswerHeader("retry-after"), CultureInfo.InvariantCulture, out var seconds)
        && seconds is >= 0 and <= LongestRetryAfter
            ? seconds
            : UsualRetryAfter;

    async Task SendAll()
    {
        do
        {
            await Wait(waitBeforeSendBatch);
            // Until the player has chosen, all waits.
            while (UsageStatistics.IsAllowed is null && !isStopped)
                await Wait(TimeSpan.FromSeconds(1));
            if (!LoadBatch() || !await Deliver())
                return;
            persistence.Delete(sendingEventIds);
        }
        while (Application.IsPlaying && LoadBatch());
    }

    bool LoadBatch()
    {
        persistence.Load(sendingEventIds, sendingEventDatas, maxBatchLength);
        if (sendingEventIds.Count > maxBatchLength)
        {
            Log.Info($"Event count ({sendingEventIds.Count}) exceeds {maxBatchLength}. trimming excess");
            sendingEventIds.RemoveRange(maxBatchLength, sendingEventIds.Count - maxBatchLength);
            sendingEventDatas.RemoveRange(maxBatchLength, sendingEventDatas.Count - maxBatchLength);
        }

        return sendingEventIds.Count > 0;
    }

    /// <returns>False when it was stopped first.</returns>
    async Task<bool> Deliver()
    {
        var text = string.Concat(sendingEventDatas.Select(static line => line + "\n"));
        var (body, count, backOff) = (Encoding.UTF8.GetBytes(text), sendingEventIds.Count, minRetryDelay);
        while (!isStopped && UsageStatistics.IsAllowed != false)
        {
            using var request = new WebRequest(
                "POST", endpoint.Text(), body, string.IsNullOrEmpty(args.contentType) ? "application/ndjson" : args.contentType);
            request.SetHeader("X-Device-Id", Application.DeviceId).TimeOut = args.requestTimeout / 1000;
            Tell($"[Analytics] Sending event batch ({count}):\n", text);
            try
            {
                Tell("[Analytics] Sent: ", await request.SendWebRequestAsync());
                return true;
            }
            catch (HttpErrorException error) when (error.ResponseCode == TooManyRequests)
            {
                Log.Warning($"Failed to send {count} events (TooManyRequests). wait ~{RetryAfter(request)}s and retry.\n{error.Message}");
                await Wait(TimeSpan.FromSeconds(RetryAfter(request)));
            }
            catch (EngineWebRequestException error)
            {
                backOff = (int)Math.Min(2L * backOff, args.maxRetryDelay);
                var wait = (int)Math.Max(minRetryDelay, Math.Min(backOff * (1 + 0.1f * Chance.Shared.NextSingle()), args.maxRetryDelay));
                Log.Warning($"Failed to send {count} events. wait ~{wait}ms and retry.\n{error.Message}");
                await Wait(TimeSpan.FromMilliseconds(wait));
            }
        }

        return false;
    }

    void Tell(string what, string text)
    {
        if (args.logEventsToConsole)
            Log.Info(what + text);
    }
}
