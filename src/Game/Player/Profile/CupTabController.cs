using Harbinet.Competition;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

/// <summary>The cabinet: every cup there is, three to a shelf.</summary>
public sealed class CupTabController : BaseProfileTab
{
    const int CupsOnAShelf = 3;
    const float ShelfHeight = 330;

    /// <summary>How far above its row's foot a shelf carries the cups.</summary>
    const float Board = 96;

    public float scaleModifier = 1;

    ScrollRect scroll = null!;
    TextLabel obtainedText = null!;

    public static Element Build() => Driven<CupTabController>(static tab => Page(
        Title("profile_tab_trophies"),
        Count().Out<TextLabel>(label => tab.obtainedText = label),
        ScrollView(Axis.Vertical, 0).Out<ScrollRect>(scroll => tab.scroll = scroll).WithScrollbar(isInMargin: true)));

    public void DeleteTrophies() => scroll.Content!.Clear();

    protected override void SetupTabGraphics()
    {
        DeleteTrophies();
        var pictures = ServiceLocator.TrophiesManager.ConfigOrPackaged.trophies;
        var cups = User.MergedTournaments.Where(static cup => cup.id.Length > 0).Reverse().Select(cup => new TrophiesConfig.Trophy(
            Array.Find(pictures, entry => entry.tournamentKey == cup.id)?.trophy, cup.id, cup.times)).ToArray();
        obtainedText.Text = $"{"profile_trophy_obtained".GetLocalization()} {cups.Count(static cup => cup.times > 0)}/{cups.Length}";
        scroll.Content!.Build([.. cups.Chunk(CupsOnAShelf).Select(Shelf)]);
        scroll.SettleAtTop(from: 0.95f);
    }

    Element Shelf(TrophiesConfig.Trophy[] cups) => Area(
        Picture("trophies/shelf").Bottom(112),
        Area([.. cups.Select((cup, i) => Cup(cup).Part(Axis.Horizontal, i, CupsOnAShelf, 0))]).Fill(40, 0, 40))
        .Layout(height: ShelfHeight).Named("shelf");

    Element Cup(TrophiesConfig.Trophy cup) => Driven<UITrophy>(static view => Area(
            Picture("trophies/spade-cup").Size(175, 210).At(new Vector2(0.5f, 0), 0, Board).Out<Image>(image => view.picture = image),
            Text("", 34, Theme.Gain, FontWeight.ExtraBold).Size(90, 50).At(new Vector2(0.5f, 0), 104, Board + 30)
                .Out<TextLabel>(label => view.counterText = label),
            Pill("dark", WhiteText("", Theme.SmallestText, FontWeight.Bold, color: Theme.Candle).Fill(-14, 0, -14))
                .Size(264, 46).At(new Vector2(0.5f, 0), 0, 64).Out<TextLabel>(label => view.nameText = label)))
        .Pressable<UITrophy>(static view => view.OnButtonPressed()).AsGround().Named(cup.tournamentKey)
        .Out<UITrophy>(view => view.Init(cup, scaleModifier));
}
