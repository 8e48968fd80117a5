using Harbinet.Foundation;

namespace Harbinet.Analytics;

/// <summary>Which diagnostics are reported, and how often. Times are in seconds.</summary>
[ConfigType("analyticsLogger")]
public sealed class AnalyticsLoggerConfig : ConfigObject
{
    public AnalyticsLoggerActivation[] logs = [];

    /// <summary>The calls whose trouble the <see cref="RpcLogger"/> reports.</summary>
    [Stored("rpcsToLog")] public string[] RpcsToLog { get; set; } = [];

    /// <summary>How long the server's answer to the end of a match may take before it is reported.</summary>
    [Stored("secondsToWaitEndMatch")] public int SecondsToWaitEndMatch { get; set; } = 5;

    /// <summary>Calls without an entry are repeated by the client's own rule.</summary>
    [Stored("retryParams")] public List<RetryParams> RpcRetryParams { get; set; } = [];

    [Stored("analyticsAfterMoveAmount")] public int AnalyticsAfterMoveAmount { get; set; } = 30;
    [Stored("analyticsAfterMoveRejectedAmount")] public int AnalyticsAfterMoveRejectedAmount { get; set; } = 5;
    [Stored("analyticsAfterStuckForSeconds")] public int AnalyticsAfterStuckForSeconds { get; set; } = 30;
    [Stored("timedAnalyticsDelay")] public int TimedAnalyticsDelay { get; set; } = 15;
    [Stored("gamePlayAnalyticsActive")] public bool GamePlayAnalyticsActive { get; set; }

    /// <summary>The threshold of each remark's id; of an id that is listed twice, the first.</summary>
    public Dictionary<string, int> ActivatedLogs =>
        field ??= logs.DistinctBy(log => log.id).ToDictionary(log => log.id, log => log.threshold);

    public sealed class RetryParams
    {
        /// <summary>The game's name of the call, not the server's.</summary>
        public string rpcName = "";
        public int mSecDelay = 500;
        public int maxAttempts = 3;
        public bool isSendingLogIssueMessage;
    }
}

/// <param name="threshold">100 turns the remark on for every player.</param>
public sealed record AnalyticsLoggerActivation(string id, int threshold);
