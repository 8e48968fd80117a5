using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Harbinet.Engine;

/// <summary>Marks a component's field that a copy starts without: caches, running work, what is made on wake-up.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotCopiedAttribute : Attribute;

/// <summary>A value that belongs to its component, so that a copied component gets one of its own.</summary>
public interface ICopiedWithOwner
{
    /// <param name="remap">Gives the copy of an object of the copied tree, and any other value unchanged.</param>
    object CopyWithOwner(Func<object?, object?> remap);
}

/// <summary>
/// Copies an object with everything below it. Component fields are taken over, references into the copied tree then
/// point to the copies, lists and arrays are new ones, and handlers of C# events stay behind.
/// </summary>
static class ObjectCopier
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> Fields = new();

    public static SceneObject Copy(SceneObject source, Transform? parent, bool worldPositionStays)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var pending = new List<(Component From, Component To)>();
        var copy = Shell(source, null, copies, pending);
        object? Remap(object? value) => value is not null && copies.TryGetValue(value, out var own) ? own : value;
        foreach (var (from, to) in pending)
            foreach (var field in FieldsOf(from.GetType()))
                if (Take(field.GetValue(from), Remap, out var taken))
                    field.SetValue(to, taken);

        // Only a complete copy may wake up, so the shells were built inactive.
        if (parent.IsPresent())
            copy.Transform.SetParent(parent, worldPositionStays);
        copy.SetActive(source.ActiveSelf);
        return copy;
    }

    static SceneObject Shell(SceneObject source, Transform? parent, Dictionary<object, object> copies, List<(Component, Component)> pending)
    {
        var isRoot = parent is null;
        var copy = new SceneObject(source.Name, parent, source.RectTransform is not null, active: !isRoot && source.ActiveSelf) { Tag = source.Tag };
        copies[source] = copy;
        copies[source.Transform] = copy.Transform;
        CopyPlace(source.Transform, copy.Transform);
        foreach (var component in source.Components)
        {
            if (component is Transform)
                continue;
            var own = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!;
            own.SceneObject = copy;
            own.Enabled = component.Enabled;
            copy.Attach(own);
            copies[component] = own;
            pending.Add((component, own));
        }

        foreach (var child in source.Transform.Children)
            Shell(child.SceneObject, copy.Transform, copies, pending);
        return copy;
    }

    static void CopyPlace(Transform from, Transform to)
    {
        if (from is RectTransform source && to is RectTransform target)
        {
            target.AnchorMin = source.AnchorMin;
            target.AnchorMax = source.AnchorMax;
            target.Pivot = source.Pivot;
            target.SizeDelta = source.SizeDelta;
        }

        to.LocalEulerAngles = from.LocalEulerAngles;
        to.LocalScale = from.LocalScale;
        if (from is RectTransform anchored && to is RectTransform own)
            own.AnchoredPosition = anchored.AnchoredPosition;
        else
            to.LocalPosition = from.LocalPosition;
    }

    static bool Take(object? value, Func<object?, object?> remap, out object? taken)
    {
        taken = value switch
        {
            ICopiedWithOwner owned => owned.CopyWithOwner(remap),
            Array { Rank: 1 } array => CopyArray(array, remap),
            IList { IsFixedSize: false } list when IsPlain(list.GetType()) => CopyList(list, remap),
            IDictionary map when IsPlain(map.GetType()) => CopyMap(map, remap),
            _ => remap(value),
        };
        return value is not (Delegate or Routine or Tween);
    }

    static object? Owned(object? item, Func<object?, object?> remap) => item is ICopiedWithOwner owned ? owned.CopyWithOwner(remap) : remap(item);

    static bool IsPlain(Type type) => type.Namespace == "System.Collections.Generic";

    static Array CopyArray(Array source, Func<object?, object?> remap)
    {
        var copy = (Array)source.Clone();
        if (!copy.GetType().GetElementType()!.IsValueType)
            for (var i = 0; i < copy.Length; i++)
                copy.SetValue(Owned(copy.GetValue(i), remap), i);
        return copy;
    }

    static IList CopyList(IList source, Func<object?, object?> remap)
    {
        var copy = (IList)Activator.CreateInstance(source.GetType())!;
        foreach (var item in source)
            copy.Add(Owned(item, remap));
        return copy;
    }

    static IDictionary CopyMap(IDictionary source, Func<object?, object?> remap)
    {
        var copy = (IDictionary)Activator.CreateInstance(source.GetType())!;
        foreach (DictionaryEntry entry in source)
            copy.Add(remap(entry.Key)!, remap(entry.Value));
        return copy;
    }

    static FieldInfo[] FieldsOf(Type type) => Fields.GetOrAdd(type, static type =>
    {
        var found = new List<FieldInfo>();
        for (var at = type; at != typeof(Component) && at is not null; at = at.BaseType)
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!typeof(Delegate).IsAssignableFrom(field.FieldType) && IsOwned(field) && !IsLeftOut(field, at))
                    found.Add(field);
        return [.. found];
    });

    /// <summary>A readonly field holds either a collection, whose items the copy gets too, or a helper of the component's own.</summary>
    static bool IsOwned(FieldInfo field) =>
        !field.IsInitOnly || field.FieldType.IsArray || IsPlain(field.FieldType) || typeof(ICopiedWithOwner).IsAssignableFrom(field.FieldType);

    static bool IsLeftOut(FieldInfo field, Type owner)
    {
        if (field.IsDefined(typeof(NotCopiedAttribute)))
            return true;
        // The hidden field behind an automatic property carries the property's mark.
        var property = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : null;
        return property is not null
            && owner.GetProperty(property, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                ?.IsDefined(typeof(NotCopiedAttribute)) == true;
    }
}
