using System.Collections;
using System.Globalization;
using Harbinet.Club;
using Harbinet.Competition;
using static Harbinet.Events.HeaderData;

namespace Harbinet.Events;

/// <summary>A club at its place, and its horse as far along the lane as the leader's score allows.</summary>
public partial class OpponentViewCell : HorseRaceViewCell
{
    const float SmallStepTime = 0.1f;

    public static readonly Color Rising = Color.Hex("4FD08A"), Falling = Color.Hex("FA8066");

    public BackgroundScroller backgroundLow = null!, backgroundHigh = null!;

    /// <summary>Seconds in which the horse reaches its new place.</summary>
    public float scrollingSpeed = 0.35f;

    /// <summary>Seconds in which the whole picture goes by.</summary>
    public float scrollingTimeLow = 4, scrollingTimeHigh = 8;

    /// <summary>How the lane comes into motion.</summary>
    public float initialScrollingTime = 2, initialStepAmountLow = 0.1f, initialStepAmountHigh = 0.05f;

    /// <summary>How far a single feeding moves the lane.</summary>
    public float smallStepHigh = 0.003f, smallStepLow = 0.006f;

    public ClubIconFiller clubIcon = null!;
    public TextLabel rankText = null!, clubName = null!;
    public SceneObject leftBalloon = null!, rightBalloon = null!, computerSign = null!;
    public TextLabel leftBalloonText = null!, rightBalloonText = null!;
    public Image arrowImage = null!, labelGround = null!;

    /// <summary>Body and tail.</summary>
    public Image[] leftBalloonImage = [], rightBalloonImage = [];

    /// <summary>The way from no point to the leader's score, and the horse's place on it.</summary>
    public RectTransform referRect = null!, instantiationSocket = null!;

    public float templateScaleFactor = 1;
    public Color promotionColor = Color.White, defaultColor = Color.White, ownColor = Color.White;

    protected int currentScore, maxScore;
    OpponentData? data;
    HorseTemplateController? horse;
    Tween? lowLoop, highLoop, lowInitial, highInitial;
    float lowAmount, highAmount;
    bool _initial;

    public virtual bool IsMyClub => false;

    public OpponentData? Data => data;

    public int Score => data?.Entry.score ?? 0;

    bool IsScrolling => lowLoop is { IsPlaying: true } || highLoop is { IsPlaying: true }
        || lowInitial is { IsPlaying: true } || highInitial is { IsPlaying: true };

    public override void SetData(HorseRaceData row)
    {
        if (row is not OpponentData club)
            return;
        data = club;
        var (entry, isRival) = (club.Entry, Rival.Is(club.Entry.id));
        Name = entry.name;
        ShowCrest();
        ShowRank(club.Rank);
        backgroundLow.SetRank(entry.rank, bottom: true);
        backgroundHigh.SetRank(entry.rank, bottom: false);
        clubName.Text = entry.name;
        computerSign.SetActive(isRival);
        clubName.RectTransform.OffsetMin = clubName.RectTransform.OffsetMin with { Y = isRival || IsMyClub ? 66 : 30 };
        labelGround.Color = IsMyClub ? OwnGround : entry.rank % 2 == 0 ? EvenGround : OddGround;

        if (horse is null && club.RaceConfig?.HorseTemplate is { } template)
        {
            horse = template.Build(instantiationSocket).GetComponent<HorseTemplateController>()!;
            horse.Transform.LocalScale = new Vector3(templateScaleFactor, templateScaleFactor, 1);
            horse.Transform.LocalPosition = Vector3.Zero;
            (horse.horseAnimator.Controller, horse.horseAnimator.Speed) = (HorseMoves.Small, Chance.Between(0.8f, 1.25f));
            horse.horseAnimator.SetTrigger("Idle");
            horse.Transform.SetAsFirstSibling();
            LayoutRebuilder.ForceRebuildImmediate(referRect);
        }

        horse?.Color = ClubColors.Of(entry.logo);
        (currentScore, maxScore) = (club.Score, Math.Max(club.Score, club.MaxScore));
        ShowIndicator(club.Indicator);
        PlaceHorse(animated: false);
        ShowLane(backgroundLow, club.RaceConfig?.PlayerCellBackgroundBottom);
        ShowLane(backgroundHigh, club.RaceConfig?.PlayerCellBackgroundTop);
    }

    /// <param name="flag">Has no meaning.</param>
    public virtual void MoveStep(bool flag, int units)
    {
        currentScore += units;
        maxScore = Math.Max(maxScore, currentScore);
        PlaceHorse(animated: true);
        horse?.horseAnimator.ResetTrigger("Idle");
        horse?.horseAnimator.SetTrigger("Step");
        if (IsScrolling)
            return;
        (lowAmount, highAmount) = (backgroundLow.ScrollAmount, backgroundHigh.ScrollAmount);
        if (_initial)
        {
            _initial = false;
            highInitial = ScrollHigh(smallStepHigh, SmallStepTime).SetEase(Ease.InQuad);
            lowInitial = ScrollLow(smallStepLow, SmallStepTime).SetEase(Ease.InQuad);
            return;
        }

        highInitial = ScrollHigh(initialStepAmountHigh, initialScrollingTime).SetEase(Ease.InQuad)
            .OnComplete(() => highLoop = ScrollHigh(1, scrollingTimeHigh).SetEase(Ease.Linear).SetLoops(-1, LoopType.Incremental));
        lowInitial = ScrollLow(initialStepAmountLow, initialScrollingTime).SetEase(Ease.InQuad)
            .OnComplete(() => lowLoop = ScrollLow(1, scrollingTimeLow).SetEase(Ease.Linear).SetLoops(-1, LoopType.Incremental));
    }

