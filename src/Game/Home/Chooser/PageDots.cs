using com.Harbinet.Layout;

namespace Harbinet.Home;

/// <summary>A mark for each page of a snapping list; the one of the centred page is lit.</summary>
sealed class PageDots : Component
{
    public SnappedScroll scroll = null!;

    protected override void OnEnable() => ListenWhileEnabled(scroll.OnSnap, Show);

    void Show(int centered, RectTransform page)
    {
        var pages = scroll.ActiveChildren.Count;
        while (Transform.ChildCount < pages)
            Picture("ui/dot")(Transform);
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var dot = Transform.GetChild(i);
            dot.SceneObject.SetActive(i < pages);
            dot.GetComponent<Image>()!.Sprite = Sprites.Get(i == centered ? "ui/dot-active" : "ui/dot");
        }
    }
}
