using System.Reflection;
using System.Runtime.CompilerServices;

namespace Harbinet.Engine;

/// <summary>
/// Gives a copied event its listeners: methods of copied objects, and lambdas whose captured objects were copied, are
/// bound to the copies. Everything else is shared with the original.
/// </summary>
static class ListenerCopier
{
    const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly MethodInfo Clone = typeof(object).GetMethod("MemberwiseClone", Members)!;

    public static Delegate Copy(Delegate listener, Func<object?, object?> remap) => Copy(listener, remap, []);

    /// <summary>Equal listeners, and lambdas written at the same place in the code.</summary>
    public static bool AreSame(Delegate one, Delegate other) =>
        one.Equals(other) || (one.Method == other.Method && IsClosure(one.Target) && IsClosure(other.Target));

    static Delegate Copy(Delegate listener, Func<object?, object?> remap, Dictionary<object, object> closures)
    {
        if (listener.GetInvocationList() is { Length: > 1 } several)
            return Delegate.Combine([.. several.Select(each => Copy(each, remap, closures))])!;
        var target = CopyTarget(listener.Target, remap, closures);
        return target == listener.Target ? listener : Delegate.CreateDelegate(listener.GetType(), target, listener.Method);
    }

    static object? CopyTarget(object? target, Func<object?, object?> remap, Dictionary<object, object> closures)
    {
        if (!IsClosure(target))
            return remap(target);
        if (closures.TryGetValue(target!, out var known))
            return known;
        var copy = Clone.Invoke(target, null)!;
        closures[target!] = copy;
        var differs = false;
        foreach (var field in target!.GetType().GetFields(Members))
        {
            var value = field.GetValue(target);
            var own = value is Delegate inner ? Copy(inner, remap, closures) : CopyTarget(value, remap, closures);
            if (ReferenceEquals(own, value) || value is ValueType)
                continue;
            field.SetValue(copy, own);
            differs = true;
        }

        return differs ? copy : closures[target] = target;
    }

    static bool IsClosure(object? target) =>
        target is not null && target.GetType().IsDefined(typeof(CompilerGeneratedAttribute), inherit: false)
            && target.GetType().Name.Contains("DisplayClass");
}
