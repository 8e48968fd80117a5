using Harbinet.Engine;

namespace Zivazo;

/// <summary>Asks the authorities on its object and below it, the most important first, until one of them shows its popup.</summary>
public sealed class AuthorityRunner : Component
{
    public void Run<T>(T entryPoint)
    {
        var everywhere = GetScenes().SelectMany(static scene => scene.Roots)
            .SelectMany(static root => root.GetComponents<CrossSceneAuthority>()).OfType<IEntryPointHandler<T>>();
        foreach (var authority in GetComponentsInChildren<IEntryPointHandler<T>>().Union(everywhere).OrderByDescending(static each => each.Priority))
        {
            var directive = authority.Execute(entryPoint);
            if (directive == AuthorityDirective.Break)
                return;
            if (directive != AuthorityDirective.Continue)
                throw new InvalidOperationException($"Authority '{authority}' returned '{directive}'. expected Continue or Break");
        }
    }

    static IEnumerable<Scene> GetScenes() => SceneManager.Scenes.Where(static scene => scene.IsLoaded);
}
