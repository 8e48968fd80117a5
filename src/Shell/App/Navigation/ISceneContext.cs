namespace Zivazo;

/// <summary>Marks what a screen is told when it opens.</summary>
public interface ISceneContext;

/// <summary>
/// What a screen is told, where something hangs on its end. A popup goes as soon as another one covers it, and comes back with the same
/// context, so its going away means nothing yet.
/// </summary>
public interface IEndingContext : ISceneContext
{
    /// <summary>No way leads back to the screen any more.</summary>
    void OnLeft();
}
