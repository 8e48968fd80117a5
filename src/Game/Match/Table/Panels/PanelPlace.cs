using System.Numerics;
using Harbinet.Engine;

namespace ZivazoV2;

/// <summary>Keeps a panel just above the local hand, whichever way the window lies.</summary>
public sealed class PanelPlace : Component
{
    public TableView Table { get; set; } = null!;

    protected override void OnEnable()
    {
        Screen.Resized += Place;
        Place();
    }

    protected override void OnDisable() => Screen.Resized -= Place;

    void Place()
    {
        RectTransform.Pivot = new Vector2(0.5f, 0);
        RectTransform.AnchoredPosition = new Vector2(0, Table.Layout.PanelBottom);
        var scale = Table.Layout.PanelScale;
        RectTransform.LocalScale = new Vector3(scale, scale, 1);
    }
}
