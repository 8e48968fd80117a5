using Harbinet.Club;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>A tower that acts in a lesson: it shows what it is told, whatever the war is like.</summary>
public sealed class ClubWarTowerTutorial : ClubWarTower
{
    const float FadeSeconds = 0.5f;

    public SceneObject? timerObj, arrow, lockedObj;
    public TimerController? timer;
    public TextLabel? timerText;

    readonly Dictionary<Graphic, Colors> _graphics = [];
    ClubLogoData? _opponentClubLogoData;
    int _shieldScore;

    /// <summary>Between two steps it becomes blank again.</summary>
    public bool IsResettable { get; set; } = true;

    public Button TowerButton => towerButton;

    public override bool Interactable
    {
        set => towerButton.Interactable = value;
    }

    public void SetDataModel(IClubWarDataModel dataModel) => DataModel = dataModel;

    public void SetCanvasLayer(ClubLogoData opponentClubLogoData)
    {
        _opponentClubLogoData = opponentClubLogoData;
        foreach (var graphic in SceneObject.GetComponentsInChildren<Graphic>(includeInactive: true))
            _graphics[graphic] = new(graphic.Color);
    }

    public void SetEnabled(bool enabled, bool withAnimation)
    {
        foreach (var (graphic, colors) in _graphics)
        {
            if (!graphic.IsPresent())
                continue;
            var (from, to) = enabled ? (colors.Disabled, colors.Normal) : (colors.Normal, colors.Disabled);
            Tweens.Kill(graphic);
            graphic.Color = withAnimation ? from : to;
            if (withAnimation)
                graphic.TweenColor(to, FadeSeconds);
        }
    }

    /// <param name="owned">By the player's club, or else by the one that the lesson has made up.</param>
    public void SetNewOwnershipAnimationOverride(bool owned)
    {
        SetNewOwnershipAnimation(null).Forget();
        ShowFlags(owned ? 1 : -1);
        ownerClubIcon?.SceneObject.SetActive(true);
        ownerClubIcon?.FillClub(owned ? ServiceLocator.ClubManager.clubData?.logo : _opponentClubLogoData, 0, "");
    }

    public void SetLock(bool locked) => lockedObj?.SetActive(locked);

    public void SetScore(int myScore, int theirScore, bool withAnimation)
    {
        Bind(myScore, theirScore, 0);
        UpdateScoresValue(myScore, theirScore, withAnimation, withAnimation);
    }

    public void SetNoOwnership()
    {
        if (DataModel.IsShadowWarEnabled)
            return;
        ownerClubIcon?.SceneObject.SetActive(false);
        ShowFlags(0);
    }

    public void StartTimer(DateTime date)
    {
        if (timerObj is null || timer is null || timerText is null)
            return;
        timerObj.SetActive(true);
        timer.Initialize(date, reset: true);
        timer.StartTimer(timerText);
    }

    public void StopTimer() => timerObj?.SetActive(false);

    public void TurnOffArrow() => arrow?.SetActive(false);

    public void SetShieldScore(int amount)
    {
        _shieldScore = amount;
        Bind(YourScore, OtherScore, amount);
        ShieldBoughtAnimation(amount).Forget();
    }

    public override void OnShieldScoreChanged(int previousShields, int newShields)
    {
        base.OnShieldScoreChanged(previousShields, newShields);
        UpdateShieldValue(_shieldScore);
    }

    void Bind(int myScore, int theirScore, int shields) =>
        Bind(new TowerClubWarSubScore(0, myScore, theirScore, 0) { clubShields = shields });

    /// <summary>How something looks by day and in the shade.</summary>
    readonly record struct Colors(Color Normal)
    {
        public Color Disabled => new(Darker(Normal.R), Darker(Normal.G), Darker(Normal.B), Normal.A);

        static float Darker(float channel) => MathF.Max(0, channel - 0.5f);
    }
}
