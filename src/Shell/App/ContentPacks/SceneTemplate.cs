using System.Reflection;

namespace Harbinet.App;

/// <summary>Lets content packs name the element that this static method returns.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SceneTemplateAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>A part of a screen that a pack asks for by name. Packs hold data only, so the program builds it.</summary>
public sealed record SceneTemplate(string Name, Element Build)
{
    static readonly Lazy<Dictionary<string, MethodInfo>> Builders = new(static () => GameTypes.All
        .SelectMany(static type =>
            type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(static method => method.ReturnType == typeof(Element) && method.IsDefined(typeof(SceneTemplateAttribute)))
        .ToDictionary(static method => method.GetCustomAttribute<SceneTemplateAttribute>()!.Name));

    public static SceneTemplate? Find(string name) => Builders.Value.TryGetValue(name, out var builder)
        ? new(name, parent => ((Element)builder.Invoke(null, null)!)(parent))
        : null;
}
