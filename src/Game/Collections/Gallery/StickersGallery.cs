using Harbinet.Economy;
using Harbinet.NewHome;

namespace Harbinet.Collections;

/// <summary>Shows the stickers of a reward both ways: in a sachet, and in flight.</summary>
[Scene("GalleryStickersPanel")]
sealed class StickersGallery : PanelScene<PanelSceneController>
{
    static readonly RewardAmount[] Rewards =
    [
        new() { id = "collectibles.division.chests.gold", amount = 2 }, new() { id = "collectibles.special.fox.fox-ace", amount = 1 },
    ];

    protected override void SetUp(PanelSceneController screen) =>
        screen.visibilityP = screen.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;

    protected override Element Content(PanelSceneController screen) => Area(
        Picture("albums/book").At(new Vector2(0.5f), 0, 190)
            .With<CollectionIconAttacher>(static book => (book.image, book.collectionId) = (book.GetComponent<Image>()!, "fox")),
        Column(Theme.GroupGap,
            SunButton("Sachet", static () => Show(canNavigate: true)).Named("sachet").Layout(520, 126),
            TealButton("Flight", static () => Show(canNavigate: false)).Named("flight").Layout(520, 126)
        ).Size(520, 290).At(new Vector2(0.5f), 0, -220));

    static void Show(bool canNavigate)
    {
        foreach (var displayer in ServiceLocator.RewardDisplayers)
            displayer.DisplayGainedItems(Rewards, canNavigate);
    }
}
