namespace Harbinet.Engine;

/// <summary>Tells a recycling list what it shows.</summary>
public interface IRecyclingListDelegate
{
    int GetCellCount(RecyclingList list);

    /// <summary>The row's length along the scroll direction. Asked once for each row at a reload.</summary>
    float GetCellSize(RecyclingList list, int dataIndex);

    /// <summary>A cell from <see cref="RecyclingList.GetCell{T}"/>, filled with the row's data.</summary>
    RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex);
}

/// <summary>The component by which the list knows a cell. Cells of one template take each other's place.</summary>
public class RecyclingCell : Component
{
    /// <summary>The place in the list.</summary>
    public int CellIndex { get; set; } = -1;

    public int DataIndex { get; set; } = -1;

    /// <summary>What has built it.</summary>
    internal Element? Template { get; set; }
}
