using Harbinet.Competition;
using Harbinet.TowerClubWar.Server;

namespace LeaderboardsPanel;

/// <summary>Lists the leaderboards that are held now, and asks once for the player's places in them.</summary>
public sealed class LeaderboardDataLoader : Component
{
    public const string ClubWarSection = "club_war";

    public Transform leaderboardsContent = null!;
    public List<LeaderboardElementTemplate> allLeaderboards = [];
    public AuthorityRunner panelEnterAuthorityRunner = null!;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    static bool IsInClub => ServiceLocator.RuzuraDeze?.IsInClub == true;

    protected override void OnStart()
    {
        SetupLeaderboards();
        PopulateData();
        panelEnterAuthorityRunner.Run(new EnterPanel());
    }

    public void SetupLeaderboards()
    {
        foreach (var section in ServiceLocator.MainConfig.leaderboardDataConfig.OrderBy(static section => section.sortOrder)
            .Where(CheckSectionVisibility))
        {
            var template = LeaderboardSectionTemplate.Build()(leaderboardsContent).GetComponent<LeaderboardSectionTemplate>()!;
            template.Fill(section);
            foreach (var board in section.leaderboards.Where(static board => board.visibile && IsHeld(board)))
            {
                var row = LeaderboardElementTemplate.Build()(template.Container).GetComponent<LeaderboardElementTemplate>()!;
                row.Name = board._id;
                row.Fill(board, OnLeaderboardClicked, section._id, board == section.leaderboards[^1]);
                allLeaderboards.Add(row);
            }
        }
    }

    /// <summary>Nobody reads of the war of the clubs before it is open.</summary>
    public bool CheckSectionVisibility(LeaderboardSection section) => section.leaderboards.Any(IsHeld)
        && (section._id != ClubWarSection
            || ServiceLocator.ClubWarDataModel.CampaignState is not (ClubWarCampaignState.NotInitialized or ClubWarCampaignState.Closed));

    public void FillLeaderboards(LeaderboardsStats stats)
    {
        foreach (var row in allLeaderboards)
            row.FillStats(
                Array.Find(stats.LeaderboardsStatsValue,
                    stat => stat.leaderboardId == row.LeaderboardData.leaderboard_shortcode) is { } stat
                    ? new(stat.rank, stat.score)
                    : null);
    }

    public void OnLeaderboardClicked(LeaderboardElementTemplate row, LeaderboardFillingArgs? args) =>
        ServiceLocator.NavigationSystem.NavigateImmediate(
            LeaderboardSceneController.SceneName, new LeaderboardContext(row.LeaderboardData, row.IsClubWar, args));

    void PopulateData()
    {
        if (!IsInClub)
            allLeaderboards.FindAll(static row => row.LeaderboardData.LeaderboardType == LeaderboardType.Club)
                .ForEach(static row => row.FillStats(null));
        if (!IsInClub && allLeaderboards.TrueForAll(static row => row.LeaderboardData.LeaderboardType == LeaderboardType.Club))
            return;
        ServerEventHandler.GetEvent<Leaderboard_GetPositionsEventDataInput, Leaderboard_GetPositionsEventDataOutput>(this)
            .Then(answer => FillLeaderboards(answer.LeaderboardsStats ?? new())).Send(new());
    }

    /// <summary>An end without a date never comes.</summary>
    static bool IsHeld(LeaderboardData board) =>
        DateRange.ParseStringToDate(board.viewInterval.start) <= Now
        && (string.IsNullOrEmpty(board.viewInterval.end) || Now <= DateRange.ParseStringToDate(board.viewInterval.end));
}
