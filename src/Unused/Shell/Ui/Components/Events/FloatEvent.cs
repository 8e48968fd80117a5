namespace Zivazo;

public sealed class FloatEvent : SceneEvent<float>;
