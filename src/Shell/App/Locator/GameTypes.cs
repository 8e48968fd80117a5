using System.Reflection;

namespace Harbinet.App;

/// <summary>
/// The classes among which the registries find what is marked for them: the shell's own, and those of the game that stands on it.
/// </summary>
public static class GameTypes
{
    static readonly List<Assembly> Assemblies = [typeof(GameTypes).Assembly];

    public static IEnumerable<Type> All => Assemblies.SelectMany(static assembly => assembly.GetTypes());

    public static void RegisterScenes() => Assemblies.ForEach(SceneBuilders.Register);

    /// <summary>Before anybody looks for anything, since registries look once.</summary>
    public static void Add(Assembly assembly)
    {
        if (!Assemblies.Contains(assembly))
            Assemblies.Add(assembly);
    }
}