    public void Stop()
    {
        _initial = true;
        if (IsScrolling)
            (backgroundLow.ScrollAmount, backgroundHigh.ScrollAmount) = (lowAmount, highAmount);
        lowLoop?.Kill();
        highLoop?.Kill();
        lowInitial?.Kill();
        highInitial?.Kill();
        horse?.horseAnimator.ResetTrigger("Step");
        horse?.horseAnimator.SetTrigger("Idle");
    }

    /// <param name="positive">Towards the first place.</param>
    public void IncreaseRank(bool positive) => ShowRank((data?.Rank ?? 0) + (positive ? -1 : 1));

    /// <summary>A computer's club has nothing to tell.</summary>
    public virtual void NavigateToClub()
    {
        if (data is { Entry: { } entry } && !Rival.Is(entry.id))
            ServiceLocator.ClubManager.Show(
                entry.id,
                static error =>
                {
                    ToastManager.ShowLocalized("RequestError", ToastType.Error);
                    ExceptionHandler.HandleException(error);
                });
    }

    protected virtual float GetTargetX() => maxScore == 0 ? -referRect.Width / 2 : PlaceOnWay();

    protected float PlaceOnWay() => referRect.Width * currentScore / maxScore - referRect.Width / 2;

    protected override void OnEnable()
    {
        if (data is not null)
            PlaceHorse(animated: false);
    }

    protected override void OnDisable()
    {
        // A list that is built anew takes the cell away for a moment only.
        Stop();
        _initial = false;
    }

    protected override void OnRectChanged()
    {
        if (data is null)
            return;
        LayoutRebuilder.ForceRebuildImmediate(referRect);
        PlaceHorse(animated: false);
    }

    /// <summary>Shows the club's crest in the league to which its place leads.</summary>
    void ShowCrest()
    {
        var (logo, step) = (data!.Entry.logo, data.Indicator switch { ArrowIndicatorType.Up => 1, ArrowIndicatorType.Down => -1, _ => 0 });
        if (logo is not null)
            clubIcon.FillClub(logo.shape, logo.background, logo.symbol, logo.league + step, data.Entry.xrStars);
    }

    void ShowRank(int rank) => rankText.Text = rank.ToString(CultureInfo.InvariantCulture);

    void ShowIndicator(ArrowIndicatorType indicator)
    {
        arrowImage.SceneObject.SetActive(indicator != ArrowIndicatorType.None);
        arrowImage.Transform.LocalRotation = (float)indicator;
        arrowImage.Color = indicator == ArrowIndicatorType.Down ? Falling : Rising;
        foreach (var part in leftBalloonImage.Concat(rightBalloonImage))
            part.Color = IsMyClub ? ownColor : indicator == ArrowIndicatorType.Up ? promotionColor : defaultColor;
    }

    void PlaceHorse(bool animated)
    {
        var target = GetTargetX();
        Tweens.Kill(instantiationSocket);
        if (animated)
            instantiationSocket.TweenAnchorPositionX(target, scrollingSpeed).SetEase(Ease.OutQuad);
        else
            instantiationSocket.AnchoredPosition = instantiationSocket.AnchoredPosition with { X = target };
        leftBalloonText.Text = rightBalloonText.Text = currentScore.ToString(CultureInfo.InvariantCulture);
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(ShowBalloon(target));
    }

    /// <summary>On the side where there is more room.</summary>
    IEnumerator ShowBalloon(float target)
    {
        yield return null;
        leftBalloon.SetActive(target >= 0);
        rightBalloon.SetActive(target < 0);
    }

    static void ShowLane(BackgroundScroller background, Sprite? picture)
    {
        if (picture is not null)
            foreach (var tile in background.GetComponentsInChildren<Image>())
                tile.Sprite = picture;
    }

    Tween ScrollLow(float way, float seconds) =>
        Tweens.To(() => lowAmount, value =>
        {
            lowAmount = value;
            backgroundLow.SetScroll(value - MathF.Floor(value));
        }, lowAmount + way, seconds).SetTarget(this);

    Tween ScrollHigh(float way, float seconds) =>
        Tweens.To(() => highAmount, value =>
        {
            highAmount = value;
            backgroundHigh.SetScroll(value - MathF.Floor(value));
        }, highAmount + way, seconds).SetTarget(this);
}

/// <summary>The player's own club. It moves while the player feeds, and tells when it has passed the club before it.</summary>
public sealed class PlayerViewCell : OpponentViewCell
{
    int _targetScore = PlayerData.NoTarget;
    Action? _onTakeOver;
    bool _takeOverDone;

    public override bool IsMyClub => true;

    public override void SetData(HorseRaceData row)
    {
        base.SetData(row);
        if (row is PlayerData own)
            (_targetScore, _onTakeOver, _takeOverDone) = (own.NextScore, own.OnTakeOver, false);
    }

    public override void MoveStep(bool flag, int units)
    {
        base.MoveStep(flag, units);
        TakeOver();
    }

    public void SetNewTargetScore(int score)
    {
        (_targetScore, _takeOverDone) = (score, false);
        TakeOver();
    }

    public override void NavigateToClub()
    {
        if (ServiceLocator.ClubManager.clubData is { } own)
            ServiceLocator.NavigationSystem.NavigateImmediate(
                ClubInfoPopup.SceneName, new ClubInfoPopupContext(own, isMyClub: true, canLeaveClub: false));
    }

    protected override float GetTargetX() => maxScore == 0 ? referRect.Width / 2 : PlaceOnWay();

    void TakeOver()
    {
        if (_takeOverDone || _targetScore >= currentScore)
            return;
        _takeOverDone = true;
        _onTakeOver?.Invoke();
    }
}
