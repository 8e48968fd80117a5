namespace Harbinet.Zivazo.Core.DataModel;

public static class GameUtils
{
    public static Card GetCardById(int id) =>
        IsCardId(id) ? Card.Table[id] : throw new InvalidOperationException($"No card has the id {id}; ids run from 0 to 31");

    public static bool IsCardId(int id) => (uint)id < (uint)Card.Table.Length;
}
