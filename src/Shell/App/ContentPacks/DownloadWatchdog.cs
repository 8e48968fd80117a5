namespace Harbinet.App;

/// <summary>Follows one download on the game's clock: hands its progress to the main thread, and notices when it has stalled.</summary>
sealed class DownloadWatchdog(Action<float>? onProgress)
{
    const double StallSeconds = 10;

    double stallsAt = Time.Now + StallSeconds;
    volatile float arrived;
    float reported;

    /// <summary>From any thread.</summary>
    public void Hear(float progress) => arrived = progress;

    public bool HasRunOut()
    {
        if (arrived > reported)
        {
            (reported, stallsAt) = (arrived, Time.Now + StallSeconds);
            onProgress?.Invoke(reported);
        }

        return Time.Now > stallsAt;
    }
}
