using System.Globalization;
using Harbinet.Store.Backend;
using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.ClubWarTower;

/// <summary>The panel's buttons to attack and to the scores. Where towers are attacked by a tap there is none to attack.</summary>
public sealed class ClubWarBottomController : Component
{
    public const string eventEndKey = "event_will_end_in", attackTextKey = "tcw_tutorial_attack", gatherTextKey = "gather";

    public RectTransform? attackTransform;
    public RectTransform scoresTransform = null!;
    public Button? attackButton;
    public Button scoresButton = null!;

    /// <summary>One of the two is seen: what is missing, or what an attack costs.</summary>
    public TextLabel? gatherText, attackText;

    /// <summary>Lies over the attack button while no tower can be attacked.</summary>
    public SceneObject? attackButtonOverlay;

    public TextLabel? eventEndText;
    public float popDuration = 0.25f, popAmount = 0.1f;
    public float scoresShowDuration = 0.3f, scoresHideDuration = 0.2f, scoresShowPosition;

    Action? onAttackButtonClicked;

    public bool ScoresShown { get; private set; } = true;

    public IClubWarDataModel DataModel { get; private set; } = null!;

    public void Init(IClubWarDataModel dataModel, Action attackClicked)
    {
        (DataModel, onAttackButtonClicked) = (dataModel, attackClicked);
        eventEndText?.Text =
            eventEndKey.GetLocalization(dataModel.CampaignLastWarEndDate.ToString("dd/MM/yyyy", CultureInfo.CurrentCulture));
        SetTableCost();
    }

    public void SetTableCost()
    {
        if (DataModel.ClubWarTable is not { } table || attackText is null || gatherText is null)
            return;
        var missing = FundsController.GetMissingCurrencies(table);
        if (missing is [var first, ..])
            gatherText.Text = $"{gatherTextKey.GetLocalization()} {first.GetIcon()}";
        attackText.Text = $"{attackTextKey.GetLocalization()}<br>{table.AllCosts.ToValueIconString(" ")}";
        attackText.SceneObject.SetActive(missing.Length == 0);
        gatherText.SceneObject.SetActive(missing.Length > 0);
    }

    public void CheckAttackButtonActivation(ClubWarTower? tower) => ActivateAttackButton(tower);

    public void ActivateAttackButton(ClubWarTower? tower)
    {
        if (tower is null || !DataModel.CanAttackTower(tower.TowerIndex))
        {
            attackButtonOverlay?.SetActive(true);
            return;
        }

        if (attackTransform is null || attackButton is null)
            return;
        if (!attackButton.Interactable)
            PopButton(attackTransform);
        attackButton.Interactable = true;
        attackButtonOverlay?.SetActive(false);
    }

    public void ActivateAllButtons(ClubWarTower? towerSelected)
    {
        attackButtonOverlay?.SetActive(towerSelected is null);
        Activate(attackButton, attackTransform);
        Activate(scoresButton, scoresTransform);
    }

    public void DeactivateAttackButton() => attackButtonOverlay?.SetActive(true);

    public void FakeShowAttackButton(bool activate) => attackButtonOverlay?.SetActive(!activate);

    public void HideAttackButton() => attackButton?.SceneObject.SetActive(false);

    public void HideAllButtons()
    {
        HideAttackButton();
        scoresButton.SceneObject.SetActive(false);
    }

    public void PopButton(RectTransform button) => button.Pop(popAmount, popDuration);

    public void ShowScoresButton()
    {
        if (ScoresShown)
            return;
        Tweens.Kill(scoresTransform);
        ScoresShown = scoresButton.Interactable = true;
        scoresTransform.TweenAnchorPositionX(scoresShowPosition, scoresShowDuration).SetEase(Ease.OutBack);
    }

    /// <param name="onComplete">Not called for a button that is hidden already.</param>
    public void HideScoresButton(Action? onComplete = null)
    {
        if (!ScoresShown)
            return;
        Tweens.Kill(scoresTransform);
        ScoresShown = scoresButton.Interactable = false;
        scoresTransform.TweenAnchorPositionX(WarLook.WayOut, scoresHideDuration).SetEase(Ease.InCubic)
            .OnComplete(() => onComplete?.Invoke());
    }

    public void OnScoresClicked() => HideScoresButton(NavigateToScores);

    public void NavigateToScores() => ServiceLocator.NavigationSystem.EnqueueNavigation(
        DataModel.IsShadowWarEnabled ? ClubWarScoresPopupController.ShadowSceneName : ClubWarScoresPopupController.SceneName,
        new ClubWarSceneContext { DataModel = DataModel });

    public void OnAttackButtonClicked() => onAttackButtonClicked?.Invoke();

    protected override void OnEnable() => ClubWarPanelController.onTowerSelected += CheckAttackButtonActivation;

    protected override void OnDisable() => ClubWarPanelController.onTowerSelected -= CheckAttackButtonActivation;

    void Activate(Button? button, RectTransform? shown)
    {
        if (button is null || button.SceneObject.ActiveSelf)
            return;
        button.SceneObject.SetActive(true);
        if (shown is not null)
            PopButton(shown);
    }
}
