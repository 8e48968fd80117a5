using Zivazo.StoreV2;

namespace Harbinet.Store.StoreV3;

/// <summary>Upright the store is one list. Across, the offers and the free chest stand at its left and don't scroll.</summary>
public sealed class StoreColumns : WindowFollower
{
    public const float SideWidth = 504;

    const float ListWidth = 1312;
    const float Gap = 36;

    /// <summary>Room for what stands out of a card.</summary>
    const float Overhang = Theme.Margin;

    readonly List<(SectionType Type, SceneObject Section)> sections = [];

    public ScrollRect list = null!;
    public RectTransform side = null!;

    /// <summary>Minds the shop below the side column, where that ends halfway down the window.</summary>
    public SceneObject hostess = null!;

    /// <summary>What stays at the end of the list.</summary>
    public SceneObject[] last = [];

    public void Add(SectionType type, SceneObject section) => sections.Add((type, section));

    public void Clear()
    {
        foreach (var (_, section) in sections)
        {
            section.SetActive(false);
            Destroy(section);
        }

        sections.Clear();
    }

    public override void FindPlace()
    {
        var hasSide = ScreenShape.IsLandscape && sections.Exists(entry => entry.Type == SectionType.OFFER);
        foreach (var (type, section) in sections)
        {
            var standsAside = hasSide && type is (SectionType.OFFER or SectionType.FREECHEST);
            section.Transform.SetParent(standsAside ? side : list.Content!, worldPositionStays: false);
            section.Transform.SetAsLastSibling();
        }

        foreach (var fixedEnd in last)
            fixedEnd.Transform.SetAsLastSibling();
        hostess.SetActive(hasSide && ScreenShape.IsBarelyWide);
        Place(list.RectTransform, MathF.Min(RectTransform.Width, ListWidth + 2 * Overhang), hasSide ? (SideWidth + Gap) / 2 : 0);
        Place(side, SideWidth, -(ListWidth + Gap) / 2);
    }

    protected override void OnRectChanged() => FindPlace();

    static void Place(RectTransform column, float width, float x)
    {
        (column.AnchorMin, column.AnchorMax) = (new Vector2(0.5f, 0), new Vector2(0.5f, 1));
        (column.SizeDelta, column.AnchoredPosition) = (new Vector2(width, 0), new Vector2(x, 0));
    }
}
