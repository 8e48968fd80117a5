namespace Zivazo;

public sealed class RectTransformEvent : SceneEvent<RectTransform>;
