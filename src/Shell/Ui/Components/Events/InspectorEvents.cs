namespace Zivazo;

public sealed class FloatEvent : SceneEvent<float>;

public sealed class StringEvent : SceneEvent<string>;

public sealed class RectTransformEvent : SceneEvent<RectTransform>;
