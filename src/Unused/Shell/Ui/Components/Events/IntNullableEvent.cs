namespace Harbinet.FoundationEngine;

public class IntNullableEvent : SceneEvent<int?>;
