using System.Collections;
using Harbinet.Economy;
using static Harbinet.FoundationEngine.CoreEngineFormatter;
using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

[Scene(SuperTableWonSceneController.SceneName)]
sealed class SuperTableWonScene : PopupScene<SuperTableWonSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(960, 70);

    protected override void SetUp(SuperTableWonSceneController won)
    {
        won.backBehaviour = BackBehaviour.Custom;
        won.visibilityP = won.visibilityL = InfoBarVisibility.OnlyCurrency;
    }

    protected override Element Content(SuperTableWonSceneController won) => Area(
        Point().At(new Vector2(0.5f, 1), 0, -340).Do(built => won.chestSocket = built.Transform)
            .With<CurrencySource>(static source => source.type = CurrencyType.Coins),
        FreeCoinsPrizeCounter.Build().At(new Vector2(0.5f, 1), 180, -480).Out<FreeCoinsPrizeCounter>(built => won.prizesLeft = built),
        Ribbon("super_table_grand_prize".GetLocalization(), size: 56).Size(720, 140)
            // Across, the counters reach so far in.
            .In(new(0.5f, 1, 0, -20), new(0.5f, 1, 0, -92)),
        WhiteText("super_table_tap_chest".GetLocalization(), 40).Bottom(60, 230).Out<TextLabel>(built => won.clickChest = built),
        Area().Size(820, 200).At(new Vector2(0.5f, 0), 0, 240).With<GridLayoutGroup>(grid =>
        {
            grid.CellSize = new Vector2(260, 88);
            grid.Spacing = new Vector2(Theme.ButtonGap);
            grid.ChildAlignment = ChildAlignment.MiddleCenter;
            won.grid = grid;
        }),
        SunButton("continue".GetLocalization(), won.Close).Named("continue").Size(480, 120).At(new Vector2(0.5f, 0), 0, 64).Hidden()
            .Do(built => won.contentBackButton = built));
}

/// <summary>Brings a full chest to the middle, waits for the player's tap, and lets the prizes out one after the other.</summary>
public sealed class SuperTableWonSceneController : PopupSceneController
{
    public const string SceneName = "SuperTableWonPopup";

    const double PrizeTime = 0.35;

    public Transform chestSocket = null!;
    public TextLabel clickChest = null!;
    public GridLayoutGroup grid = null!;
    public FreeCoinsPrizeCounter prizesLeft = null!;
    public SceneObject contentBackButton = null!;

    CounterHold? hold;
    bool chestPressed;

    /// <param name="chest">Is taken from the screen that it stands on.</param>
    public sealed record SuperTableWonContext(SuperTableGemSocketFiller chest, RewardAmount[] prizes) : ISceneContext;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        contentBackButton.SetActive(context is not SuperTableWonContext);
        if (context is SuperTableWonContext won)
            StartRoutine(won.chest.IsPresent() ? Open(won) : ShowAgain(won.prizes));
        else
            Close();
    }

    public void ChestPressed() => chestPressed = true;

    public override BackButtonData GetBackCustomData() =>
        new(contentBackButton.ActiveSelf ? BackBehaviour.Default : BackBehaviour.Blocked, redirectedScene);

    IEnumerator Open(SuperTableWonContext won)
    {
        hold = ServiceLocator.CgaController.Hold(this);
        clickChest.Color = clickChest.Color.WithAlpha(0);
        prizesLeft.ShowPrizeCounter(false);
        yield return new WaitForSeconds(0.3);
        var chest = won.chest.Transform;
        won.chest.Shine(true);
        won.chest.ChestButton.OnClick.RemoveAllListeners();
        // Else a turned window would put it where it stood before.
        won.chest.GetComponent<SpotKeeper>()?.Enabled = false;
        chest.SetParent(chestSocket, worldPositionStays: true);
        chest.TweenLocalMove(Vector3.Zero, 0.5).SetEase(Ease.OutQuad);
        yield return chest.TweenScale(1.5f, 0.5);
        chest.TweenPunchScale(new Vector3(0.25f), 0.5, vibrations: 4, elasticity: 0.75f);
        prizesLeft.PrepareCounter(won.prizes.Length);
        prizesLeft.ShowPrizeCounter(true);
        yield return clickChest.TweenFade(1, 0.3);

        won.chest.ChestButton.OnClick.AddListener(ChestPressed);
        won.chest.ChestButton.IsMainAction = true;
        yield return new WaitUntil(() => chestPressed);
        won.chest.ChestButton.Enabled = false;
        clickChest.TweenFade(0, 0.5);
        won.chest.ChestAnimator.SetClicked();
        yield return new WaitForSeconds(1);
        chest.TweenScale(1.25f, 1);
        won.chest.FadeRays();
        yield return Finish(won.prizes);
    }

    /// <summary>Another popup lay over this one, and took the chest along.</summary>
    IEnumerator ShowAgain(RewardAmount[] prizes)
    {
        clickChest.Color = clickChest.Color.WithAlpha(0);
        prizesLeft.PrepareCounter(prizes.Length);
        yield return Finish(prizes);
    }

    IEnumerator Finish(RewardAmount[] prizes)
    {
        yield return ShowPrizes(prizes);
        hold?.Release();
        contentBackButton.SetActive(true);
    }

    IEnumerator ShowPrizes(RewardAmount[] prizes)
    {
        if (prizes.Length > 3)
            (grid.Constraint, grid.ConstraintCount) = (GridConstraint.FixedColumnCount, 2);
        foreach (var view in Array.ConvertAll(prizes, prize => View(prize).Scaled(0)(grid.Transform)))
        {
            prizesLeft.ConsumePrize();
            yield return view.Transform.TweenScale(1, PrizeTime).SetEase(Ease.OutBack);
        }

        prizesLeft.ShowPrizeCounter(false);
    }

    static Element View(RewardAmount prize) =>
        DarkPlate(WhiteText($"{Consts.CurrencyToIconMap.GetValueOrDefault(prize.id)} +{FormatNumber(prize.amount)}", 40).Inset(12));
}
