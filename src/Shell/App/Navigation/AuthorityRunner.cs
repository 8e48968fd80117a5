namespace Zivazo;

/// <summary>Asks the authorities on its object and below it, the most important first, until one of them shows its popup.</summary>
public sealed class AuthorityRunner : Component
{
    /// <param name="isCalm">Leaves out what can wait.</param>
    /// <returns>The one that has shown something.</returns>
    public IAuthority? Run<T>(T entryPoint, bool isCalm = false)
    {
        var everywhere = GetScenes().SelectMany(static scene => scene.Roots)
            .SelectMany(static root => root.GetComponents<CrossSceneAuthority>()).OfType<IEntryPointHandler<T>>();
        foreach (var authority in GetComponentsInChildren<IEntryPointHandler<T>>()
            .Union(everywhere).OrderByDescending(static each => each.Priority))
        {
            if (isCalm && authority is Authority { CanWait: true })
                continue;
            var directive = authority.Execute(entryPoint);
            if (directive == AuthorityDirective.Break)
                return authority;
            if (directive != AuthorityDirective.Continue)
                throw new InvalidOperationException($"Authority '{authority}' returned '{directive}'. expected Continue or Break");
        }

        return null;
    }

    static IEnumerable<Scene> GetScenes() => SceneManager.Scenes.Where(static scene => scene.IsLoaded);
}
