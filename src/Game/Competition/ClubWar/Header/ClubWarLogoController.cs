using System.Globalization;
using Harbinet.Club;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The two clubs face each other, each with its score on a banner. It also shows how they meet.</summary>
public class ClubWarLogoController : Component
{
    /// <summary>In the draw of an enemy, the crests also run through all leagues.</summary>
    const int LastLeague = 4;

    public SceneObject containerCanvas = null!;

    /// <summary>Moves down from its place for the meeting.</summary>
    public RectTransform containerTransform = null!;

    public RectTransform yourBandiera = null!, otherBandiera = null!;
    public ClubWarIconFiller yourClub = null!, otherClub = null!, otherClubNotFound = null!;
    public TextLabel yourClubScore = null!, yourClubName = null!, otherClubName = null!;
    public TextLabel? otherClubScore;
    public SceneObject? computerSign;
    public float clubInitialScale = 2.6f, clubScaleDuration = 0.3f, finalIconsScale = 1;
    public float matchmakingMovementDuration = 0.9f, otherClubFindDuration = 2.4f;
    public float scoresPopDuration = 0.2f, scoresPopAmount = 0.3f, scoresFakeUpdateDuration = 0.2f;

    (int Shape, int Background, int Symbol, int League) shown;
    bool isMeeting;

    public IClubWarDataModel DataModel { get; private set; } = null!;

    /// <summary>How far below its place it stands while the clubs meet. Across, it has a column of its own and stays there.</summary>
    static float matchmakingPosition => ScreenShape.IsLandscape ? 0 : -420;

    public void Init(IClubWarDataModel dataModel)
    {
        DataModel = dataModel;
        // A club that came too late for the war is not in its record.
        var (logo, stars, name) = dataModel.PlayerClubData is { Id.Length: > 0 } own ? (own.ClubLogo, own.Stars, own.ClubName)
            : ServiceLocator.ClubManager.clubData is { } club ? (club.logo, club.xr_stars, club.name) : (null, 0, "");
        yourClub.FillClub(logo, stars, name);
        yourClubName.Text = name.EscapeMarkup();

        var enemy = Enemy;
        otherClubNotFound.SceneObject.SetActive(enemy is null);
        otherClub.SceneObject.SetActive(enemy is not null);
        computerSign?.SetActive(enemy is not null && Competition.Rival.Is(enemy.Id));
        if (enemy is null)
            return;
        otherClub.FillClub(enemy.ClubLogo, enemy.Stars, "");
        otherClubName.Text = enemy.ClubName.EscapeMarkup();
        otherClubName.SceneObject.SetActive(true);
    }

    /// <summary>As the war stood before the player's last attack.</summary>
    public void SetOldScores()
    {
        var (your, other) = (0, 0);
        foreach (var (index, score) in DataModel.SubScores.Index())
        {
            var weight = index == DataModel.SubScores.Count - 1 ? 2 : 1;
            if (score.BeforeLastBattleScore > score.EnemySubScore)
                your += weight;
            else if (score.BeforeLastBattleScore < score.EnemySubScore)
                other += weight;
        }

        UpdateScoresText(your, other, animate: false);
    }

    public void SetNewScores() =>
        UpdateScoresText(
            DataModel.PlayerWarScore, DataModel.EnemyWarScore,
            animate: IsAnotherScore(yourClubScore, DataModel.PlayerWarScore) || IsAnotherScore(otherClubScore, DataModel.EnemyWarScore));

    public void UpdateScoresText(int yourScore, int otherScore, bool animate)
    {
        Write(yourClubScore, yourScore);
        Write(otherClubScore, otherScore);
        if (!animate)
            return;
        PopScores(1, yourClubScore.Transform);
        if (otherClubScore is not null)
            PopScores(1, otherClubScore.Transform);
    }

    /// <summary>The banners whose numbers have changed turn over.</summary>
    public void UpdateFakeScoreAnimation()
    {
        if (IsAnotherScore(yourClubScore, DataModel.PlayerWarScore))
            PopScoreHorizontal(yourBandiera.LocalScale.X, yourBandiera, DataModel.PlayerWarScore, yourClubScore);
        if (!DataModel.IsShadowWarEnabled && IsAnotherScore(otherClubScore, DataModel.EnemyWarScore))
            PopScoreHorizontal(otherBandiera.LocalScale.X, otherBandiera, DataModel.EnemyWarScore, otherClubScore!);
    }

    public void PopScoreHorizontal(float initialScale, RectTransform banner, int newScore, TextLabel text)
    {
        Tweens.Kill(banner);
        banner.LocalScale = new Vector3(initialScale);
        Turn(0, Ease.InQuad).OnComplete(() =>
        {
            if (!text.IsPresent())
                return;
            Write(text, newScore);
            Turn(1, Ease.OutBack);
        });

        Tween Turn(float width, Ease ease) => banner.TweenScale(new Vector3(width, 1, 1), scoresFakeUpdateDuration).SetEase(ease);
    }

    public void PopScores(float initialScale, Transform text)
    {
        Tweens.Kill(text);
        text.LocalScale = new Vector3(initialScale);
        text.DOPunchScaleExtension(scoresPopAmount, scoresPopDuration, Ease.OutBack);
    }

    public void SetIconsMatchmaking()
    {
        isMeeting = true;
        Tweens.Kill(containerTransform);
        containerTransform.AnchoredPosition = new Vector2(0, matchmakingPosition);
    }

