using System.Collections.Concurrent;
using System.Reflection;

namespace Harbinet.MVVM;

/// <summary>
/// What a screen or a part of it shows, as named values. The values are the non-public members of the typed holder classes;
/// receivers on this object or below it follow them by their names.
/// </summary>
public abstract class SceneViewModelBehaviour : Component
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> MembersOf = new();

    /// <summary>The name by which receivers find this view model.</summary>
    public string _id = "";

    int _numericId;
    bool removeDependency;
    (int Id, FieldInfo Member)[]? _baseDataList;
    readonly Dictionary<(object Master, object Slave, MethodInfo Function), Delegate> forwardings = [];

    public string id => _id;

    public int numericId => _numericId != 0 ? _numericId : _numericId = HashOf(_id);

    /// <summary>The same for the same text on both sides of a binding.</summary>
    internal static int HashOf(string name) => name.GetHashCode(StringComparison.Ordinal);

    /// <summary>Calls back at once with the present value, and then whenever it changes. An unknown member is ignored.</summary>
    public void SubscribeTo<T>(int id, BaseData<T>.BaseEvent? callback)
    {
        if (callback is null || GetData<T>(id) is not { } member)
            return;
        member.baseEvent += callback;
        callback(member.Value);
    }

    public void UnsubscribeFrom<T>(int id, BaseData<T>.BaseEvent? callback)
    {
        if (callback is not null && GetData<T>(id) is { } member)
            member.baseEvent -= callback;
    }

    /// <summary>Fills the members from the record that a collection has for this child.</summary>
    public virtual void SetData(SubViewModelData genericData) { }

    /// <summary>Calls <see cref="SetDataDependency"/> for each value that follows from another one.</summary>
    protected virtual void SetDependencies() { }

    protected override void OnEnable()
    {
        removeDependency = false;
        SetDependencies();
    }

    protected override void OnDisable()
    {
        removeDependency = true;
        SetDependencies();
    }

    /// <summary>Keeps the slave at what the function makes of the master, while this component is enabled.</summary>
    protected void SetDataDependency<T, T2>(BaseData<T>? master, BaseData<T2>? slave, Func<T?, T2?> func)
    {
        if (master is null || slave is null)
            return;
        // By its method: a lambda that captures something is another delegate each time.
        var key = ((object)master, (object)slave, func.Method);
        if (forwardings.Remove(key, out var former))
            master.baseEvent -= (BaseData<T>.BaseEvent)former;
        if (removeDependency)
            return;
        BaseData<T>.BaseEvent forwarding = value => slave.Value = func(value);
        forwardings[key] = forwarding;
        master.baseEvent += forwarding;
        forwarding(master.Value);
    }

    BaseData<T>? GetData<T>(int id)
    {
        foreach (var (known, member) in GetAllData())
            if (known == id)
                return member.GetValue(this) as BaseData<T>;
        return null;
    }

    (int Id, FieldInfo Member)[] GetAllData() => _baseDataList ??= Array.ConvertAll(
        MembersOf.GetOrAdd(
            GetType(), static type => Array.FindAll(type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic), IsHolder)),
        static member => (HashOf(member.Name), member));

    static bool IsHolder(FieldInfo member) =>
        member.FieldType.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(BaseData<>);
}
