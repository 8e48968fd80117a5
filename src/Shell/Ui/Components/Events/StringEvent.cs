namespace Zivazo;

public sealed class StringEvent : SceneEvent<string>;
