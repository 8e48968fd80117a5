/*
 * Lays out a snapping carousel of places, a cloth picker and a board of medals over a room
 * picture, with separate spots or sizes for portrait and landscape. The tables at the top decide
 * what is built, and their order decides the order on the screen. An Element is a function that
 * builds under the parent it is given, so a later one can look up what an earlier one made: Turner
 * finds the carousel's SnappedScroll this way and has to follow PlaceCarousel in Content.
 * ClothRows changes the number of cloth rows with the orientation.
 */
using com.Harbinet.Layout;
using Harbinet.Utils.UltimateGridLayout;

namespace Harbinet.Ui.Gallery;

/// <summary>
/// A table to one's own taste: places that pass by and stop in the middle, a cloth to choose, and a staggered board of medals.
/// </summary>
[Scene("Gallery.Lists")]
sealed class ListsGallery : ScreenScene
{
    /// <summary>
    /// Picture completes the key "table/place-..." in Place. The position in this list also ties a
    /// place to its mark, because Turner makes one mark for each entry in the same order.
    /// </summary>
    static readonly (string Name, string Picture)[] Places =
    [
        ("Old Harbour", "old-harbour"), ("Orange Grove", "orange-grove"),
        ("Lantern Court", "lantern-court"), ("Lavender Hill", "lavender-hill"),
        ("Palm Cove", "palm-cove"), ("Windmill Field", "windmill-field"),
        ("Glass House", "glass-house"), ("City Rooftops", "city-rooftops"),
        ("Dune Camp", "dune-camp"), ("Reading Room", "reading-room"), ("Night Train", "night-train"), ("Winter Lodge", "winter-lodge"),
    ];

    /// <summary>
    /// Name doubles as the itemID of the picker, so renaming "Lagoon" means changing selectOnEnable
    /// in ClothPicker too. Color is a hex value for Color.Hex, and a cloth with IsOwned false gets
    /// a lock and is disabled.
    /// </summary>
    static readonly (string Name, string Color, bool IsOwned)[] Cloths =
    [
        ("Lagoon", "2A9C8C", true), ("Wine", "A8324A", true), ("Midnight", "2F4C8C", true),
        ("Olive", "7C9440", true), ("Plum", "7A4A9C", false), ("Amber", "D98A2B", false),
    ];

