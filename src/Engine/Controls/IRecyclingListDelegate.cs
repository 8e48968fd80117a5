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

/// <summary>The component on a cell's template by which the list knows it.</summary>
public class RecyclingCell : Component
{
    /// <summary>Cells of one name take each other's place; without a name, those of one template do.</summary>
    public string CellIdentifier { get; set; } = "";

    /// <summary>The place in the list.</summary>
    [NotCopied] public int CellIndex { get; set; } = -1;

    [NotCopied] public int DataIndex { get; set; } = -1;

    /// <summary>What it was copied from.</summary>
    [NotCopied] internal RecyclingCell? Template { get; set; }
}
