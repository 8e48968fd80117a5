using Harbinet.Analytics.Events;
using Harbinet.Store.Backend;
using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.ClubWarTower;

// An attack that is fought out at a table. Only the older panel has it.
public partial class ClubWarPanelController
{
    /// <summary>Where the swords of a battle depend on its result, and where they don't.</summary>
    public ClubWarAttackOptionsControllerBase? clubWarAttackOptionsController, fixedClubWarAttackOptionsController;

    ClubWarAttackOptionsControllerBase? _clubWarAttackOptionsController;

    ClubWarDataGetter Getter => DataModel as ClubWarDataGetter ?? throw new InvalidOperationException("Wrong data model");

    public virtual void OnBottomAttackButtonClicked()
    {
        var getter = Getter;
        if (towerSelected is not { } tower)
        {
            Log.Info("[TCW] No Tower Selected");
            if (WarStatus == ClubWarState.Ready)
                ToastManager.ShowLocalized(selectTowerKey, ToastType.Info);
            return;
        }

        Log.Info($"[TCW] Attacking Tower {tower.TowerIndex}");
        if (!getter.CanAttackTower(tower.TowerIndex))
        {
            if (tower.TowerScore?.ClubShields > 0)
                ToastManager.ShowLocalized(ClubWarTower.cantAttackTowerKey, ToastType.Error);
            return;
        }

        if (getter.ClubWarTable is not { } table)
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
        else if (getter.GetAttackOption(1) is { } dearer && FundsController.CheckEnough(dearer.AttackCost.AddAmounts(table.AllCosts)))
            OpenAttackOptionsPanel(table);
        else
            StartMatchmaking(table, getter.GetAttackOption(0));
    }

    protected virtual void OpenAttackOptionsPanel(GameTable table)
    {
        _clubWarAttackOptionsController =
            Getter.HasScoreForBattleFixedAmount ? fixedClubWarAttackOptionsController : clubWarAttackOptionsController;
        _clubWarAttackOptionsController?.Open(option => StartMatchmaking(table, option));
    }

    protected virtual void StartMatchmaking(GameTable table, TowerClubWarAttackOption? attackOption)
    {
        var getter = Getter;
        CloseAttackOptions();
        if (attackOption is null || towerSelected is not { } tower)
            return;
        var costs = attackOption.AttackCost.AddAmounts(table.AllCosts);
        Log.Info($"[CLUBWAR][StartMatchmaking] {costs.ToValueIconString(" ")}");
        var match = GameCtx.GetWith(
            humans: 1, is_online: true, is_rejoin: false, jackpot: 0, 1, match_id: "", 1,
            players: 4, table.ShortCode, team_id: -1, 1, rules: $"{table.GameMode}", target_score: table.TargetScore);
        if (FundsController.ShouldShowNotEnoughCurrenciesPopup(
            "Start Match on Table", costs, showToast: true, SceneObject.Scene?.Name, match))
            return;
        // Without the server's note of the attack, the table lets nobody in.
        getter.Attack(tower.TowerIndex, attackOption, () =>
        {
            ServiceLocator.AnalyticsWrapper.ClubWarMatchStart();
            if (this.IsPresent())
                NavigationSystem.NavigateImmediate(WaitingRoomPanelSceneController.SceneName,
                    new WaitingRoomSceneContext(isChooseTableMatch: false) { GameTable = table, matchType = MatchType.CLUB_WAR });
        });
    }

    void CloseAttackOptions() => _clubWarAttackOptionsController?.Close();
}
