namespace Zivazo;

/// <summary>Marks what a screen is told when it opens.</summary>
public interface ISceneContext;
