using Harbinet.Engine;

namespace Zivazo;

/// <summary>Shows currencies flying to their counters, one after the other.</summary>
public sealed class CurrencyGainedAnimationsController : Component
{
    /// <summary>While true, nothing flies; it is made up for afterwards.</summary>
    public bool Wait { get; set; }
}
