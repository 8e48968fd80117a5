using System.Collections;
using Harbinet.Club;
using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>What a race does to the club's league.</summary>
public enum RaceResut
{
    Win = 0,
    Lost = 1,
    Tie = 2,
}

public sealed record RaceLostPopupContext(Race? race, RaceResut raceResult) : IEndingContext
{
    /// <summary>What the player's part in the prize was; it has been collected.</summary>
    public RewardAmount[] Rewards { get; init; } = [];

    /// <summary>
    /// Unless a prize has closed the race already, leaving does, by whichever way: an open one would show its result again at once.
    /// </summary>
    public void OnLeft()
    {
        // The player has asked for nothing that could fail; an open race shows its result again.
        if (raceResult != RaceResut.Win && race is { CanRedeem: true })
            race.Redeem(null, static _ => { });
    }
}

/// <summary>Shows the club rise, stay or drop among the leagues.</summary>
public sealed class RaceLostPopup : PopupSceneController
{
    public const string SceneName = "ReindeerCompetitionLostPopup";

    const string downgradeKey = "horse_race_league_downgrade", stalemateKey = "horse_race_league_stalemate",
        upgradeKey = "horse_race_league_upgrade";
    const string compliments_key = "compliments_excl", not_bad_key = "not_bad", over_key = "race_is_over", pity_key = "race_lost_pity";
    const double TextFade = 0.8;

    public TextLabel explanationText = null!, congratulationsText = null!, yourClubName = null!, hintText = null!;

    /// <summary>The way on, which comes when everything has been seen.</summary>
    public Button backButtonImage = null!;

    public Image clubIconArrowPrevious = null!, clubIconArrowAfter = null!;

    /// <summary>For <see cref="prova"/> alone.</summary>
    public RaceResut result;

    public string divisionPrefix = "division_";
    public ClubIconFiller yourClubPrevious = null!, yourClubAfter = null!;
    public ClubIconFiller[] otherClubs = [];
    public CanvasGroup containerCanvasGroup = null!;
    public LeagueLadder mainAnimator = null!;

    readonly List<string> leagueMaterialKeys = [];
    Race? race;
    RaceLostPopupContext? data;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    bool IsInUpperHalf => race is null || race.CurrentPosition(Clubs.clubData?.id ?? "") * 2 <= race.GetLeaderboard().Count;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        BuildTranslations();
        data = context as RaceLostPopupContext;
        if (data is null)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }

        race = data.race;
        yourClubName.Text = Clubs.clubData?.name ?? "";
        var (league, stars, outcome) = (race?.LeagueConfig?.id ?? 0, Clubs.clubData?.xr_stars ?? 0, data.raceResult);
        ShowArrows(outcome);
        ShowOthers(league);

        var (next, explanation, congratulation) = outcome switch
        {
            RaceResut.Win => (Math.Min(league + 1, leagueMaterialKeys.Count - 1), upgradeKey, compliments_key),
            RaceResut.Lost => (Math.Max(league - 1, 0), downgradeKey, pity_key),
            RaceResut.Tie => (league, stalemateKey, IsInUpperHalf ? not_bad_key : over_key),
            _ => throw new ArgumentOutOfRangeException(nameof(context), outcome, "A race is won, lost or tied."),
        };
        explanationText.Text = explanation.GetLocalization(
            leagueMaterialKeys[next % leagueMaterialKeys.Count].GetLocalization().ToUpperInvariant());
        hintText.Text = $"{explanation}_hint".GetLocalization();
        congratulationsText.Text = congratulation.GetLocalization();
        var logo = Clubs.clubData?.logo;
        Draw(yourClubPrevious, logo, league, stars);
        Draw(yourClubAfter, logo, next, stars);
        // The club's crest is that of its new league everywhere from now on.
        if (logo is not null)
            Clubs.clubData!.logo = logo with { league = next };
        mainAnimator.Prepare(outcome, race?.CurrentPosition(Clubs.clubData?.id ?? "") ?? 0, data.Rewards);
        StartRoutine(DoAnimations(outcome switch { RaceResut.Win => "promoted", RaceResut.Lost => "demoted", _ => "tied" }));
    }

    public override BackButtonData GetBackCustomData() =>
        new(backButtonImage.SceneObject.ActiveSelf ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);

    public void NavigateBack() => Close();

    /// <summary>Shows the popup by itself.</summary>
    public void prova() => SetContext(new RaceLostPopupContext(null, result));

    /// <summary>The names of the leagues, by their ids.</summary>
    public void BuildTranslations()
    {
        leagueMaterialKeys.Clear();
        leagueMaterialKeys.AddRange(
            ServiceLocator.ClubsIconsController.ConfigOrPackaged.materialShapes.Select(league => divisionPrefix + league.leaguekey));
    }

    public IEnumerator DoAnimations(string trigger)
    {
        congratulationsText.TweenFade(1, TextFade);
        yield return new WaitForSeconds(1);
        mainAnimator.SetTrigger(trigger);
        yield return null;
        containerCanvasGroup.Alpha = 1;
        yield return new WaitForSeconds(LeagueLadder.Duration);
        explanationText.TweenFade(1, TextFade);
        hintText.TweenFade(1, TextFade);
        backButtonImage.SceneObject.SetActive(true);
        backButtonImage.Transform.LocalScale = new Vector3(0.8f, 0.8f, 1);
        backButtonImage.Transform.TweenScale(1, 0.28).SetEase(Ease.OutBack);
    }

    protected override void OnWakeUp()
    {
        backButtonImage.SceneObject.SetActive(false);
        explanationText.Color = explanationText.Color.WithAlpha(0);
        hintText.Color = hintText.Color.WithAlpha(0);
        congratulationsText.Color = congratulationsText.Color.WithAlpha(0);
        containerCanvasGroup.Alpha = 0;
    }

    static void Draw(ClubIconFiller crest, ClubLogoData? logo, int league, int stars) =>
        crest.FillClub(logo is null ? new(league: league) : logo with { league = league }, stars);

    void ShowArrows(RaceResut outcome)
    {
        foreach (var arrow in (Image[])[clubIconArrowPrevious, clubIconArrowAfter])
        {
            arrow.SceneObject.SetActive(outcome != RaceResut.Tie);
            arrow.Transform.LocalRotation = outcome == RaceResut.Win ? 0 : 180;
            arrow.Color = outcome == RaceResut.Win ? OpponentViewCell.Rising : OpponentViewCell.Falling;
        }
    }

    /// <summary>The other crests belong to nobody: their parts are drawn by chance.</summary>
    void ShowOthers(int league)
    {
        var parts = ServiceLocator.ClubsIconsController.ConfigOrPackaged;
        foreach (var crest in otherClubs)
            crest.FillClub(Chance.Shared.Next(parts.shapes.Length - 1), Chance.Shared.Next(parts.backgrounds.Length - 1),
                Chance.Shared.Next(parts.symbols.Length - 1), league, 0);
    }
}
