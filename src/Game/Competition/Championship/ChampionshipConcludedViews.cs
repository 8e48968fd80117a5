using System.Globalization;
using Harbinet.Economy;
using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>Place, points and prize of the past week. Without them it says that the player took no part.</summary>
public sealed class ChampionshipFinalResulContainer : Component
{
    public SceneObject scoreGroup = null!, rankGroup = null!, notParticipated = null!, leaderboardButton = null!;
    public TextLabel rankText = null!, scoreText = null!, prizeText = null!;
    public Image nextGrade = null!, arrow = null!;
    public RectTransform paper = null!, prizeRibbon = null!, continueButton = null!;
    public Transform championshipLogo = null!;
    public Sunburst rays = null!;
    public Confetti confetti = null!;

    /// <summary>The panel's height; without a prize it needs less room below the figures.</summary>
    public const float WITH_PRIZE_SIZE = 860, WITHOUT_PRIZE_SIZE = 770;

    public float popDuration = 0.28f, waitTimeForRank = 0.3f, waitTimeForScore = 0.6f, waitTimeForPrizeRibbon = 0.9f;

    Action? leaderboardClicked, continueClicked;
    bool isCheerful;

    public bool HasPrize { get; private set; }

    public void Init(int rank, long coinPoints, LeagueChange gradesLeagueChange, RewardAmount[] rewardAmount,
        Action? onLeaderboardClicked, Action onContinueClicked, bool showLeaderboardButton)
    {
        (leaderboardClicked, continueClicked, HasPrize) = (onLeaderboardClicked, onContinueClicked, rewardAmount.Length > 0);
        var tookPart = rank != -1 && coinPoints != -1;
        isCheerful = HasPrize || gradesLeagueChange == LeagueChange.Promoted;
        rays.SceneObject.SetActive(isCheerful);
        rankGroup.SetActive(tookPart);
        scoreGroup.SetActive(tookPart);
        notParticipated.SetActive(!tookPart);
        rankText.Text = rank.ToString(CultureInfo.InvariantCulture);
        scoreText.Text = CoreEngineFormatter.FormatNumber(Math.Max(0, coinPoints));

        prizeRibbon.SceneObject.SetActive(HasPrize);
        prizeText.Text = Written(new(rewardAmount));
        leaderboardButton.SetActive(showLeaderboardButton);
        if (!showLeaderboardButton)
            continueButton.AnchorMin = continueButton.AnchorMin with { X = 0 };

        arrow.SceneObject.SetActive(gradesLeagueChange != LeagueChange.Mainteined);
        arrow.Sprite = Sprites.Get(gradesLeagueChange == LeagueChange.Promoted ? "championship/arrow-up" : "championship/arrow-down");
        nextGrade.Sprite = GradeSteps.After(gradesLeagueChange).Emblem();
        nextGrade.RectTransform.TweenAnchorPositionY(nextGrade.RectTransform.AnchoredPosition.Y + 8, 1)
            .SetEase(Ease.InOutSine).SetLoops(6, LoopType.Yoyo);
        paper.SizeDelta = paper.SizeDelta with { Y = HasPrize || !tookPart ? WITH_PRIZE_SIZE : WITHOUT_PRIZE_SIZE };
    }

    public void Pop()
    {
        SceneObject.SetActive(true);
        Transform.LocalScale = new Vector3(0.86f, 0.86f, 1);
        Transform.TweenScale(1, popDuration).SetEase(Ease.OutBack);
        Reveal(championshipLogo, 0);
        Reveal(rankGroup.Transform, waitTimeForRank);
        Reveal(scoreGroup.Transform, waitTimeForScore);
        Reveal(prizeRibbon, waitTimeForPrizeRibbon);
        if (!isCheerful)
            return;
        FXController.Instance?.PlaySound(SoundId.winningSound);
        rays.Swing();
        confetti.Burst(70);
    }

    public void Close() => SceneObject.SetActive(false);

