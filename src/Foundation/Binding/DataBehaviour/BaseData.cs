namespace DataBehaviour;

/// <summary>A value whose linked setters are called with it at once and after each change.</summary>
public class BaseData<T>
{
    T? _value;
    Action<T?>? _setAction;

    public T? Value
    {
        get => _value;
        set
        {
            if (EqualityComparer<T?>.Default.Equals(value, _value))
                return;
            _value = value;
            RaiseDataChangedEvent();
        }
    }

    public static implicit operator T?(BaseData<T> data) => data.Value;

    public void Link(Action<T?>? setAction)
    {
        if (setAction == null)
            return;
        setAction(_value);
        _setAction += setAction;
    }

    /// <summary>Removes the setter, or every one when none is given.</summary>
    public void UnLink(Action<T?>? setAction) => _setAction = setAction == null ? null : _setAction - setAction;

    /// <summary>Makes the other value follow the changes of this one, until all links are removed.</summary>
    public void SetDataDependency<T2>(BaseData<T2> otherData, Func<T?, T2?> dataTransformFunc) =>
        _setAction += value => otherData.Value = dataTransformFunc(value);

    void RaiseDataChangedEvent() => _setAction?.Invoke(_value);
}
