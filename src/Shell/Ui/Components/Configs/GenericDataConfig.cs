using System.Collections;

namespace Zivazo;

/// <summary>A list with an entry that stands in for every missing one.</summary>
public class GenericDataConfig<T> : BaseBundleConfig
{
    public List<T> dataList = [];
    public T defaultData = default!;

    public T DefaultData => defaultData;

    /// <summary>Never fails: a place outside the list gives the default entry.</summary>
    public T this[int n] => n >= 0 && n < dataList.Count && dataList[n] is { } entry ? entry : defaultData;

    public IEnumerable<T> Get(Func<T, bool> filter) => dataList.Where(filter);

    public int IndexOf(Predicate<T> filter) => dataList.FindIndex(filter);

    public T GetRandom() => this[dataList.Count == 0 ? 0 : Chance.Shared.Next(dataList.Count)];

    /// <summary>The list itself.</summary>
    public List<T> GetAll() => dataList;

    public void Clear() => dataList.Clear();

    /// <summary>At the end.</summary>
    public void Insert(T element) => dataList.Add(element);
}

/// <summary>The same as part of a downloaded content pack.</summary>
public class GenericDataBundleConfig<T> : GenericDataConfig<T>, IReadOnlyList<T>
{
    public virtual int Count => dataList.Count;

    public virtual IEnumerator<T> GetEnumerator() => dataList.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
