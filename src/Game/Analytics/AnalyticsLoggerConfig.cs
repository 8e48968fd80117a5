using Zivazo;

namespace Harbinet.Analytics;

/// <summary>Which diagnostics are reported, and how often. Times are in seconds.</summary>
[ConfigType("analyticsLogger")]
public sealed class AnalyticsLoggerConfig : ConfigObject
{
    /// <summary>The share of players, in percent, whose remarks of an id are reported.</summary>
    public Dictionary<string, int> ActivatedLogs { get; set; } = [];

    /// <summary>How long the server's answer to the end of a match may take before it is reported.</summary>
    public int secondsToWaitEndMatch { get; set; } = 5;

    public int AnalyticsAfterMoveAmount { get; set; } = 30;
    public int AnalyticsAfterMoveRejectedAmount { get; set; } = 5;
    public int AnalyticsAfterStuckForSeconds { get; set; } = 30;
    public int TimedAnalyticsDelay { get; set; } = 15;
    public bool GamePlayAnalyticsActive { get; set; }

    /// <summary>Calls without an entry are repeated by the client's own rule.</summary>
    public List<RetryParams> retryParams = [];

    public sealed class RetryParams
    {
        /// <summary>The game's name of the call, not the server's.</summary>
        public string rpcName = "";
        public int mSecDelay;
        public int maxAttempts;
        public bool isSendingLogIssueMessage;
    }
}
