using System.Reflection;

namespace Harbinet.Engine;

/// <summary>Names the scene that a class builds. <see cref="SceneManager"/> knows it after <see cref="SceneBuilders.Register"/>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SceneAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Makes the objects of a scene; new root objects go into it by themselves.</summary>
public interface ISceneBuilder
{
    void BuildScene(Scene scene);
}

public static class SceneBuilders
{
    /// <summary>Registers every class of the assembly that is marked with a <see cref="SceneAttribute"/>.</summary>
    public static void Register(Assembly assembly)
    {
        var named = new Dictionary<string, Type>();
        foreach (var type in assembly.GetTypes())
        {
            if (type.GetCustomAttribute<SceneAttribute>() is not { } scene)
                continue;
            if (!typeof(ISceneBuilder).IsAssignableFrom(type))
                throw new InvalidOperationException(
                    $"{type.Name} is marked as the scene '{scene.Name}', but is no {nameof(ISceneBuilder)}.");
            if (!named.TryAdd(scene.Name, type))
                throw new InvalidOperationException($"{named[scene.Name]} and {type} are both marked as the scene '{scene.Name}'.");
            SceneManager.Register(scene.Name, built => ((ISceneBuilder)Activator.CreateInstance(type, nonPublic: true)!).BuildScene(built));
        }
    }
}
