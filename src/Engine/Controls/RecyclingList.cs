namespace Harbinet.Engine;

/// <summary>What a recycling list shows.</summary>
public interface IRecyclingListDelegate
{
    int GetCellCount(RecyclingList list);

    /// <summary>The row's length along the scroll direction.</summary>
    float GetCellSize(RecyclingList list, int dataIndex);

    /// <summary>A cell from <see cref="RecyclingList.GetCell{T}"/>, filled with the row's data.</summary>
    RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex);
}

/// <summary>The component on a cell's template by which the list knows it.</summary>
public class RecyclingCell : Component
{
    /// <summary>Cells of one kind take each other's place; without a name, those of one template do.</summary>
    public string CellIdentifier { get; set; } = "";

    [NotCopied] public int CellIndex { get; internal set; }

    [NotCopied] public int DataIndex { get; internal set; }

    /// <summary>False while the cell waits for its next use.</summary>
    [NotCopied] public bool IsShown { get; internal set; }

    /// <summary>Called by <see cref="RecyclingList.RefreshCells"/>: the data has changed, the cell stays.</summary>
    public virtual void RefreshCell() { }
}

/// <summary>Shows any number of rows with the few cells that fit into the window of the scroll view on its object.</summary>
public class RecyclingList : Component
{
    public IRecyclingListDelegate? Delegate { get; set; }

    public float Spacing { get; set; }

    public Padding Padding { get; set; } = new();

    public ScrollRect ScrollRect => GetComponent<ScrollRect>()!;

    /// <summary>A waiting cell of the template's kind, or a new copy.</summary>
    public T GetCell<T>(T template) where T : RecyclingCell => template;

    /// <summary>Asks for everything anew.</summary>
    /// <param name="position">The normalised place in the list, 0 at its start; the present place without it.</param>
    public void ReloadData(float? position = null) { }

    /// <summary>Lets the cells that are seen refresh themselves.</summary>
    public void RefreshCells() { }

    /// <summary>Brings a row into view.</summary>
    /// <param name="viewOffset">Where in the window the row's place comes: 0 at its start, 1 at its end.</param>
    /// <param name="cellOffset">Which place of the row: 0 its start, 1 its end.</param>
    public void JumpToDataIndex(int dataIndex, float viewOffset = 0, float cellOffset = 0, float seconds = 0, Action? completed = null) { }
}
