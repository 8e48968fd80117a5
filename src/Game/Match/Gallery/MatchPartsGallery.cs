using System.Numerics;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2.Gallery;

/// <summary>Parts around tables and matches that wait for a screen, or for the feature whose rewards they show.</summary>
[Scene("Gallery.MatchParts")]
sealed class MatchPartsGallery : ScreenScene
{
    const int Gems = 5;

    protected override Element Content() => Area(
        Backdrop("table/room"),
        Pieces().Size(900, 860).In(new(0.5f, 0.5f, 0, 450), new(0.5f, 0.5f, -470)),
        GemBar().Size(900, 860).In(new(0.5f, 0.5f, 0, -450), new(0.5f, 0.5f, 470)));

    static Element Pieces() => PaperPanel(
        FilterChecksController.Build().Size(330, 110).At(new Vector2(0, 1), 210, -110),
        FreeCoinsPrizeCounter.Build().At(new Vector2(1, 1), -140, -110).Out<FreeCoinsPrizeCounter>(static counter => counter.PrepareCounter(3)),
        IngredientBarFiller.Build().At(new Vector2(0.5f, 1), 0, -270).Out<IngredientBarFiller>(static bar => bar.Show("ingredients_new", ["flour", "egg", "milk"])),
        SummaryController.Build().Top(90, 360).Out<SummaryController>(static summary =>
            summary.Prepare([new(CurrencyType.Coins, 12_500), new(CurrencyType.Tokens, 8), new(CurrencyType.XP, 40)])),
        EndMatchSliderPanel.Build([new("icons/scratch-low", "end_match_ticket", 7, 2, 10), new("icons/chest-teal", "end_match_club_chest", 340, 12, 500, "x2"),
                new("icons/pass-point", "end_match_pass", 45, 20, 100)])
            .Bottom(352, 50, Theme.PanelPadding).Out<EndMatchSliderPanel>(static bars => bars.Fill(new TableMultiplier())));

    static Element GemBar()
    {
        SuperTableBarFiller bar = null!;
        RewardAmount[] prizes = [new() { id = Consts.CurrencyCoins, amount = 2500 }, new() { id = Consts.CurrencyTokens, amount = 10 }];
        return DarkPlate(
            SuperTableBarFiller.Build(Gems).At(new Vector2(0.5f), 0, 90).Out<SuperTableBarFiller>(built => (bar = built).Initialize(2)),
            WideRow(Theme.ButtonGap,
                TealButton("Next gem", () => bar.FillNextGem(null)).Named("next-gem"),
                SunButton("Open", () => ServiceLocator.NavigationSystem.NavigateImmediate(
                    SuperTableWonSceneController.SceneName, new SuperTableWonSceneController.SuperTableWonContext(bar.ChestFiller, prizes))).Named("open-chest")
            ).Bottom(120, 50, 50));
    }
}
