using System.Globalization;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The tower in the north. Outside happy hours it is grey and in chains, under the time until the next one.</summary>
public sealed class ClubWarTowerSpecial : ClubWarTower
{
    public const string TowerStillLockedKey = "club_war_special_tower_locked";
    public const string TowerActivationKey = "club_war_tower_special_tower_activation";

    static readonly string SpecialTowerFirstActivationPreferences = Preferences.Everywhere("ClubWarSpecialTowerSeen");

    /// <summary>Seconds for which the balloon stays.</summary>
    const double BalloonStay = 20;

    public SceneObject? yourBandierina, otherBandierina;
    public List<SceneObject> greyParts = [];
    public SceneObject scoresContainer = null!, chains = null!;
    public RectTransform timerTransform = null!, balloonTransform = null!;
    public TimerController timerController = null!;
    public TextLabel timerText = null!, balloonText = null!;
    public float balloonShowDuration = 0.25f, balloonPopAmount = 0.1f, balloonHideDuration = 0.15f;

    bool _locked;

    public bool Locked
    {
        get => _locked;
        set
        {
            _locked = value;
            if (value)
                balloonTransform.SceneObject.SetActive(false);
            chains.SetActive(value);
            scoresContainer.SetActive(true);
            timerTransform.SceneObject.SetActive(!GreyOutStatus);
            timerController.preTimerSentence = value ? "club_war_north_opens" : "club_war_happy_hour";
            StartTimer(DataModel.NextHappyHourSwitch);
            GreyOutTower(value);
        }
    }

    public override bool Interactable
    {
        set
        {
            towerButton.Interactable = value;
            if (GreyOutStatus)
                GreyOutTower(true);
        }
    }

    public override void Init(IClubWarDataModel model, Action<ClubWarTower>? clicked, RectTransform? socket, int index, ISubScore? score)
    {
        base.Init(model, clicked, socket, index, score);
        CheckNextTowerStatus();
    }

    public void StartTimer(DateTime activationDate)
    {
        // At the very moment of a switch the model still names it; the next look comes a second later, not at once and again and again.
        var soonest = ServiceLocator.NowProvider.UtcNow.AddSeconds(1);
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.Initialize(activationDate > soonest ? activationDate : soonest, reset: true);
        timerController.StartTimer(timerText);
        timerController.OnEndTimer.AddListener(CheckNextTowerStatus);
    }

    public void CheckNextTowerStatus()
    {
        if (DataModel.IsHappyHour)
            ActivateTower();
        else
            Locked = true;
    }

    /// <summary>The first time on this device that the player can fight for it, a balloon tells what has happened.</summary>
    public void ActivateTower()
    {
        Locked = false;
        if (!DataModel.HasSeenMatchmaking || GreyOutStatus || Preferences.HasKey(SpecialTowerFirstActivationPreferences))
            return;
        ShowBalloon();
        Preferences.SetInt(SpecialTowerFirstActivationPreferences, 1);
    }

    public override void GreyOutTower(bool isGrey)
    {
        foreach (var part in greyParts)
            part.SetActive(isGrey);
    }

    public override void OnTowerClicked()
    {
        if (Locked)
            ToastManager.Show(TowerStillLockedKey.GetLocalization(timerController.GetFormattedText().TrimEnd()), ToastType.Info);
        else
            Choose();
    }

    protected override void ShowFlags(int lead)
    {
        base.ShowFlags(lead);
        yourBandierina?.SetActive(lead > 0);
        otherBandierina?.SetActive(lead < 0);
    }

    public void ShowBalloon()
    {
        var language = CultureInfo.GetCultureInfo(ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName);
        balloonText.Text = TowerActivationKey.GetLocalization(DataModel.WarEndBattlesDate.ToLocalTime().ToString("dddd HH:mm", language));
        balloonTransform.SceneObject.SetActive(true);
        balloonTransform.Pop(balloonPopAmount, balloonShowDuration);
        HideBalloon();
    }

    /// <summary>After the time that it takes to read it.</summary>
    public void HideBalloon()
    {
        Tweens.Kill(balloonText);
        Tweens.Call(BalloonStay, () => balloonTransform.TweenScale(0, balloonHideDuration).SetEase(Ease.InBack)
            .OnComplete(() => balloonTransform.SceneObject.SetActive(false))).SetTarget(balloonText);
    }
}
