namespace Harbinet.Ui;

/// <summary>A place on the screen: a point of the parent (0,0 is the lower left corner), the way from there, and a scale.</summary>
public readonly record struct Spot(float AnchorX, float AnchorY, float X = 0, float Y = 0, float Scale = 1);

/// <summary>Puts its object in one spot while the window is upright and in another while it lies across.</summary>
public sealed class SpotKeeper : WindowFollower
{
    public Spot Portrait { get; set; }

    public Spot Landscape { get; set; }

    /// <summary>In place of <see cref="Landscape"/> while the window is nearly square.</summary>
    public Spot? BarelyWide { get; set; }

    public override void FindPlace()
    {
        var spot = ScreenShape.IsBarelyWide ? BarelyWide ?? Landscape : ScreenShape.IsLandscape ? Landscape : Portrait;
        var size = RectTransform.Size;
        RectTransform.AnchorMin = RectTransform.AnchorMax = new Vector2(spot.AnchorX, spot.AnchorY);
        RectTransform.SizeDelta = size;
        RectTransform.AnchoredPosition = new Vector2(spot.X, spot.Y);
        RectTransform.LocalScale = new Vector3(spot.Scale, spot.Scale, 1);
    }
}