    /// <summary>The window was turned.</summary>
    public void MeetAgain()
    {
        if (isMeeting)
            SetIconsMatchmaking();
    }

    public void SetIconsVisible()
    {
        isMeeting = false;
        Tweens.Kill(containerTransform);
        containerTransform.AnchoredPosition = containerTransform.AnchoredPosition with { Y = 0 };
        foreach (var icon in (ClubWarIconFiller[])[yourClub, otherClub, otherClubNotFound])
        {
            Tweens.Kill(icon.canvasGroup);
            icon.canvasGroup.Alpha = 1;
            Tweens.Kill(icon.iconTransform);
            icon.iconTransform.LocalScale = new Vector3(finalIconsScale);
        }
    }

    public Task MoveClubIconsInPlace()
    {
        isMeeting = false;
        Tweens.Kill(containerTransform);
        containerTransform.TweenAnchorPositionY(0, matchmakingMovementDuration).SetEase(Ease.InOutCubic);
        return Frames.Delay(matchmakingMovementDuration, this);
    }

    /// <summary>Lifts the clubs above the dark veil of an attack.</summary>
    public void EnhanceIconContainer(bool enhance)
    {
        if (enhance)
            containerCanvas.Raise(WarMotion.LitOrder);
        else
            containerCanvas.Lower();
    }

    public void HideLogos()
    {
        foreach (var icon in (ClubWarIconFiller[])[yourClub, otherClub, otherClubNotFound])
        {
            icon.iconTransform.LocalScale = new Vector3(clubInitialScale);
            icon.HideIcon();
        }

        // The rival's name would give the draw away.
        otherClubName.SceneObject.SetActive(false);
        computerSign?.SetActive(false);
    }

    /// <summary>Both clubs come, and the enemy's crest is drawn from all there are. Ends when it stands still.</summary>
    public async Task StartMatchmakingSuccess()
    {
        otherClubName.SceneObject.SetActive(false);
        otherClubNotFound.SceneObject.SetActive(false);
        otherClub.SceneObject.SetActive(true);
        computerSign?.SetActive(false);
        SetIconsMatchmaking();
        await Frames.Delay(0.5, this);
        Reveal(yourClub);
        await Frames.Delay(1, this);
        Reveal(otherClub);
        await Frames.Delay(clubScaleDuration, this);
        TweenOtherClubLogo();
        await Frames.Delay(otherClubFindDuration, this);
    }

    public async Task StartMatchmakingFailed()
    {
        otherClubName.SceneObject.SetActive(false);
        otherClub.SceneObject.SetActive(false);
        computerSign?.SetActive(false);
        otherClubNotFound.SceneObject.SetActive(true);
        SetIconsMatchmaking();
        await Frames.Delay(0.5, this);
        Reveal(yourClub);
        await Frames.Delay(1, this);
        Reveal(otherClubNotFound);
        await Frames.Delay(clubScaleDuration, this);
    }

    /// <summary>Runs through all parts of crests in the first half of the time, and on to the enemy's in the second.</summary>
    public void TweenOtherClubLogo()
    {
        var (enemy, half) = (Enemy, otherClubFindDuration * 0.5);
        var target = enemy?.ClubLogo ?? new ClubLogoData(0, 0, 0);
        var parts = ServiceLocator.ClubsIconsController.ConfigOrPackaged;
        Spin(parts.shapes.Length - 1, parts.backgrounds.Length - 1, parts.symbols.Length - 1, LastLeague, 0, Ease.Linear);
        Spin(target.shape, target.background, target.symbol, target.league, half, Ease.OutQuad).OnComplete(() =>
        {
            var (stars, name) = (enemy?.Stars ?? 0, enemy?.ClubName ?? "");
            otherClubName.SceneObject.SetActive(true);
            computerSign?.SetActive(enemy is not null && Competition.Rival.Is(enemy.Id));
            otherClub.FillClub(target, stars, name);
            otherClub.PopIcon(finalIconsScale, 0.2f, 0.2f);
            otherClub.FillName(name, pop: true);
            FXController.Instance?.PlaySound(SoundId.emblemLands);
        });

        Tween Spin(int shape, int background, int symbol, int league, double delay, Ease ease)
        {
            Step(() => shown.Shape, value => shown.Shape = value, shape);
            Step(() => shown.Background, value => shown.Background = value, background);
            Step(() => shown.Symbol, value => shown.Symbol = value, symbol);
            return Step(() => shown.League, value => shown.League = value, league);

            Tween Step(Func<int> get, Action<int> set, int end) => Tweens.To(get, value =>
            {
                if (value == get())
                    return;
                set(value);
                otherClub.FillClub(shown.Shape, shown.Background, shown.Symbol, shown.League, enemy?.Stars ?? 0, "");
            }, end, half).SetDelay(delay).SetEase(ease).SetTarget(otherClub);
        }
    }

    /// <summary>The record always holds an enemy; one without an id isn't there yet.</summary>
    ITowerClubWarClubData? Enemy => DataModel.EnemyClubData is { Id.Length: > 0 } enemy ? enemy : null;

    static bool IsAnotherScore(TextLabel? text, int score) =>
        int.TryParse(text?.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var shown) && shown != score;

    static void Write(TextLabel? text, int score) => text?.Text = score.ToString(CultureInfo.InvariantCulture);

    void Reveal(ClubWarIconFiller icon)
    {
        icon.RevealIcon(clubInitialScale, finalIconsScale, clubScaleDuration, Ease.InQuad);
        FXController.Instance?.PlaySound(SoundId.emblemLands);
    }
}
