namespace ZivazoV2;

/// <summary>Keeps a panel just above the local hand, whichever way the window lies.</summary>
public sealed class PanelPlace : WindowFollower
{
    public TableView Table { get; set; } = null!;

    public override void FindPlace()
    {
        RectTransform.Pivot = new Vector2(0.5f, 0);
        RectTransform.AnchoredPosition = new Vector2(0, Table.Layout.PanelBottom);
        var scale = Table.Layout.PanelScale;
        RectTransform.LocalScale = new Vector3(scale, scale, 1);
    }
}
