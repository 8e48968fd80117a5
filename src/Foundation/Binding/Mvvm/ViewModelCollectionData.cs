namespace Harbinet.MVVM;

/// <summary>Describes one child view of a collection; features derive their own.</summary>
public class SubViewModelData;

/// <summary>The records from which a collection builds its child views. It changes the list it was given.</summary>
public class ViewModelCollectionData : BaseData<List<SubViewModelData>>
{
    public int Count => Value?.Count ?? 0;

    public SubViewModelData this[int i]
    {
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(i);
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(i, Count);
            Value![i] = value;
            Invoke();
        }
    }

    public void Add(SubViewModelData viewModelData)
    {
        (Value ??= []).Add(viewModelData);
        Invoke();
    }

    public void Remove(SubViewModelData viewModelData)
    {
        (Value ??= []).Remove(viewModelData);
        Invoke();
    }

    /// <summary>Empties the list without telling anyone: the views stay until the next records arrive.</summary>
    public void Clear() => Value?.Clear();

    public override string ToString() => $"Collection data length {Count}";
}
