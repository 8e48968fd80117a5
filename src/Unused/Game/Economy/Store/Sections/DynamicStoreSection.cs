namespace Harbinet.Store.StoreV3;

/// <summary>How much of a row a cell takes.</summary>
public enum CellSize { Small, Medium, Large }

public sealed class DynamicStoreCell : Component
{
    public CellSize CellSize { get; set; }
}

/// <summary>Packs cells into rows by their sizes.</summary>
public sealed class DynamicStoreSection : Component
{
    const int MaxFillAmount = 3;

    public Element line = null!;
    public Transform socket = null!;

    Transform? _currentLine;
    int _currentFillAmount;

    public void AddCell(DynamicStoreCell cell)
    {
        if (_currentLine is null || _currentFillAmount + (int)cell.CellSize > MaxFillAmount)
            CreateNewLine();
        cell.Transform.SetParent(_currentLine, worldPositionStays: false);
        _currentFillAmount += (int)cell.CellSize;
    }

    public void CreateNewLine() => (_currentLine, _currentFillAmount) = (line(socket).Transform, 0);
}
