using Harbinet.Economy;
using Harbinet.Foundation;
using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>Opens the result of a past week on the home.</summary>
public sealed class ChampionshipConcludedAuthority : Authority, IEntryPointHandler<EnterPanel>, IEntryPointHandler<CloseHomePopup>
{
    public override float Priority => AuthorityPriority.ChampionshipConcluded;

    public static bool IsDue => ServiceLocator.UserGradeChampionshipDataHandler.StateData is UnplayedData or ConcludedData;

    public AuthorityDirective Execute(EnterPanel entryPoint) => Check();

    public AuthorityDirective Execute(CloseHomePopup entryPoint) => Check();

    static AuthorityDirective Check()
    {
        if (!IsDue)
            return AuthorityDirective.Continue;
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChampionshipConcludedPopupSceneController.SceneName);
        return AuthorityDirective.Break;
    }
}

/// <summary>Leads from the result to the new grade, which the server then makes true. Until that, there is no way back.</summary>
public sealed class ChampionshipConcludedPopupSceneController : PopupSceneController
{
    public const string SceneName = "ChampionshipConcludedPopup";

    /// <summary>How long the gains take into the bar.</summary>
    const double GainsTime = 1.8;

    public ChampionshipFinalResulContainer championshipFinalResulContainer = null!;
    public ChampionshipRecapLeaderboardPopup championshipRecapLeaderboardPopup = null!;
    public ChampionshipGradeAnimationPopup championshipGradeAnimationPopup = null!;

    LeaderboardEntry[] PreviousChampionshipLeaderboard = [];
    DateTime PreviousChampionshipEndDate;
    PrizeContainer Prize = new([]);
    LeagueChange LeagueChange;
    UserGradeConfig.Grade NewGrade = new();

    public bool TutorialConcluded { get; private set; }

    bool HasPrize => Prize.Prizes.Count > 0;

    static UserGradeChampionshipDataHandler Championship => ServiceLocator.UserGradeChampionshipDataHandler;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        switch (Championship.StateData)
        {
            case UnplayedData:
                LeagueChange = LeagueChange.Relegated;
                championshipFinalResulContainer.Init(-1, -1, LeagueChange, [], null, ShowGradeAnimation, showLeaderboardButton: false);
                break;
            case ConcludedData concluded:
                (LeagueChange, PreviousChampionshipLeaderboard) = (concluded.LeagueChange, concluded.Leaderboard);
                (PreviousChampionshipEndDate, Prize) = (concluded.EndDate, new(concluded.Prize));
                var own = Array.FindIndex(concluded.Leaderboard, static row => row.UserId == ServiceLocator.UserId);
                championshipFinalResulContainer.Init(own + 1, own < 0 ? 0 : concluded.Leaderboard[own].Score, LeagueChange, concluded.Prize,
                    ShowRecap, ShowGradeAnimation, showLeaderboardButton: concluded.Leaderboard.Length > 0);
                break;
            default:
                TutorialConcluded = true;
                NavigateBack();
                return;
        }

        NewGrade = GradeSteps.After(LeagueChange);
        championshipFinalResulContainer.Pop();
    }

    public override BackButtonData GetBackCustomData() =>
        TutorialConcluded ? new(BackBehaviour.Redirect, HomePanelController.SceneName) : new(BackBehaviour.Blocked);

    void ShowRecap()
    {
        championshipFinalResulContainer.Close();
        championshipRecapLeaderboardPopup.Init(PreviousChampionshipLeaderboard, PreviousChampionshipEndDate, ShowGradeAnimation);
        championshipRecapLeaderboardPopup.Pop();
    }

    void ShowGradeAnimation()
    {
        championshipFinalResulContainer.Close();
        championshipRecapLeaderboardPopup.Close();
        championshipGradeAnimationPopup.SceneObject.SetActive(true);
        championshipGradeAnimationPopup.Init(NewGrade, LeagueChange, Acknowledge, Prize);
    }

    void Acknowledge() => PrizeClaim.Run(this, Championship.Continue, _ => Leave().Forget(),
        failed: () => championshipGradeAnimationPopup.continueButton.Interactable = true);

    async Task Leave()
    {
        TutorialConcluded = true;
        if (HasPrize)
        {
            UserInfoBarComponent.Instance?.enableNavigation = false;
            UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency);
            await Frames.Delay(GainsTime, this);
        }

        NavigateBack();
    }

    static void NavigateBack() => ServiceLocator.NavigationSystem.EnqueueNavigationBack();
}

static class GradeSteps
{
    static UserGradeConfig.Grade[] Grades => ServiceLocator.UserGradeChampionshipDataHandler.GradesConfig ?? [new()];

    public static UserGradeConfig.Grade Own => Grades.Nearest(ServiceLocator.RuzuraDeze?.Grade ?? 0);

    public static UserGradeConfig.Grade After(LeagueChange change)
    {
        var step = change switch { LeagueChange.Promoted => 1, LeagueChange.Relegated => -1, _ => 0 };
        return Grades.Nearest(Own.id + step);
    }

    public static Sprite? Emblem(this UserGradeConfig.Grade grade) => ServiceLocator.IRankingsConfig.GraphicOf(grade.id)?.BigShield;
}