    public void OnLeaderboardClicked() => leaderboardClicked?.Invoke();

    public void OnContinueClicked() => continueClicked?.Invoke();

    internal static string Written(PrizeContainer prizes) =>
        string.Join("  ",
            prizes.Prizes.Select(static prize => $"{prize.Text} <sprite name=\"{prize.RedeemableType.ToString().ToLowerInvariant()}\">"));

    static void Reveal(Transform part, double delay)
    {
        part.LocalScale = new Vector3(0, 0, 1);
        part.TweenScale(1, 0.24).SetDelay(delay).SetEase(Ease.OutBack);
    }
}

/// <summary>The group as the week left it.</summary>
public sealed class ChampionshipRecapLeaderboardPopup : Component
{
    public ChampionshipLeaderboardScroll leaderboardScroll = null!;
    public TextLabel dateInterval = null!;
    public SceneObject dateIntervalContainer = null!;
    public float popDuration = 0.28f, punchDuration = 0.2f;

    Action? continueClicked;

    public void Init(LeaderboardEntry[] leaderboardEntries, DateTime championshipEndDate, Action onContinueClicked)
    {
        continueClicked = onContinueClicked;
        SceneObject.SetActive(true);
        leaderboardScroll.Init(leaderboardEntries, GradeSteps.Own.NumPromotions, GradeSteps.Own.NumRelegations, withProfileButton: false);
        dateIntervalContainer.SetActive(championshipEndDate != DateTime.MinValue);
        if (championshipEndDate != DateTime.MinValue)
            dateInterval.Text = $"{Day(championshipEndDate.AddDays(-7))} - {Day(championshipEndDate)}";
    }

    public void Pop()
    {
        Transform.LocalScale = new Vector3(0.86f, 0.86f, 1);
        new Sequence().Append(Transform.TweenScale(1, popDuration).SetEase(Ease.OutBack))
            .Append(Transform.TweenPunchScale(new Vector3(0.04f, 0.04f, 0), punchDuration, vibrations: 0, elasticity: 0)).SetTarget(this);
    }

    public void Close() => SceneObject.SetActive(false);

    public void OnContinueClicked() => continueClicked?.Invoke();

    static string Day(DateTime date) => date.ToString("d/MM", CultureInfo.InvariantCulture);
}

/// <summary>The old emblem goes, the new one comes.</summary>
public sealed class ChampionshipGradeAnimationPopup : Component
{
    const string PROMOTED_KEY = "promoted_subtitle", DEMOTED_KEY = "demoted_subtitle", STABLE_KEY = "stable_subtitle";
    const string CONTINUE_KEY = "continue", PRIZE_KEY = "obtain_semicolon";

    public Image ribbon = null!, previousShield = null!, newShield = null!;
    public TextLabel ribbonText = null!, subtitle = null!, continueText = null!;
    public SceneObject leftTrumpet = null!, rightTrumpet = null!, rays = null!;
    public Button continueButton = null!;
    public float ribbonAnimationDuration = 0.4f, subtitleAnimationDuration = 0.4f, subtitleFadeDuration = 0.3f,
        trumpetActivateDuration = 0.5f;
    public float victoryGradeAnimationDuration = 1.3f, defeatGradeAnimationDuration = 1, stableGradeAnimationDuration = 0.7f;

    Action? continueClicked;

    public PrizeContainer PrizeContainer { get; private set; } = new([]);

    public void Init(UserGradeConfig.Grade newGrade, LeagueChange leagueChange, Action onContinueClicked, PrizeContainer prizeContainer)
    {
        (continueClicked, PrizeContainer) = (onContinueClicked, prizeContainer);
        Play(GradeSteps.Own, newGrade, leagueChange);
    }

    public void OnContinueButtonPressed()
    {
        continueButton.Interactable = false;
        continueClicked?.Invoke();
    }

    public void TestVictory() => Test(5, LeagueChange.Promoted);
    public void TestStable() => Test(4, LeagueChange.Mainteined);
    public void TestLoss() => Test(3, LeagueChange.Relegated);

