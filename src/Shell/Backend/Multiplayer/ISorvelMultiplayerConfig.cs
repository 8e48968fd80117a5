using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

public interface ISorvelMultiplayerConfig
{
    /// <summary>A ticket waits for the delay times the attempts.</summary>
    RetryConfig MatchMakingRetry { get; }

    RetryConfig SendChallengeRetry { get; }
    RetryConfig AcceptChallengeRetry { get; }
    RetryConfig RefuseChallengeRetry { get; }
    string ChallengeShortCode { get; }
    TimeSpan ChallengeTimeout { get; }
}

/// <summary>Serves where the configuration has no multiplayer section that is switched on.</summary>
public sealed class ZivazoSorvelMultiplayerConfig : ISorvelMultiplayerConfig
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(25);

    public RetryConfig MatchMakingRetry => new(1, Patience);
    public RetryConfig SendChallengeRetry => new(1, Patience);
    public RetryConfig AcceptChallengeRetry => new(1, Patience);
    public RetryConfig RefuseChallengeRetry => new(1, Patience);
    public string ChallengeShortCode => "MatchInvite";
    public TimeSpan ChallengeTimeout => Patience;
}
