using System.Globalization;
using Harbinet.ClubWarTower.V2;
using Harbinet.TowerClubWar.Server;
using R3;
using Zivazo.CurrencyAnimation;

namespace Harbinet.ClubWarTower;

/// <summary>Which tower is to be attacked, and with what. The popup knows no server: it is given the attack.</summary>
public sealed class AttackTowerSceneContext : ISceneContext
{
    /// <summary>0 to 3.</summary>
    public int TowerIndex { get; init; }

    public long OwnedSwords { get; init; }

    /// <summary>Where the slider begins.</summary>
    public long StartingSwords { get; init; }

    public bool CanChangeSwordAmount { get; init; } = true;

    /// <summary>Gets the number of swords.</summary>
    public required Func<int, Task> AttackTask { get; init; }

    public required IClubWarDataModel DataModel { get; init; }

    /// <summary>The side on which it stands, translated.</summary>
    public string TowerCardinalName { get; init; } = "";

    public bool HideSwords { get; init; } = true;
    public bool HideFox { get; init; } = true;
    public Action? BuySwords { get; init; }

    /// <summary>What the counter shows in place of the player's swords.</summary>
    public long? ForceSwordNumber { get; init; }
}

/// <summary>Chooses how many swords are thrown at a tower, and shows what that would change.</summary>
public sealed class AttackTowerSceneController : PopupSceneController
{
    public const string SceneName = "ClubWarAttackTowerPopup";

    const string FoxPhrase = "cw_tutorial_balloon_base_3", ChosenSwords = "swords";

    static readonly string[] _directionToLetterMap = ["west_card", "south_card", "east_card", "north_card"];

    public ClubWarTower tower = null!;
    public TextLabel titleText = null!, descriptionText = null!, balloonText = null!, cardinalText = null!, buttonText = null!,
        outcomeText = null!;

    /// <summary>Both clubs' swords on the tower after the attack.</summary>
    public TowerScorePair nextScore = null!;

    public Slider slider = null!;
    public Button attackButton = null!, leftButton = null!, rightButton = null!, buySwordsButton = null!;
    public SceneObject timerContainer = null!, swordsContainer = null!;
    public TimerController timerController = null!;
    public ClubWarTowerFoxController foxController = null!;
    public CurrencyPoint swordsCurrencyPoint = null!;
    public SceneObject[] thrownSwords = [];

    IDisposable? _subscription;
    AttackTowerSceneContext? context;
    int _towerIndex;