    void Test(int newGrade, LeagueChange change)
    {
        var grades = ServiceLocator.UserGradeChampionshipDataHandler.GradesConfig!;
        Play(grades[4], grades[newGrade], change);
    }

    void Play(UserGradeConfig.Grade oldGrade, UserGradeConfig.Grade newGrade, LeagueChange change)
    {
        var (color, key, duration) = change switch
        {
            LeagueChange.Promoted => ("coral", PROMOTED_KEY, victoryGradeAnimationDuration),
            LeagueChange.Relegated => ("dark", DEMOTED_KEY, defeatGradeAnimationDuration),
            _ => ("teal", STABLE_KEY, stableGradeAnimationDuration),
        };
        leftTrumpet.SetActive(false);
        rightTrumpet.SetActive(false);
        rays.SetActive(change == LeagueChange.Promoted);
        continueButton.SceneObject.SetActive(false);
        (ribbon.Sprite, ribbonText.Text) =
            (Sprites.Get($"ui/ribbon-{color}"), $"championship_{change.ToString().ToLowerInvariant()}".GetLocalization());
        (previousShield.Sprite, newShield.Sprite) = (oldGrade.Emblem(), newGrade.Emblem());
        (previousShield.Transform.LocalScale, newShield.Transform.LocalScale) = (Vector3.One, new Vector3(0, 0, 1));
        subtitle.Text = key.GetLocalization($"<color=#{ColorOf(newGrade)}>{newGrade.LocalizationKey.GetLocalization()}</color>");
        subtitle.Color = Color.White.WithAlpha(0);
        ribbon.Transform.LocalScale = new Vector3(0, 1, 1);
        FXController.Instance?.PlaySound(change == LeagueChange.Promoted ? SoundId.promotion
            : change == LeagueChange.Relegated ? SoundId.relegation : SoundId.showDeclaration);

        new Sequence()
            .Append(ribbon.Transform.TweenScale(1, ribbonAnimationDuration).SetEase(Ease.OutBack))
            .Append(previousShield.Transform.TweenScale(new Vector3(0, 0, 1), 0.24).SetEase(Ease.InBack))
            .Append(newShield.Transform.TweenScale(1, 0.36).SetEase(Ease.OutBack))
            .InsertCallback(ribbonAnimationDuration + trumpetActivateDuration, () => ShowTrumpets(change))
            .Insert(ribbonAnimationDuration + duration, subtitle.TweenFade(1, subtitleFadeDuration))
            .InsertCallback(ribbonAnimationDuration + duration + subtitleAnimationDuration, ShowContinue)
            .SetTarget(this);
    }

    void ShowTrumpets(LeagueChange change)
    {
        foreach (var trumpet in change == LeagueChange.Promoted ? new[] { leftTrumpet, rightTrumpet } : [])
        {
            trumpet.SetActive(true);
            var place = trumpet.RectTransform!.AnchoredPosition;
            trumpet.RectTransform.AnchoredPosition = place with { X = place.X * 2 };
            trumpet.RectTransform.TweenAnchorPosition(place, 0.36).SetEase(Ease.OutBack);
        }
    }

    void ShowContinue()
    {
        continueText.Text = PrizeContainer.Prizes.Count > 0
            ? $"{PRIZE_KEY.GetLocalization()} {ChampionshipFinalResulContainer.Written(PrizeContainer)}"
            : CONTINUE_KEY.GetLocalization();
        continueButton.SceneObject.SetActive(true);
        continueButton.Interactable = true;
        continueButton.Transform.TweenPunchScale(new Vector3(0.15f), 0.2, 0, 0).SetEase(Ease.OutBack);
    }

    static string ColorOf(UserGradeConfig.Grade grade) =>
        ServiceLocator.IRankingsConfig.GraphicOf(grade.id)?.RankingColor.ToHex() ?? "FFFFFFFF";
}
