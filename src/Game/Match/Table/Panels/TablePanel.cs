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

    public abstract bool IsOpen { get; }

    /// <summary>Takes the question back: the time is over, or somebody else has answered for the player.</summary>
    public abstract void Close();

    /// <summary>Closes, then tells whoever asked. What comes after the first answer is ignored.</summary>
    protected void Answer(Action? answer)
    {
        if (!IsOpen)
            return;
        Close();
        answer?.Invoke();
    }
}
