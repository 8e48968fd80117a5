using System.Collections.Concurrent;
using System.Reflection;

namespace Harbinet.Engine;

/// <summary>Which per-frame calls a component type really has, found once per type.</summary>
readonly record struct ComponentCalls(bool Start, bool Update, bool LateUpdate)
{
    static readonly ConcurrentDictionary<Type, ComponentCalls> Known = new();

    public static ComponentCalls Of(Type type) => Known.GetOrAdd(type, static type =>
        new ComponentCalls(Overrides(type, "OnStart"), Overrides(type, nameof(Component.OnUpdate)),
            Overrides(type, nameof(Component.OnLateUpdate))));

    static bool Overrides(Type type, string name) =>
        type.GetMethod(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType
            != typeof(Component);
}
