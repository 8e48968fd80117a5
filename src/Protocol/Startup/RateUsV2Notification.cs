using Harbinet.Support;

namespace Zivazo;

/// <summary>Where the server stands in asking the player for a rating.</summary>
public sealed class RateUsV2Notification
{
    /// <summary>The name of a <see cref="RatingState"/>, exactly.</summary>
    public string state = "";

    /// <summary>What has made the server ask.</summary>
    public string triggerId = "";

    /// <summary>How often the player was asked before.</summary>
    public int iteration;

    /// <exception cref="ArgumentException">The text names no state.</exception>
    public RatingState State { get => Enum.Parse<RatingState>(state); set => state = value.ToString(); }

    public string TriggerId { get => triggerId; set => triggerId = value; }

    public int Iteration { get => iteration; set => iteration = value; }

    public override string ToString() => $"state: {state}, triggerId: {triggerId}, iteration: {iteration}";
}
