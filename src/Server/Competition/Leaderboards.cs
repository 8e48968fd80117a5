using Harbinet.ClubWars.CloudOps;
using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Server.Clubs;
using Harbinet.Server.Groups;
using Harbinet.Server.Players;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;
using LeaderboardsPanel;

namespace Harbinet.Server.Competition;

/// <summary>
/// The rankings of people and clubs that a feature has declared. Each begins anew with the editions of its calendar entry.
/// </summary>
sealed class Leaderboards : Feature
{
    const int MostListed = 50;

    readonly Dictionary<string, Board> boards = [];

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        setup.Leaderboard(new("victoriesWeek", "victories", "week"));
        setup.Leaderboard(new("victoriesMonth", "victories", "month"));
        setup.On<MatchEnded>(ended =>
        {
            if (ended.Result.result != MatchResult.Won || ended.Table.IsTutorial)
                return;
            Count("victoriesWeek", ended.Player, 1);
            Count("victoriesMonth", ended.Player, 1);
        });
        setup.Check(() =>
        {
            foreach (var (order, section) in boards.Values.GroupBy(static board => board.Section).Index())
                setup.Config("leaderboardDataConfig", section.Key, new LeaderboardSection
                {
                    _id = section.Key, sortOrder = order, section_title_key = $"leaderboards_{section.Key}",
                    leaderboards = [.. section.Select(static board => board.Data)],
                });
        });
        setup.Hourly(() =>
        {
            foreach (var board in boards.Values)
                Server.Feature<Scores>().ClearBefore(board.Id, Calendar.At(board.CalendarEntry).Number - 1);
        });
    }

    /// <summary>Adds to the running edition.</summary>
    public void Count(string board, Caller player, long points) =>
        Server.Feature<Scores>().Add(board, Calendar.At(boards[board].CalendarEntry).Number, player.Id, 0, points);

    internal void Add(Board board) => boards.Add(board.Id, board);

    [Call("Leaderboard_GetPositions")]
    Search Places(Caller player)
    {
        var club = player.Club()?.Id ?? "";
        var asked = boards.Values.Select(board =>
            (board.Id, Calendar.At(board.CalendarEntry).Number, Participant: board.IsOfClubs ? club : player.Id)).ToArray();
        return Search.For(
            database =>
                asked.Select(board => (board.Id, Place: Scores.Place(database, board.Id, board.Number, board.Participant))).ToArray(),
            (_, places) => new Leaderboard_GetPositionsEventDataOutput
            {
                LeaderboardsStats = new()
                {
                    LeaderboardsStatsValue =
                    [
                        .. places.Select(static board => new LeaderboardsStat
                        {
                            leaderboardId = board.Id, rank = (int)board.Place.Rank,
                            score = (int)board.Place.Points, not_found = board.Place.Rank == 0,
                        }),
                    ],
                },
            });
    }

    [Call("Leaderboard_GetLeaderboard")]
    Search Ranking(Caller _, Leaderboard_GetLeaderboardEventDataInput request)
    {
        if (!boards.TryGetValue(request.LeaderboardId, out var board))
            throw new Refusal("unknownLeaderboard");
        var edition = Calendar.At(board.CalendarEntry).Number;
        return Search.For(
            database => Scores.Best(database, board.Id, edition, MostListed),
            (_, best) => new Leaderboard_GetLeaderboardEventDataOutput
            {
                LeaderboardData = board.IsOfClubs ? new() { ClubData = ClubsOf(best) } : new()
                {
                    PersonalData = [.. best.Select((score, place) => (score, place, player: Server.FindPlayer(score.Participant)))
                        .Where(static row => row.player is not null)
                        .Select(static row => EntryOf(row.player!, row.place + 1, row.score.Points))],
                },
            });
    }

    List<ClubWarGlobalLbEntry> ClubsOf(List<Score> best)
    {
        var clubs = Server.Feature<ClubRegister>();
        return
        [
            .. best.Select((score, place) => (score, place, club: clubs.Find(score.Participant))).Where(static row => row.club is not null)
                .Select(row => new ClubWarGlobalLbEntry
                {
                    rank = row.place + 1, id = row.club!.Id, name = row.club.Name, score = row.score.Points,
                    members = (int)clubs.CountOf(row.club.Id), logo = row.club.Logo, xrStars = row.club.Stars,
                }),
        ];
    }

    static PersonalLbEntry EntryOf(Caller player, int rank, long score) => new()
    {
        rank = rank, id = player.Id, userName = player.Name, score = score,
        clubName = player.Data.Text("club.name") is { Length: > 0 } club ? club : PersonalLbEntry.NotInClub,
        division = (int)player.Data.Number(PlayerKeys.Division), league = player.Grade(),
        monthlyPassEndDate = player.Data.Text(PlayerKeys.MonthlyPassEndDate),
        extraMonthlyPassEndDate = player.Data.Text(PlayerKeys.ExtraMonthlyPassEndDate),
        avatarId = player.Data.Text(PlayerKeys.Avatar), social = player.SocialIds(),
    };
}

/// <param name="Id">Also the name of its scores, and the beginning of its texts' keys.</param>
public sealed record Board(string Id, string Section, string CalendarEntry, bool IsOfClubs = false)
{
    internal LeaderboardData Data => new()
    {
        _id = Id, type = (IsOfClubs ? LeaderboardType.Club : LeaderboardType.Personal).ToString(),
        leaderboard_shortcode = Id, score_shortcode = Id,
        leaderboard_title_key = $"leaderboard_{Id}", leaderboard_inside_title_key = $"leaderboard_{Id}",
        not_contribution_key = $"leaderboard_{Section}_none",
        // What the first row says, and for people also what is counted.
        cell_text_keys = IsOfClubs ? [$"leaderboard_{Section}_first"] : [$"leaderboard_{Section}_first", $"leaderboards_{Section}"],
    };
}

static class LeaderboardSetup
{
    public static void Leaderboard(this Setup setup, Board board) => setup.Feature<Leaderboards>().Add(board);
}
