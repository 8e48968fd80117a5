using Harbinet.FoundationEngine;

namespace Zivazo;

public static class AccessFlowV2Authority
{
    public static PersistentBool tutorialSkipped { get; } = new("tutorialSkipped", true);
}
