using Harbinet.Economy;

namespace ZivazoV2.Gallery;

/// <summary>Parts around tables and matches that wait for a screen, or for the feature whose rewards they show.</summary>
[Scene("Gallery.MatchParts")]
sealed class MatchPartsGallery : ScreenScene
{
    protected override Element Content() => Area(Backdrop("table/room"), PaperPanel(
        IngredientBarFiller.Build().At(new Vector2(0.5f, 1), 0, -130)
            .Out<IngredientBarFiller>(static bar => bar.Show("ingredients_new", ["flour", "eggs", "milk"])),
        SummaryController.Build().Top(90, 230).Out<SummaryController>(static summary =>
            summary.Prepare([new(CurrencyType.Coins, 12_500), new(CurrencyType.Tokens, 8), new(CurrencyType.XP, 40)])),
        EndMatchSliderPanel.Build(Bars)
            .Either(static bars => bars.Bottom(EndMatchSliderPanel.HeightOf(Bars, isWide: false), 50, Theme.PanelPadding),
                static bars => bars.Bottom(EndMatchSliderPanel.HeightOf(Bars, isWide: true), 50, Theme.PanelPadding))
            .Out<EndMatchSliderPanel>(static bars => bars.Fill(stake: null)))
        .Either(static paper => paper.Size(972, 760), static paper => paper.Size(1230, 550)));

    static List<EndMatchSliderPanel.Bar> Bars =>
    [
        new("icons/scratch-low", "end_match_ticket", 7, 2, 10),
        new("icons/chest-teal", "end_match_club_chest", 340, 12, 500, "x2"),
        new("icons/pass-point", "end_match_pass", 45, 20, 100),
    ];
}
