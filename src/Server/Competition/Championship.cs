using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Server.Groups;
using Harbinet.Server.Players;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Tables;
using ChampionshipState = Harbinet.Competition.State;

namespace Harbinet.Server.Competition;

/// <summary>
/// The weekly championship of each grade. Victories bring points, the first of which asks the game to join a group. When the week is over
/// the group's standings wait for the player, however long, and grade and prize change when they are acknowledged.
/// </summary>
sealed class Championship : Feature
{
    public const string Point = "league.coinPoint";

    const string Name = "championship";
    const int MostInRanking = 100;

    ChampionshipFile rules = null!;

    ContestGroups Groups => Server.Feature<ContestGroups>();

    Scores Scores => Server.Feature<Scores>();

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        rules = Server.Catalogue.Read<ChampionshipFile>(Name);
        setup.Check(() =>
        {
            if (rules.paces.Length != GradesOf(0).Length || rules.groupSize < 2)
                throw Catalogue.Fault(Name, "paces", "each grade has one, and a group at least two seats");
        });
        setup.Contest(new(Name, Name, EntrantOf, _ => rules.groupSize, RivalsOf));
        setup.Module("UserLeaguesModule", State);
        setup.Reward(Point, Earn, static id => id == Point);
        setup.On<DishCollected>(static dish => dish.Player.Wallet.Grant([Amounts.Reward(Point, dish.Coins)], because: "dish"));
        setup.On<MatchAdmission>(admission =>
        {
            if (!IsOpen(admission.Player))
                admission.Win.RemoveAll(static reward => reward.id == Point);
        }, order: 10);
        // The server may hear of a victory when its week is over.
        setup.On<MatchEnded>(ended =>
        {
            var progress = ended.Player.Record<ChampionshipProgress>();
            if (ended.Prize.Any(static reward => reward.id == Point) && Calendar.At(Name, ended.Match.started).Number == progress.waitingIn)
                progress.waitingIn = null;
        });
        setup.On<UnlockPointsRisen>(risen =>
        {
            if (IsOpen(risen.Player))
                Tell(risen.Player);
        });
        setup.Hourly(() => Scores.ClearBefore(Name, Calendar.At(Name).Number - 1));
    }

    [Call("UserLeagues_SetMatchmaking")]
    UserGradeChampionshipData AfterJoining(Caller player) => State(player);

    [Call("UserLeagues_SetTutorialDone")]
    UserGradeChampionshipData EndTutorial(Caller player)
    {
        player.Record<ChampionshipProgress>().isTutorialDone = true;
        return State(player);
    }

    /// <summary>The player has seen how the past week ended. One grade at most changes, however many weeks have gone by.</summary>
    [Call("UserLeagues_Continue")]
    UserGradeChampionshipData Continue(Caller player)
    {
        var (before, running) = (State(player), Calendar.At(Name));
        if (before.State is not (ChampionshipState.Concluded or ChampionshipState.Unplayed))
            return before;

        if (Past(player) is { } group)
            Groups.Settle(group, player.Id);
        player.Record<ChampionshipProgress>().waitingIn = null;
        var change = before.State == ChampionshipState.Unplayed ? LeagueChange.Relegated : before.LeagueChange;
        var step = change switch { LeagueChange.Promoted => 1, LeagueChange.Relegated => -1, _ => 0 };
        var grade = Math.Clamp(player.Grade() + step, 0, GradesOf(running.Number).Length - 1);
        player.Data.Set(PlayerKeys.League, grade);
        // What was won since counts for the new week, in the new grade.
        if (Scores.Of(Name, running.Number, player.Id) > 0)
            Scores.Add(Name, running.Number, player.Id, grade, 0);
        player.Wallet.Grant(before.prize, because: Name);
        return State(player);
    }

    [Call("UserLeagues_FetchGlobalLeaderboard")]
    Search Ranking(Caller player, UserGrades_FetchGlobalLeaderboardDataInput request)
    {
        var (grade, edition, id) = (request.League, Calendar.At(Name).Number, player.Id);
        if (grade < 0 || grade >= GradesOf(edition).Length)
            throw new Refusal("unknownGrade");
        return Search.For(
            database =>
                (Best: Scores.Best(database, Name, edition, MostInRanking, grade), Own: Scores.Place(database, Name, edition, id, grade)),
            (_, found) => new UserGrades_FetchGlobalLeaderboardDataOutput
            {
                League = grade,
                Leaderboard = [.. found.Best.Where(score => Server.FindPlayer(score.Participant) is not null)
                    .Select(score => RowOf(score.Participant, score.Points))],
                MyData = new() { Rank = found.Own.Rank, Score = found.Own.Points },
            });
    }

    bool IsOpen(Caller player) => Calendar.IsOpenFor(player, Name);

    UserGradeConfig.Grade[] GradesOf(long edition) => Server.Feature<Ranks>().Grades.GradesOf(edition) ?? [];

    Entrant? EntrantOf(Caller player) =>
        IsOpen(player) && Past(player) is null && Calendar.At(Name) is var edition && edition.Play.Holds(Server.Now)
        && Scores.Of(Name, edition.Number, player.Id) > 0 ? new(player.Id, player.Grade()) : null;

    (long, long) RivalsOf(Entrant entrant) =>
        ((long)(rules.paces.Nearest(entrant.Tier) * rules.weakest), (long)(rules.paces.Nearest(entrant.Tier) * rules.strongest));

    /// <summary>The group of an edition that is over, and that the player hasn't acknowledged.</summary>
    ContestGroup? Past(Caller player) =>
        Groups.Oldest(Name, player.Id) is { } group && group.Edition.End <= Server.Now ? group : null;

    IEnumerable<RewardAmount> Earn(Caller player, RewardAmount points, string because)
    {
        if (!IsOpen(player))
            return [];
        var edition = Calendar.At(Name).Number;
        var isFirst = Scores.Of(Name, edition, player.Id) == 0;
        var progress = player.Record<ChampionshipProgress>();
        if (progress.waitingIn == edition)
            progress.waitingIn = null;
        Scores.Add(Name, edition, player.Id, player.Grade(), points.amount);
        if (isFirst)
            Tell(player);
        return [points];
    }

    void Tell(Caller player) => player.Push(NotificationCodeId.Championship, new { }, afterAnswer: true);

    UserGradeChampionshipData State(Caller player)
    {
        var (edition, progress) = (Calendar.At(Name), player.Record<ChampionshipProgress>());
        var state = new UserGradeChampionshipData
        {
            edition = edition.Number,
            // Before it begins games count down to its start, and ask again then.
            endDateIso = Window.Write(Server.Now < edition.Start ? edition.Start : edition.End),
            tutorialDone = progress.isTutorialDone,
            state = nameof(ChampionshipState.Disabled),
        };
        if (!IsOpen(player))
            return state;

        if (Past(player) is { } past)
        {
            Fill(state, past, player);
            state.endDateIso = Window.Write(past.Edition.End);
            state.state = nameof(ChampionshipState.Concluded);
        }
        else if (progress.waitingIn is { } waited && waited < edition.Number && player.Grade() > 0
            && Scores.Of(Name, waited, player.Id) == 0 && !Calendar.Of(Name, waited).IsCutShort)
        {
            state.state = nameof(ChampionshipState.Unplayed);
        }
        else if (Groups.Of(Name, edition.Number, player.Id) is { } running)
        {
            Fill(state, running, player);
            state.state = nameof(ChampionshipState.Running);
        }
        else if (EntrantOf(player) is not null)
        {
            var invitation = Groups.Invitation(player, Name);
            state.matchmakingParams = new()
            {
                participantId = invitation.participantId, participantType = invitation.participantType,
                leaderboardId = invitation.leaderboardId, maxParticipants = invitation.maxParticipants, metadata = RowOf(player.Id, 0),
            };
            state.state = nameof(ChampionshipState.Matchmaking);
        }
        else
        {
            progress.waitingIn = edition.Number;
            state.state = nameof(ChampionshipState.Waiting);
        }

        return state;
    }

    void Fill(UserGradeChampionshipData state, ContestGroup group, Caller player)
    {
        // The catalogue may have had more of them when the group was opened.
        var grade = GradesOf(group.Edition.Number).Nearest(group.Tier);
        var standings = Groups.Standings(group, Server.Now);
        state.leaderboard = [.. standings.Select((row, place) =>
        {
            var entry = row.Rival is { } rival ? RowOf(rival, row.Points) : RowOf(row.Participant, row.Points);
            entry.WithLeagueChange(ChangeAt(place, standings.Count, grade));
            return entry;
        })];
        var own = standings.FindIndex(row => row.Participant == player.Id);
        state.leagueChange = ChangeAt(own, standings.Count, grade).ToString();
        state.prize = grade.GetRewardsForPosition(own);
    }

    static LeagueChange ChangeAt(int place, int count, UserGradeConfig.Grade grade) =>
        place < grade.NumPromotions ? LeagueChange.Promoted
        : place >= count - grade.NumRelegations ? LeagueChange.Relegated
        : LeagueChange.Mainteined;

    LeaderboardEntry RowOf(RivalPlayer rival, long points)
    {
        var person = Groups.PersonOf(rival);
        return new() { UserId = rival.Id, DisplayName = person.name, AvatarId = person.avatar, Score = points };
    }

    /// <summary>Names, pictures and clubs are today's.</summary>
    LeaderboardEntry RowOf(string id, long points)
    {
        var player = Server.Player(id);
        var (gold, ultra) = (player.Data.Text(PlayerKeys.MonthlyPassEndDate), player.Data.Text(PlayerKeys.ExtraMonthlyPassEndDate));
        return new()
        {
            UserId = id, Score = points, DisplayName = player.Name, AvatarId = player.Data.Text(PlayerKeys.Avatar),
            Clubname = player.Data.Text("club.name"),
            Social = player.Data.Text(PlayerKeys.Social),
            MonthlyPassEndDate = gold, ExtraMonthlyPassEndDate = ultra, HasPurchasedPass = gold != "" || ultra != "",
        };
    }

    sealed record ChampionshipFile(long[] paces, int groupSize, float weakest, float strongest);
}

public sealed class ChampionshipProgress
{
    public bool isTutorialDone;

    /// <summary>The last edition in which the player was told to win a match first, and hasn't since.</summary>
    public int? waitingIn;
}
