using Harbinet.MVVM;

namespace Zivazo.StoreV2;

/// <summary>The dots under a carousel. It receives their number.</summary>
public sealed class StoreOfferCirclesHandler : BaseDataReceiver<int>
{
    const float FadeSeconds = 0.25f;

    public Element pointTemplate = null!;
    public Color hightlightedColor = Color.White;
    public Color nonHightlightedColor = new(0.5f, 0.5f, 0.5f, 0.5f);

    readonly List<Image> points = [];

    public int Highlighted
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var (place, point) in points.Index())
                point.TweenColor(ColorAt(place), FadeSeconds);
        }
    }

    public override void OnDataReceived(int value)
    {
        Transform.Clear();
        points.Clear();
        for (var place = 0; place < value; place++)
        {
            points.Add(pointTemplate(Transform).GetComponent<Image>()!);
            points[place].Color = ColorAt(place);
        }
    }

    Color ColorAt(int place) => place == Highlighted ? hightlightedColor : nonHightlightedColor;
}
