namespace Harbinet.Engine;

/// <summary>Follows one download on the game's clock: hands its progress to the main thread, and notices when it has stalled.</summary>
/// <param name="patience">Seconds in which nothing arrives.</param>
public sealed class DownloadWatchdog(double patience, Action<float>? onProgress = null)
{
    double stallsAt = Time.Now + patience;
    volatile float arrived;
    float reported;

    /// <summary>From any thread.</summary>
    public void Hear(float progress) => arrived = progress;

    public bool HasRunOut()
    {
        if (arrived > reported)
        {
            (reported, stallsAt) = (arrived, Time.Now + patience);
            onProgress?.Invoke(reported);
        }

        return Time.Now > stallsAt;
    }
}