    /// <summary>Halves go to the even number.</summary>
    int Amount => (int)MathF.Round(slider.Value);

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is not AttackTowerSceneContext attack)
            return;
        (context, _towerIndex) = (attack, attack.TowerIndex);
        var score = attack.DataModel.SubScores[_towerIndex];
        titleText.Text = "cw_attack_tower_popup_title".GetLocalization(attack.TowerCardinalName);
        descriptionText.Text = "cw_attack_tower_popup_description".GetLocalization(attack.TowerCardinalName);
        cardinalText.Text = _directionToLetterMap[_towerIndex].GetLocalization();
        tower.Init(attack.DataModel, null, null, _towerIndex, score);
        SetUpSlider(attack);
        UpdateUi(score);
        if (attack.DataModel is ClubWarDataModel model)
        {
            _subscription?.Dispose();
            _subscription = model.GetObservableData(isLoadingVisible: false, startLoad: false)
                .Subscribe(data => UpdateUi(data.subScores[_towerIndex]));
        }

        attackButton.OnClick.RemoveListener(Attack);
        attackButton.OnClick.AddListener(Attack);
        CountDown(attack.DataModel);
        foxController.SceneObject.SetActive(!attack.HideFox);
        if (!attack.HideFox)
        {
            foxController.SetFoxAnimation(ClubWarTowerFoxController.FoxStatus.Happy);
            foxController.ShowFox(FoxPhrase, localize: true, delay: 0.4f, forcePop: true);
        }

        swordsContainer.SetActive(!attack.HideSwords);
        buySwordsButton.SceneObject.SetActive(attack.BuySwords is not null);
        if (attack.BuySwords is { } buy)
            buySwordsButton.OnClick.AddListener(buy);
        if (attack.ForceSwordNumber is { } shown)
        {
            swordsCurrencyPoint.initializeAmount = false;
            swordsCurrencyPoint.CurrentAmount = shown;
        }
    }

    /// <param name="score">The tower's present score; without it the forecast stays.</param>
    public void OnSliderValueChanged(float value, ISubScore? score = null)
    {
        var amount = (int)MathF.Round(value);
        SetBalloonAmount(amount);
        if (score is not null)
            Forecast(amount, score);
        buttonText.Text = $"<nobr>{"emoji_use_text".GetLocalization()} <sprite=17> {CoreEngineFormatter.FormatNumber(amount)}";
        foreach (var (index, sword) in thrownSwords.Index())
            sword.SetActive(index < amount);
    }

    public void SetBalloonAmount(long amount) => balloonText.Text = amount.ToString(CultureInfo.InvariantCulture);

    public void AddOneSword()
    {
        if (Amount < slider.MaxValue)
            slider.Value = Amount + 1;
    }

    public void RemoveOneSword()
    {
        if (Amount > slider.MinValue)
            slider.Value = Amount - 1;
    }

    public void UpdateUi(ISubScore score)
    {
        tower.SetOldTowerScore(score);
        tower.SetOwnership(newOwnership: true);
        OnSliderValueChanged(slider.Value, score);
    }

    /// <summary>The attack leads away by itself. One that fails says so, and can be tried again.</summary>
    public async Task WaitTaskAndNavigateBack(Task attack)
    {
        attackButton.Interactable = false;
        try
        {
            await attack;
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("cw_attack_failed", ToastType.Error);
            if (this.IsPresent())
                attackButton.Interactable = true;
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _subscription?.Dispose();
    }

    void Attack() => WaitTaskAndNavigateBack(context!.AttackTask(Amount)).Forget();

    void SetUpSlider(AttackTowerSceneContext attack)
    {
        var draft = ScenesOmnibus.GetDraft(SceneName);
        slider.OnValueChanged.RemoveAllListeners();
        (slider.MaxValue, slider.MinValue) = (Math.Max(1, attack.OwnedSwords), 1);
        slider.Value =
            draft.TryGetValue(ChosenSwords, out var chosen) ? int.Parse(chosen, CultureInfo.InvariantCulture) : attack.StartingSwords;
        slider.OnValueChanged.AddListener(value =>
        {
            draft[ChosenSwords] = Amount.ToString(CultureInfo.InvariantCulture);
            OnSliderValueChanged(value, tower.TowerScore);
        });
        slider.Interactable = leftButton.Interactable = rightButton.Interactable = attack.CanChangeSwordAmount;
    }

    /// <summary>Swords that break shields don't score.</summary>
    void Forecast(int amount, ISubScore score)
    {
        var after = score.ClubSubScore + Math.Max(0, amount - score.EnemyShields);
        nextScore.Show(after, score.EnemySubScore);
        var (was, will) = (score.ClubSubScore.CompareTo(score.EnemySubScore), after.CompareTo(score.EnemySubScore));
        var forecast = will switch
        {
            > 0 when was > 0 => "cw_forecast_kept",
            > 0 => "cw_forecast_taken",
            0 => "cw_forecast_tie",
            _ => "cw_forecast_behind",
        };
        outcomeText.Text = forecast.GetLocalization();
        outcomeText.Color = will > 0 ? Theme.Gain : Theme.Muted;
    }

    /// <summary>A lesson's battles have no end. Others may end while the player looks at the price of swords.</summary>
    void CountDown(IClubWarDataModel war)
    {
        var end = war.WarEndBattlesDate;
        // The special tower closes with the happy hour, mostly before the battles end. It may have closed while
        // another popup lay over this one.
        var closing = war.IsHappyHour ? war.NextHappyHourSwitch : ServiceLocator.NowProvider.UtcNow;
        if (_towerIndex == TowerClubWarResponse.SpecialTower && closing < end)
            (end, timerController.preTimerSentence) = (closing, "club_war_happy_hour");
        timerContainer.SetActive(end != default);
        if (end == default)
            return;
        timerController.CountDownTo(end);
        LeaveAt(end);
    }
}
