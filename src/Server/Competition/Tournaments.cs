using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Server.Accounts;
using Harbinet.Server.Matches;
using Harbinet.Server.Prizes;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Competition;

/// <summary>
/// The weekend's cups. A bracket is the player's own: their rounds are matches like any other, and the other teams' results are drawn.
/// A round is open from the start of its match until that has ended, or until it is clear that it won't.
/// </summary>
public sealed class Tournaments : Feature
{
    const string Entry = "tournament";
    const string CupsBoard = "cupsSeason";

    /// <summary>
    /// How long a result from another device is waited for, once the player has read so. The text "tournament_result_elsewhere" names it.
    /// </summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(20);

    TournamentsFile file = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<TournamentsFile>(TournamentsFile.Name);
        setup.Check(() => file.Check(Server));
        setup.Config("seasonalTrophy", "default", new SeasonalTrophies(file.cups));
        setup.Module(PlayerTrophies.Module, static player => player.Record<PlayerTrophies>());
        setup.Leaderboard(new(CupsBoard, "cups", "season"));
        setup.On<AppOpened>(opened => AddOwedCups(opened.Player, RunsOf(opened.Player)));
        setup.On<MatchAdmission>(Admit);
        setup.On<MatchStarted>(started =>
        {
            if (file.IsTable(started.Table) && RunsOf(started.Player).byId.GetValueOrDefault(started.Match.tournamentId) is { } run)
                run.match = started.Match.matchId;
        });
        setup.On<MatchEnded>(ended =>
        {
            if (file.IsTable(ended.Table))
                Finish(ended.Player, ended.Match, ended.Result.result);
        });
        setup.On<MatchAnnulled>(annulled => Finish(annulled.Player, annulled.Match, MatchResult.Draw));
    }

    public bool IsTable(TableConfig table) => file.IsTable(table);

    /// <summary>For developers: ends a round without a match.</summary>
    public void DecideRound(Caller player, string id, bool isWon) =>
        Finish(Find(player, id).Run, isWon ? MatchResult.Won : MatchResult.Lost);

    [Call("Tournaments_GetTournaments")]
    GetTournamentsEventDataOutput List(Caller player, GetTournamentsEventDataInput request)
    {
        if (!Calendar.IsOpenFor(player, Entry))
            return new();
        var hasLeft = Server.Feature<OneDevice>().HasLeft(player, request.device);
        foreach (var run in RunsOf(player).byId.Values)
            if (!hasLeft && run.match is { } match && !CanBeRejoined(player, match) && !IsElsewhere(player, match))
                Close(player, run);
        var edition = Calendar.At(Entry);
        return new()
        {
            Tournaments =
                [.. file.tables.Keys.SelectMany(mode => file.LevelsOf(edition).Select(level => DataOf(player, edition, mode, level)))],
            Trophies = player.Record<PlayerTrophies>(),
        };
    }

    /// <summary>
    /// Asked when the game doesn't know how a round ended, and after a start that was refused: no round stays open, unless
    /// its match may still be played.
    /// </summary>
    [Call("Tournaments_GetTournament")]
    GetTournamentEventDataOutput Get(Caller player, GetTournamentEventDataInput request)
    {
        var run = Find(player, request.TournamentId).Run;
        if (!Server.Feature<OneDevice>().HasLeft(player, request.device) && !IsAwaited(player, run))
            Close(player, run);
        return new() { TournamentData = StandingIn(run, player) };
    }

    [Call("Tournaments_SubscribeTournament")]
    SubscribeTournamentEventDataOutput Subscribe(Caller player, SubscribeTournamentEventDataInput request)
    {
        var (level, run) = Find(player, request.TournamentId);
        if (!Calendar.At(Entry).Play.Holds(Server.Now))
            throw new Refusal("tournamentClosed") { Toast = "tournament_over" };
        if (run.standing is { subscribed: true, redeemed: false } && !IsLost(run.standing))
            throw new Refusal("alreadySubscribed");
        AddOwedCups(player, RunsOf(player));
        var teams = Enumerable.Range(0, level.teams).ToArray();
        Server.Chance.Shuffle(teams);
        run.standing = new()
        {
            subscribed = true, team_id = Server.Chance.Next(level.teams),
            numLosses = run.standing.numLosses, turns = [new() { turn = teams }],
        };
        return new() { PlayerTournament = run.standing };
    }

    [Call("Tournaments_RedeemTournament")]
    RedeemTournamentEventDataOutput Redeem(Caller player, RedeemTournamentEventDataInput request)
    {
        var (level, run) = Find(player, request.TournamentId);
        if (!IsWon(run.standing, level))
            throw new Refusal("tournamentNotWon");
        return new() { Rewards = Pay(player, Calendar.At(Entry), level, run), Trophies = player.Record<PlayerTrophies>() };
    }

    [Call("Tournaments_ExtractTrophy")]
    Tournament_TrophyExtractEventDataOutput Draw(Caller player, Tournament_TrophyExtractEventDataInput request)
    {
        var (level, run) = Find(player, request.TournamentId);
        if (run.owedCup == "")
            throw new Refusal("noTrophyOwed");
        if (request.Reroll)
        {
            player.Wallet.Pay(
                player.DrawPrize(level.newDraw).Select(static price => Amounts.Cost(price.id, price.amount)), because: "tournament:draw");
            run.owedCup = DrawCup(except: run.owedCup);
        }

        return new() { TrophyId = run.owedCup };
    }

    /// <summary>Asked again, it adds nothing. Nor does it when the edition is gone: the cup stands in the cabinet by then.</summary>
    [Call("Tournaments_AssignTrophy")]
    Tournament_TrophyAssignEventDataOutput Assign(Caller player, Tournament_TrophyAssignEventDataInput request)
    {
        Calendar.Demand(player, Entry);
        var runs = RunsOf(player);
        var cup = runs.byId.GetValueOrDefault(request.TournamentId)?.owedCup ?? "";
        AddOwedCups(player, runs);
        return new() { TrophyId = cup, Trophies = player.Record<PlayerTrophies>() };
    }

    static bool IsLost(PlayerTournament standing) => standing.results.Contains(PlayerTournament.Lost);

    static bool IsWon(PlayerTournament standing, TournamentsFile.Level level) =>
        standing is { subscribed: true, redeemed: false } && !IsLost(standing) && standing.results.Length == RoundsOf(level);

    static int RoundsOf(TournamentsFile.Level level) => int.Log2(level.teams);

    /// <summary>A bracket keeps its id, though its weekend has got another date since.</summary>
    string IdOf(Caller player, Edition edition, string mode, string level)
    {
        var ending = $"_{mode}_{level}".ToLowerInvariant();
        return RunsOf(player).byId.Keys.LastOrDefault(id => id.EndsWith(ending, StringComparison.Ordinal)) ?? edition.Id + ending;
    }

    /// <summary>What was won and not collected is paid when the edition is gone.</summary>
    TournamentRuns RunsOf(Caller player) => Calendar.Record<TournamentRuns>(player, Entry, (left, edition) =>
    {
        PayLeft(player, left, edition);
        left.former = null;
        player.Record<TournamentRuns>().former = left;
    });

    void PayLeft(Caller player, TournamentRuns left, Edition edition)
    {
        foreach (var (level, run) in KnownRuns(left))
        {
            if (IsWon(run.standing, level))
                Pay(player, edition, level, run);
            AddOwedCup(player, level, run);
        }
    }

    /// <summary>By their levels, which end their ids: the weekend may have got another date since, or other cups.</summary>
    IEnumerable<(TournamentsFile.Level Level, TournamentRun Run)> KnownRuns(TournamentRuns runs) =>
        from run in runs.byId
        join level in file.levels on run.Key.Split('_', 4)[^1] equals level.Key.ToLowerInvariant()
        select (level.Value, run.Value);

    /// <exception cref="Refusal">It isn't open for the player, or there is no such tournament now.</exception>
    (TournamentsFile.Level Level, TournamentRun Run) Find(Caller player, string id)
    {
        Calendar.Demand(player, Entry);
        var edition = Calendar.At(Entry);
        foreach (var mode in file.tables.Keys)
            foreach (var name in file.LevelsOf(edition))
                if (IdOf(player, edition, mode, name) == id)
                    return (file.levels[name], RunOf(player, id));
        throw new Refusal("unknownTournament") { Toast = "tournament_over" };
    }

    TournamentRun RunOf(Caller player, string id)
    {
        var runs = RunsOf(player).byId;
        return runs.GetValueOrDefault(id) ?? (runs[id] = new());
    }

    void Admit(MatchAdmission admission)
    {
        if (!file.IsTable(admission.Table))
            return;
        var (player, edition, mode) = (admission.Player, Calendar.At(Entry), admission.Table.Mode.ToString());
        var level = Array.Find(file.LevelsOf(edition), name => IdOf(player, edition, mode, name) == admission.Request.tournamentId);
        if (!Calendar.IsOpenFor(player, Entry) || !edition.Play.Holds(Server.Now))
            admission.Refuse("tournamentClosed");
        else if (level is null
            || RunsOf(player).byId.GetValueOrDefault(admission.Request.tournamentId)
                is not { match: null, standing: { subscribed: true } standing }
            || IsLost(standing) || standing.results.Length >= RoundsOf(file.levels[level]))
            admission.Refuse("noRoundToPlay");
    }

    bool CanBeRejoined(Caller player, string match) =>
        Server.Feature<LiveMatches>() is var live && live.IsRunning(match)
        && live.Find(match)?.ResultOf(player.Id) == MatchResult.Unfinished;

    /// <summary>
    /// The match was played on another device, where its result may still wait for the line. The game asks for the list at each start, and
    /// that mustn't end the round.
    /// </summary>
    bool IsElsewhere(Caller player, string match) =>
        player.Record<MatchEntries>().Find(match) is { paid: null, isLive: false, device: not "" } entry
        && entry.device != Server.Feature<OneDevice>().HolderOf(player);

    /// <summary>
    /// A game that was left open on another device plays its match to the end, and its line may be away for a while. The wait begins with
    /// the first call, whose answer tells the player so.
    /// </summary>
    bool IsAwaited(Caller player, TournamentRun run) =>
        run.match is { } match && IsElsewhere(player, match) && Server.Now < (run.toldAt ??= Server.Now) + Patience;

    /// <summary>As the player's game is told, which offers no match while a result is to come.</summary>
    PlayerTournament StandingIn(TournamentRun run, Caller player) =>
        run.match is { } match && IsElsewhere(player, match) ? run.standing.WithOpenMatch() : run.standing;

    /// <summary>
    /// Ends the open round by the server's own result, if its live match has one; otherwise the round is lost, and stays lost.
    /// </summary>
    void Close(Caller player, TournamentRun run)
    {
        if (run.match is not { } match)
            return;
        var live = Server.Feature<LiveMatches>();
        live.GiveUp(player, match);
        Finish(run, live.Find(match)?.ResultOf(player.Id) ?? MatchResult.Unfinished);
    }

    void Finish(Caller player, MatchEntry match, MatchResult result)
    {
        var runs = RunsOf(player);
        if (runs.Of(match) is { } run)
            Finish(run, result);
        else if (runs.former is { edition: { } number } former && former.Of(match) is { } late)
        {
            Finish(late, result);
            PayLeft(player, former, Calendar.Of(Entry, number));
        }
    }

    /// <summary>After a draw the round is played again.</summary>
    void Finish(TournamentRun run, MatchResult result)
    {
        (run.match, run.toldAt) = (null, null);
        if (result == MatchResult.Draw)
            return;
        var (standing, isWon) = (run.standing, result == MatchResult.Won);
        standing.results += isWon ? PlayerTournament.Won : PlayerTournament.Lost;
        standing.numLosses += isWon ? 0 : 1;
        var left = standing.turns[^1].turn.Chunk(2)
            .Select(pair => !pair.Contains(standing.team_id) ? pair[Server.Chance.Next(2)]
                : isWon ? standing.team_id : pair.First(team => team != standing.team_id));
        standing.turns = [.. standing.turns, new() { turn = [.. left] }];
    }

    RewardAmount[] Pay(Caller player, Edition edition, TournamentsFile.Level level, TournamentRun run)
    {
        var standing = run.standing;
        var prize = Amounts.Merged(player.DrawPrize(level.reward).Concat(player.DrawPrize(level.cumulativePrize)
            .Select(reward => Amounts.Reward(reward.id, reward.amount * standing.numLosses, reward.properties))));
        (standing.redeemed, standing.numLosses) = (true, 0);
        if (level.drawsCup)
            run.owedCup = DrawCup();
        else
            AddCup(player, file.CupOf(edition), level.stars);
        return player.Wallet.Grant(prize, because: edition.Id);
    }

    string DrawCup(string except = "")
    {
        string[] choice = [.. file.cups.Where(cup => cup != except)];
        return choice[Server.Chance.Next(choice.Length)];
    }

    /// <summary>Adds the cups that were drawn, or were still to be, when the game was left.</summary>
    void AddOwedCups(Caller player, TournamentRuns runs)
    {
        foreach (var (level, run) in KnownRuns(runs))
            AddOwedCup(player, level, run);
    }

    void AddOwedCup(Caller player, TournamentsFile.Level level, TournamentRun run)
    {
        if (run.owedCup == "")
            return;
        AddCup(player, run.owedCup, level.stars);
        run.owedCup = "";
    }

    void AddCup(Caller player, string cup, int stars)
    {
        var cabinet = player.Record<PlayerTrophies>();
        var trophy = Array.Find(cabinet.trophies, won => won.id == cup && won.stars == stars);
        if (trophy is null)
            cabinet.trophies = [.. cabinet.trophies, trophy = new() { id = cup, stars = stars }];
        trophy.times++;
        trophy.date = Window.Write(player.Now);
        Server.Feature<Leaderboards>().Count(CupsBoard, player, 1);
    }

    TournamentData DataOf(Caller player, Edition edition, string mode, string name)
    {
        var (id, level) = (IdOf(player, edition, mode, name), file.levels[name]);
        return new()
        {
            id = id,
            tournamentId = id,
            trophyId = level.drawsCup ? "" : file.CupOf(edition),
            tableShortCode = file.tables[mode],
            bundleName = file.pack,
            teams = level.teams,
            titleKey = level.titleKey,
            tournamentReward = level.reward,
            stars = level.stars,
            type = level.drawsCup ? TournamentData.TimeMachine : "",
            trophyChangeVG = level.newDraw,
            cumulativePrize = level.cumulativePrize,
            canBuyCoupon = true,
            playerTournament = RunsOf(player).byId.GetValueOrDefault(id) is { } run ? StandingIn(run, player) : new(),
            timeWindow = new()
            {
                start = Window.Write(edition.Announced),
                end = Window.Write(edition.Gone),
                phases =
                [
                    new Window(edition.Announced, edition.Start).ToPhase("Visibility"),
                    edition.Play.ToPhase("Play"), edition.Collect.ToPhase("Redeem"),
                ],
            },
        };
    }

    sealed record SeasonalTrophies(string[] trophies);
}

/// <summary>A player's brackets of one weekend, by the ids of their tournaments.</summary>
sealed class TournamentRuns : EditionRecord
{
    public Dictionary<string, TournamentRun> byId = [];

    /// <summary>Those of the weekend before. The result of a final may still wait on a device for its line.</summary>
    public TournamentRuns? former;

    public TournamentRun? Of(MatchEntry match) => byId.Values.FirstOrDefault(run => run.match == match.matchId);
}

sealed class TournamentRun
{
    public PlayerTournament standing = new();

    /// <summary>The match of the open round.</summary>
    public string? match;

    /// <summary>When the player has read that its result is to come from another device.</summary>
    public DateTime? toldAt;

    /// <summary>Drawn and not yet in the cabinet.</summary>
    public string owedCup = "";
}