    /// <summary>
    /// The position decides the look: the first nine are drawn with their icons, and the five from
    /// "gift" on appear as locked, with the icon's name kept only as the object's name.
    /// </summary>
    static readonly string[] Medals =
    [
        "crown", "trophy", "star", "shield", "swords", "heart", "flame", "bolt",
        "lantern", "gift", "flag", "medal-gold", "medal-silver", "medal-bronze",
    ];

    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(-500, -200, -500, -200),
        PlaceCarousel().Top(700)
            .With<DualSizeDelta>(size => (size.x, size.portrait, size.landscape) = (false, new Vector2(0, 700), new Vector2(0, 560))),
        Turner().In(new Spot(0.5f, 1, 0, -690), new Spot(0.5f, 1, 0, -568, 0.6f)),
        Board("Cloth", ClothPicker(), new Vector2(1008, 330), new Vector2(900, 420))
            .In(new Spot(0.5f, 0.5f, 0, -85), new Spot(0.5f, 0, -470, 240)),
        Board("Medals", MedalBoard(), new Vector2(1008, 590), new Vector2(900, 420))
            .In(new Spot(0.5f, 0, 0, 340), new Spot(0.5f, 0, 470, 240)));

    /// <summary>
    /// The initial snap goes to child 2 of the scroll's content, the third one counted from zero,
    /// which is Lantern Court as long as the content holds the places in their order. Removing
    /// places until fewer than three are left would break that lookup.
    /// </summary>
    static Element PlaceCarousel() => ScrollView(Axis.Horizontal, 10, [.. Places.Select(Place)]).Named("Places")
        .With<SnappedScroll>(scroll => scroll.autoLayoutItems = false)
        .With<SnapOnElementClick>()
        .With<RefreshSnappedScrollOnOrientationChange>()
        .Do(built =>
            built.AddComponent<ScrollInitialSnap>(it => it.initial = built.GetComponent<ScrollRect>()!.Content!.GetChild(2).SceneObject));

    /// <summary>A mark for each place, between buttons that go one further.</summary>
    static Element Turner() => parent =>
    {
        // Searches the parent shared with the carousel, which must already be built; without it
        // the OnSnap call below would fail on null. Inactive objects are included, so a hidden
        // carousel is found as well.
        var scroll = parent.GetComponentInChildren<SnappedScroll>(includeInactive: true)!;
        var built = Row(16,
            RoundButton("teal", "glyphs/back", () => scroll.PreviousScreen(instant: false), Theme.TouchTarget)
                .Layout(84, 90).Named("Previous"),
            Row(12, [.. Places.Select(place => Picture("ui/dot"))]).Layout(420, 30).Named("Marks"),
            RoundButton("teal", "glyphs/back", () => scroll.NextScreen(instant: false), Theme.TouchTarget)
                .Do(button => button.Find("Face")!.Transform.LocalRotation = 180).Layout(84, 90).Named("Next")
        ).Size(700, 100)(parent);
        // Looked up under "Marks" alone, because the images of the two buttons would otherwise
        // shift the index by which a mark matches its page.
        var marks = built.Find("Marks")!.GetComponentsInChildren<Image>(includeInactive: true);
        scroll.OnSnap.AddListener((page, place) =>
        {
            // Each snap repaints the whole row, so the mark that was lit before needs no
            // remembering. On page 2 the third mark becomes active and the other eleven plain; a
            // page outside the range would light none.
            for (var i = 0; i < marks.Length; i++)
                marks[i].Sprite = Sprites.Get(i == page ? "ui/dot-active" : "ui/dot");
        });
        return built;
    };

    /// <summary>Comes forward as it nears the middle.</summary>
    static Element Place((string Name, string Picture) place) => Area(
        PaperPanel(
            FramedPicture($"table/place-{place.Picture}").Top(352, 22, 22),
            Text(place.Name, Theme.TitleText, weight: FontWeight.ExtraBold).Bottom(96, 22, 22)
        ).Size(510, 490)
            .With<ScrollPositionScaleLerp>(scale => scale.startScale = new Vector3(0.76f))
            .With<ScrollPositionPositionLerp>(position => position.startPosition = new Vector3(0, -34, 0))
    ).Layout(510).Named(place.Name).With<ScrollPositionLerp>(lerp => lerp.FillListeners());

    /// <summary>A titled panel with a size for each way to hold the screen.</summary>
    static Element Board(string title, Element content, Vector2 portrait, Vector2 landscape) => Area(
        PaperPanel(content),
        Ribbon(title).At(new Vector2(0.5f, 1), 0, -4)
    ).Size(portrait.X, portrait.Y).Named(title).With<DualSizeDelta>(size => (size.portrait, size.landscape) = (portrait, landscape));

    /// <summary>
    /// The order matters: the cloths are built first, so that the picker can collect their
    /// SettingsScrollItem components, and SetListeners is called only once content, container and
    /// items are filled in.
    /// </summary>
    static Element ClothPicker() => parent =>
    {
        var built = Area()(parent);
        built.RectTransform!.Stretch(40, 40, 40, 84);
        var grid = Area([.. Cloths.Select(Cloth)])(built.Transform);
        grid.AddComponent<UltimateGridLayout>(it =>
            (it.elementArrangement, it.container) = (GridConstraint.FixedRowCount, built.RectTransform));
        // Follows the UltimateGridLayout because Apply fetches that component from the same
        // object.
        grid.AddComponent<ClothRows>();
        built.AddComponent<SettingsScrollController>(picker =>
        {
            (picker.content, picker.container, picker.selectOnEnable) = (grid.RectTransform, built.RectTransform, "Lagoon");
            picker.scrollItems = [.. grid.GetComponentsInChildren<SettingsScrollItem>(includeInactive: true)];
        }).SetListeners();
        return built;
    };

    static Element Cloth((string Name, string Color, bool IsOwned) cloth) => parent =>
    {
        var built = Area()(parent);
        built.Name = cloth.Name;
        // Built before the patch, so that as the earlier sibling it lies beneath it and shows only
        // round the edge.
        var glow = Around("ui/glow-key", 0.7f)(built.Transform);
        var patch = Picture("ui/panel", Color.Hex(cloth.Color)).Fill()(built.Transform).GetComponent<Image>()!;
        patch.RaycastTarget = true;
        Icon("suits/spades-white", 60, Color.White.WithAlpha(0.35f)).At(new Vector2(0.5f), 0, 22)(built.Transform);
        WhiteText(cloth.Name, Theme.NameText).Bottom(44, 16, 8)(built.Transform);
        if (!cloth.IsOwned)
            Icon("icons/lock", 60).At(new Vector2(1, 1), -24, -22)(built.Transform);
        built.AddComponent<Button>();
        // The item gets the glow as its highlight and the patch as the target to dim. The dimmed
        // colour is worked out from the patch's own colour, so each cloth keeps its hue when
        // disabled.
        built.AddComponent<SettingsScrollItem>(item =>
        {
            (item.itemID, item.highlight, item.disableTargets) = (cloth.Name, glow, [patch]);
            (item.disabledColor, item.unselectedScale) = (patch.Color * Theme.Dimmed, new Vector3(0.88f, 0.88f, 1));
            if (!cloth.IsOwned)
                item.ItemEnabled = false;
        });
        return built;
    };

    /// <summary>
    /// Rows of five and four by turns take the fourteen medals as 5 + 4 + 5. Five cells need 5 *
    /// 140 + 4 * 36 = 844 of the 900 in width, and three rows need 3 * 140 + 2 * 10 = 440 of the
    /// 450 in height, so a larger cell or a fourth row would no longer fit.
    /// </summary>
    static Element MedalBoard() => Area([.. Medals.Select(Medal)]).Named("Board").With<UnevenGridLayoutGroup>(grid =>
    {
        (grid.ElementsPerEvenIndexRow, grid.ElementsPerOddIndexRow) = (5, 4);
        (grid.CellSize, grid.CellSpacing, grid.ChildAlignment) = (new Vector2(140), new Vector2(36, 10), ChildAlignment.UpperCenter);
    }).Size(900, 450).In(new Spot(0.5f, 0.5f, 0, -14), new Spot(0.5f, 0.5f, 0, -26, 0.66f));

    /// <summary>
    /// Places count from zero, so 0 to 8 show their icon and 9 upward a faded disc with a lock.
    /// </summary>
    static Element Medal(string icon, int place) => place < 9
        ? Area(Around("ui/shadow-round", 0.6f, 0.5f), Picture("ui/round-cream").Fill(),
            Icon($"icons/{icon}", 86).At(new Vector2(0.5f), 0, 6)).Named(icon)
        : Area(Picture("ui/round-cream", Color.White.WithAlpha(0.45f)).Fill(),
            Icon("glyphs/lock", 54, Theme.Muted.WithAlpha(0.6f)).At(new Vector2(0.5f), 0, 6)).Named(icon);

    /// <summary>One row of cloths upright, two across.</summary>
    sealed class ClothRows : OrientationFollower
    {
        protected override void Apply(DisplayOrientation orientation)
        {
            // Six cloths make two rows of three in LandscapeLeft and a single row of six in any
            // other orientation. The rebuild is asked for afterwards, so that the layout works
            // with the new count.
            GetComponent<UltimateGridLayout>()!.rows = orientation == DisplayOrientation.LandscapeLeft ? 2 : 1;
            LayoutRebuilder.MarkForRebuild(RectTransform);
        }
    }
}
