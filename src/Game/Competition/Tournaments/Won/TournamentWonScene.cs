using System.Collections;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Store.Backend;
using static Harbinet.NewHome.InfoBar;
using CurrencyType = Harbinet.Economy.CurrencyType;

namespace Harbinet.Tournament;

/// <summary>The time machine first, if the cup is to be drawn; then the cup, and at last the prizes, or the way to their chest.</summary>
[Scene(TournamentWonSceneController.SceneName)]
sealed class TournamentWonScene : PopupScene<TournamentWonSceneController>
{
    protected override PopupShape? Shape => new(new Vector2(1000, 1160));

    protected override void SetUp(TournamentWonSceneController won)
    {
        (won.backBehaviour, won.backgroundBackButton) = (BackBehaviour.Custom, false);
        won.visibilityP = won.visibilityL = InfoBarVisibility.OnlyCurrency;
    }

    protected override Element Content(TournamentWonSceneController won) => Area(
        TrophiesSlotManager.Build().At(new Vector2(0.5f), 0, 120).Hidden()
            .Do(built => (won.panelSlot, won.trophiesSlotManager) = (built, built.GetComponent<TrophiesSlotManager>()!)),
        RerollTrophyPopup.Build().At(new Vector2(0.5f)).Hidden().Out<RerollTrophyPopup>(popup => won.rerollTrophyPopup = popup),
        Area(
            Sunburst.Build(1100).At(new Vector2(0.5f), 0, 60).Out<Sunburst>(rays => won.rays = rays),
            CupStand.Build(380).At(new Vector2(0.5f), 0, -90).Out<CupStand>(stand => won.cup = stand),
            Ribbon("tournament_won_title".GetLocalization(), size: 56).Size(760, 150).At(new Vector2(0.5f), 0, 450),
            Area().With<Confetti>(confetti => won.confetti = confetti)
        ).Hidden().Do(built => won.panelCup = built),
        Area().Size(820, 300).At(new Vector2(0.5f), 0, -340).With<GridLayoutGroup>(grid =>
        {
            grid.CellSize = new Vector2(380, 96);
            grid.Spacing = new Vector2(Theme.ButtonGap);
            grid.ChildAlignment = ChildAlignment.MiddleCenter;
            won.grid = grid;
        }).Hidden().Do(built => won.panelPrize = built),
        SunButton("continue".GetLocalization(), won.Close).Named("continue").Size(520, 126).At(new Vector2(0.5f, 0), 0, 72).Hidden()
            .Do(built => won.continueButton = built));
}

public sealed class TournamentWonSceneController : PopupSceneController
{
    public const string SceneName = "TournamentWonPopup";

    const double PrizeTime = 0.35;

    public GridLayoutGroup grid = null!;
    public SceneObject panelCup = null!, panelPrize = null!, panelSlot = null!, continueButton = null!;
    public CupStand cup = null!;
    public Sunburst rays = null!;
    public Confetti confetti = null!;
    public RerollTrophyPopup rerollTrophyPopup = null!;
    public TrophiesSlotManager trophiesSlotManager = null!;

    readonly List<TournamentPrize> prizes = [];
    TournamentWonContext context = null!;
    TournamentManager? currentTournamentManager;
    CounterHold? hold;

    /// <summary>Holds the prizes, unless the time machine has drawn the cup.</summary>
    ChestV2Context? chest;

