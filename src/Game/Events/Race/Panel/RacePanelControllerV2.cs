using Harbinet.Engine;

namespace Harbinet.Events;

/// <summary>Drives the race's panel.</summary>
public sealed class RacePanelControllerV2 : Component
{
    /// <summary>A donation waits for its answer.</summary>
    public bool Donating { get; private set; }
}
