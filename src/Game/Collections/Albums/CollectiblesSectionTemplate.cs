using Harbinet.Home;

namespace Harbinet.Collections;

/// <summary>The albums' tile in the castle. Their covers pass by without end.</summary>
public sealed class CollectiblesSectionTemplateController : FunSectionTemplateController
{
    const float CoverWidth = 120, Gap = 24, UnitsPerSecond = 20;

    public int maxNumCollections = 8;

    readonly List<CollectiblesCollectionSoftTemplate> tiles = [];
    RectTransform collectionsContent = null!;
    List<ClientCollection> allCollections = [];
    int _currentCollectionIndex;
    float passed;

    public static Element Build() => Area().Layout(height: 320).Named("albums")
    .With<CollectiblesSectionTemplateController>(static it => it.Transform.Build(
        HomeLook.Ground("teal", new(0.5f, 0.5f), new(0.5f, 0.5f)),
        WhiteText("fun_collections".GetLocalization(), 46, align: TextAlignment.CapitalLeft).Top(60, 26, 40),
        Window(Area().Size(0, 160).At(new Vector2(0, 0.5f), 0, 0, new Vector2(0, 0.5f))
            .Do(built => it.collectionsContent = built.RectTransform!)).Fill(14, 26, 14, 92)
    )).Pressable<CollectiblesSectionTemplateController>(static tile => tile.OnSectionPressed());

    public override void SetSectionData(FunSection section)
    {
        SetPressed(section.OnSectionPressed);
        allCollections = [.. ServiceLocator.CollectiblesDataGetter.Collections.Values.Where(static album => album.IsVisible)];
        for (var i = 0; i < maxNumCollections && allCollections.Count > 0; i++)
            tiles.Add(CollectiblesCollectionSoftTemplate.Build(CoverWidth)
                .At(new Vector2(0, 0.5f), Gap + i * (CoverWidth + Gap), 0, new Vector2(0, 0.5f))(collectionsContent)
                .GetComponent<CollectiblesCollectionSoftTemplate>()!);
        FillTiles();
    }

    // Whole units only: a picture that lies on its pixels costs next to nothing.
    protected override void OnUpdate()
    {
        if (tiles.Count == 0)
            return;
        passed += UnitsPerSecond * Time.DeltaTime;
        if (passed >= CoverWidth + Gap)
        {
            passed -= CoverWidth + Gap;
            _currentCollectionIndex = (_currentCollectionIndex + 1) % allCollections.Count;
            FillTiles();
        }

        var place = new Vector2(-MathF.Floor(passed), 0);
        if (collectionsContent.AnchoredPosition != place)
            collectionsContent.AnchoredPosition = place;
    }

    void FillTiles()
    {
        foreach (var (i, tile) in tiles.Index())
            tile.Fill(allCollections[(i + _currentCollectionIndex) % allCollections.Count], hideRightCorner: false, showName: false);
    }
}

/// <summary>The albums in the castle.</summary>
sealed class CollectionsHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddFunSection<CollectiblesFunSection>();
}
