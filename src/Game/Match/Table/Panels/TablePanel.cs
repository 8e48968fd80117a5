using Harbinet.Engine;

namespace ZivazoV2;

/// <summary>
/// Something that opens over the card table. Each question is answered once; closing a panel from outside takes the
/// question back without an answer.
/// </summary>
public abstract class TablePanel : Component
{
    public TableView Table { get; set; } = null!;
    public Balloons Balloons { get; set; } = null!;
}
