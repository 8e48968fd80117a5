namespace ZivazoV2;

/// <summary>
/// Something that opens over the card table. Each question is answered once; closing a panel from outside takes the
/// question back without an answer.
/// </summary>
public abstract class TablePanel : Component
{
    SceneObject? shown;

    public TableView Table { get; set; } = null!;
    public Balloons Balloons { get; set; } = null!;

    public virtual bool IsOpen => shown.IsPresent();

    /// <summary>Takes the question back: the time is over, or somebody else has answered for the player.</summary>
    public virtual void Close() => Destroy(Release());

    /// <summary>Closed for whoever asks, while what it showed may still leave.</summary>
    protected SceneObject? Release()
    {
        var released = shown;
        shown = null;
        return released;
    }

    /// <summary>Opens with that content, which stays until the panel closes.</summary>
    protected SceneObject Open(Element content, Transform layer)
    {
        Close();
        return shown = content(layer);
    }

    /// <summary>Closes, then tells whoever asked. What comes after the first answer is ignored.</summary>
    protected void Answer(Action? answer)
    {
        if (!IsOpen)
            return;
        Close();
        answer?.Invoke();
    }
}
