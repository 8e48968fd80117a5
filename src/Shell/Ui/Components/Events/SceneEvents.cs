namespace Harbinet.FoundationEngine;

// Events that components offer to whoever builds the scene.

public class BoolEvent : SceneEvent<bool>;

public class IntEvent : SceneEvent<int>;

public class LongEvent : SceneEvent<long>;
