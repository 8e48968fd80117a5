using static Harbinet.Players.PlayerParts;
using static Harbinet.Ui.Gallery.GallerySheet;

namespace Harbinet.Players.Gallery;

/// <summary>The small parts that show players, and those that wait for the chat and the sticker collections.</summary>
[Scene("Gallery.Players")]
sealed class PlayerGallery : ScreenScene
{
    const float Height = 640;

    protected override Element Content()
    {
        return Area(
            Backdrop("table/room"),
            Sheet("Players", Height, new(0.5f, 0.5f, 0, 380), new(0.5f, 0.5f, -475),
                Cell("Grade", FramedPortrait<ProfileFillerV2>(100)
                    .Out<ProfileFillerV2>(static it => it.SetGraphic(new Competition.GradeGraphicsConfig().graphics[3], false))),
                Cell("Division", FramedPortrait<MyProfileFillerV2Tutorial>(
                    100, static it => it.rankingGraphic = new DivisionGraphicsConfig())
                    .Out<MyProfileFillerV2Tutorial>(static it =>
                        it.SetGraphic(new DivisionGraphicsConfig().graphics[4], shouldShowShield: true))),
                Cell("Shield", GradeShield(5, 130)),
                Cell("Old header", OldHeader()),
                Cell("Badge", Badge("")
                    .With<BadgeTextController>(static it => it.badgeText = it.GetComponentInChildren<TextLabel>(includeInactive: true))
                    .With<DisableIfLoggedWithSocial>().Out<BadgeTextController>(static it => it.SetText("3"))),
                Cell("New sticker", Sticker(copies: 1, newCopies: 1)),
                Cell("One more", Sticker(copies: 3, newCopies: 1)),
                Cell("Books", StickersBarFiller.Build().Scaled(0.5f).Out<StickersBarFiller>(ShowBooks))));
    }

    static Element Sticker(int copies, int newCopies) => StickerElementTemplate.Build()
        .Out<StickerElementTemplate>(cell =>
            cell.Fill(new("lantern", Sprites.Get("icons/lantern"), copies), newCopies, delay: 0, index: 0, started: null));

    /// <summary>Once the bar is awake: it has no tables to listen to here.</summary>
    static void ShowBooks(StickersBarFiller bar) => Tweens.Call(0, () =>
    {
        ServiceLocator.MainConfig.collectiblesCollection = [new() { id = "fox", type = "special" }, new() { id = "cat", type = "special" }];
        ServiceLocator.CollectiblesDataGetter.Data = new();
        bar.SnapStart(null);
    }).SetTarget(bar);

    static Element OldHeader() => Driven<UserInfoPanel>(static header => Area(
            Area().Size(84, 84).At(new Vector2(0.5f, 1), 0, -40).With<RawImage>(image => header.userPic = image),
            ProgressBar(0).Bottom(30, 30).Out<BarFillerV2>(bar => header.userExpBar = bar),
            Text("", Theme.SmallestText).Bottom(30, -4).Out<TextLabel>(label => header.userExp = label)))
        .Out<UserInfoPanel>(static header =>
            header.Fill("", 150, new(100, 300), 4, null, null, Sprites.Get("portraits/cap").Texture, 3, null, null, null));
}
