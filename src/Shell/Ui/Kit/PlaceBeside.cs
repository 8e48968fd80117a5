namespace Harbinet.Ui;

/// <summary>
/// Stands in the picture of a place. Where the window is wider than that, the place goes on as its mirror image, out of focus.
/// </summary>
public sealed class PlaceBeside : Component
{
    /// <summary>So much of each side lies over the picture, or a line could show between them.</summary>
    const float Overlap = 1;

    readonly RawImage[] sides = new RawImage[2];
    Sprite? shown;

    public static Element Build() => Driven<PlaceBeside>(static it => Area(it.Side(0, -1), it.Side(1, 1)));

    /// <param name="isSeen">Only then does it cost anything.</param>
    public void Show(Sprite picture, bool isSeen)
    {
        SceneObject.SetActive(isSeen);
        if (!isSeen || picture == shown)
            return;
        shown = picture;
        Destroy(sides[0].Texture);
        sides[0].Texture = sides[1].Texture = PlaceBackdrop.Soften(picture, Color.White);
    }

    protected override void OnEnd() => Destroy(sides[0].Texture);

    /// <param name="place">-1 lies at the picture's left, 1 at its right.</param>
    Element Side(int index, int place) => Area().With<RawImage>(it => (sides[index], it.RaycastTarget) = (it, false)).Do(built =>
    {
        var rect = built.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (new Vector2(place, 0), new Vector2(place + 1, 1), new Vector2(2 * Overlap, 0));
    }).Mirrored();
}