    string trophyRolledId = "";
    bool concluded = true;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not TournamentWonContext won)
            return;
        (this.context, concluded) = (won, false);
        currentTournamentManager = ServiceLocator.MultiTournamentManager.GetTournamentById(won.tournamentId);
        hold = ServiceLocator.CgaController.Hold(this);
        if (currentTournamentManager?.Config.IsTimeMachine() == true)
        {
            foreach (var reward in won.rewardAmounts)
                prizes.Add(TournamentPrize.Build(reward).Scaled(0)(grid.Transform).GetComponent<TournamentPrize>()!);
            if (won.keptCup is null)
                ShowSlotPanel();
            else
                StartRoutine(ShowCupPanel());
            return;
        }

        var look = new ChestDataConfig
        {
            league = won.isGold ? 3 : 2,
            animatorType = ChestBundleData.AnimatorType.Redeem,
            containerType = ContainerType.Chest
        };
        chest = new ChestV2Context(look, new PrizeContainer(won.rewardAmounts))
        {
            AfterRedeemDestSceneName = MultiTournamentSceneController.SceneName,
        };
        StartRoutine(ShowCupPanel());
    }

    /// <summary>To the cabinet, where the cup stands from now on; the chest is opened on the way.</summary>
    public override BackButtonData GetBackCustomData() => new(concluded ? BackBehaviour.Redirect : BackBehaviour.Blocked,
        chest is null ? MultiTournamentSceneController.SceneName : ChestV2Context.SceneName, chest);

    public void SlotFinishedRolling() => StartRoutine(ShowRerollPopup());

    public void ClosedRerollPopup(bool reroll, string nextTrophyId)
    {
        panelSlot.SetActive(reroll);
        if (reroll)
            Draw(nextTrophyId);
        else
            StartRoutine(ShowCupPanel());
    }

    void ShowSlotPanel()
    {
        panelSlot.SetActive(true);
        trophiesSlotManager.InitializeScrolls();
        trophiesSlotManager.EnableRollButton(false);
        // A cup that can't be drawn now is in the cabinet at the next start.
        currentTournamentManager!.ExtractTrophy(Draw, isReroll: false, failed: () =>
        {
            if (!this.IsPresent())
                return;
            panelSlot.SetActive(false);
            StartRoutine(ShowCupPanel());
        });
    }

    void Draw(string trophyId)
    {
        if (!this.IsPresent())
            return;
        trophyRolledId = trophyId;
        Log.Info($"HO ESTRATTO IL TORNEO {trophyId}");
        trophiesSlotManager.SetTrophy(trophyId, SlotFinishedRolling);
    }

    IEnumerator ShowRerollPopup()
    {
        yield return new WaitForSeconds(1);
        currentTournamentManager!.GetChangeTrophyCost(() =>
        {
            if (!this.IsPresent())
                return;
            panelSlot.SetActive(false);
            rerollTrophyPopup.SceneObject.SetActive(true);
            rerollTrophyPopup.SetTournamentManager(currentTournamentManager);
            rerollTrophyPopup.Init(trophyRolledId, () => context.keptCup = trophyRolledId, ClosedRerollPopup);
        });
    }

    IEnumerator ShowCupPanel()
    {
        panelCup.SetActive(true);
        var config = currentTournamentManager?.Config;
        cup.Show(context.keptCup ?? config?.TrophyId ?? "", config?.Stars ?? 1);
        cup.Transform.LocalScale = Vector3.Zero;
        cup.Transform.TweenScale(1, 0.5).SetEase(Ease.OutBack);
        rays.Swing();
        confetti.Burst(46);
        yield return new WaitForSeconds(1.5);
        if (chest is null)
            yield return ShowPrizes();
        concluded = true;
        continueButton.SetActive(true);
    }

    IEnumerator ShowPrizes()
    {
        panelPrize.SetActive(true);
        if (prizes.Count > 3)
            (grid.Constraint, grid.ConstraintCount) = (GridConstraint.FixedColumnCount, 2);
        hold!.Release();
        yield return new WaitForSeconds(PrizeTime);
        foreach (var prize in prizes)
            yield return prize.Transform.TweenScale(1, PrizeTime).SetEase(Ease.OutBack);
        context.onClosePopup?.Invoke();
    }
}

/// <summary>One prize, from which its gains fly to their counter.</summary>
public sealed class TournamentPrize : Component
{
    CurrencyType? myType;

    public static Element Build(RewardAmount reward) => DarkPlate(
            WhiteText($"{reward.GetIcon()} +{CoreEngineFormatter.FormatNumber(reward.amount)}", 42).Inset(12))
        .With<TournamentPrize>(prize =>
        {
            if (Consts.CurrencyIdToCurrencyType.TryGetValue(reward.id, out var type))
                prize.myType = type;
        });

    public void SetCurrencySource(CurrencyType type)
    {
        myType = type;
        ServiceLocator.CgaController.AddSource(type, RectTransform);
    }

    protected override void OnEnable()
    {
        if (myType is { } type)
            SetCurrencySource(type);
    }

    protected override void OnDisable()
    {
        if (myType is { } type)
            ServiceLocator.CgaController.RemoveSource(type, RectTransform);
    }
}
