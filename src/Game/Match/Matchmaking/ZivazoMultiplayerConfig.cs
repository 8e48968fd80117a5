using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>How long the player waits for others. Counts only while it is enabled.</summary>
[ConfigType("multiplayerConfig")]
public sealed class ZivazoMultiplayerConfig : ConfigObject, ISorvelMultiplayerConfig
{
    public bool enabled;
    public SerializableRetryConfig matchmakingRetry = new();
    public SerializableRetryConfig sendChallengeRetry = new();
    public SerializableRetryConfig acceptChallengeRetry = new();
    public SerializableRetryConfig refuseChallengeRetry = new();
    public string challengeShortCode = "";

    /// <summary>In seconds.</summary>
    public int challengeTimeout = 25;

    public bool Enabled => enabled;
    public RetryConfig MatchMakingRetry => matchmakingRetry.RetryConfig;
    public RetryConfig SendChallengeRetry => sendChallengeRetry.RetryConfig;
    public RetryConfig AcceptChallengeRetry => acceptChallengeRetry.RetryConfig;
    public RetryConfig RefuseChallengeRetry => refuseChallengeRetry.RetryConfig;
    public string ChallengeShortCode => challengeShortCode;
    public TimeSpan ChallengeTimeout => TimeSpan.FromSeconds(challengeTimeout);
}

public sealed class SerializableRetryConfig
{
    public int maxAttempts;

    /// <summary>In seconds.</summary>
    public int delay;

    public int MaxAttempts => maxAttempts;
    public TimeSpan Delay => TimeSpan.FromSeconds(delay);
    public RetryConfig RetryConfig => new(MaxAttempts, Delay);

    public override string ToString() => RetryConfig.ToString();
}
