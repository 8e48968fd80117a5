using Harbinet.Competition;
using Harbinet.Foundation;
using Harbinet.Players;
using Harbinet.Server.Clubs;
using Harbinet.Server.Groups;
using Harbinet.Server.Players;
using Harbinet.Server.Restaurant;

namespace Harbinet.Server.Race;

/// <summary>
/// The weekly horse race of the clubs: what members feed moves their club's horse among those of its league. How the last race ended is
/// shown to each member before they feed again, however long ago it was.
/// </summary>
public sealed class HorseRace : Feature
{
    const string Race = RaceBook.Race;

    RaceFile file = null!;

    public Serialization_HRConfig Rules { get; private set; } = new();

    /// <summary>The ingredient of the day.</summary>
    public string Ingredient => Rules.IngredientAt(Server.Now);

    internal RaceFile File => file;

    RaceBook Book => Server.Feature<RaceBook>();

    Calendar Calendar => Server.Feature<Calendar>();

    Hay Hay => Server.Feature<Hay>();

    public bool IsOpenFor(Caller player) => Calendar.IsOpenFor(player, Race);

    /// <summary>Whether the player's donations count now. Otherwise the screens say why not.</summary>
    public bool MayFeed(Caller player) => IsOpenFor(player) && WhyNot(ViewOf(player)) is null;

    /// <summary>So many points in the running race, for one who may feed.</summary>
    public void Donate(Caller player, long amount)
    {
        if (ViewOf(player) is { Club: { } club, Running: { } race })
            Book.Give(player, club, race, amount);
    }

    /// <summary>What the best of a league's computer clubs can have at the end.</summary>
    public long StrongestRivalIn(int league) => (long)(PaceIn(league) * file.strongest);

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<RaceFile>(RaceFile.Name);
        file.Check();
        Rules = file.Rules([.. setup.Feature<PalaceCatalogue>().File.drops.SelectMany(static step => step.adds).Distinct()
            .Select(PalaceCatalogue.IngredientId)]);
        setup.Config("horseRace", "default", Rules);
        setup.Contest(new(Race, Race, EntrantOf, _ => file.clubsInGroup, RivalsOf));
        // After the club's chest, which counts whoever has left before the league changes.
        setup.On<ClubLeft>(Leave, order: 1);
    }

    [Call("XR_ClubLeaderboard")]
    XR_ClubLeaderboardEventDataOutput Status(Caller player)
    {
        var (edition, isOpen) = (Calendar.At(Race), IsOpenFor(player));
        var view = isOpen ? ViewOf(player) : new View(player, player.Club(), null, null, null);
        var isJoining = edition.Play.Holds(Server.Now) && isOpen && view is { Club: not null, Running: null };
        var hay = isOpen ? Calendar.At(Hay.Entry) : null;
        return new()
        {
            RaceError = new(),
            MatchmakingState = isJoining ? HorseRaceMatchmakingState.ToMatch : HorseRaceMatchmakingState.Matched,
            Matchmaking = isJoining ? InvitationOf(player) : null,
            SpecialIngredientEvent =
                hay is null ? null : new() { FromText = Window.Write(hay.Start), ToText = Window.Write(hay.End), Skin = hay.Variant },
            HorseRaceStatus = new()
            {
                Current = Show(view, edition, view.Running is { } race ? Book.ClubsOf(race, Server.Now) : [],
                    view.Running?.Tier ?? view.Club?.Logo.league ?? 0),
                Previous = view.Previous is { } past
                    ? Show(view, Calendar.Of(Race, past.Edition), past.clubs, past.league)
                    : new() { TimeWindow = new() },
                Redeemed = view.Previous is null || view.PreviousWeek!.IsClosed,
                IngredientId = Ingredient,
                RaceCount = view.Club is { } club ? (Book.LatestOf(club.Id)?.count ?? 0) + (view.Running is null ? 0 : 1) : 0,
                CanDonateRace = Window.Write(FeedsFrom(view, edition)),
                AllowedIngredientsList = AllowedFor(player),
                PersonalGoals = GoalsOf(view, hasGoals: isOpen && view.Club is not null),
            },
        };
    }

    /// <summary>The game confirms the group that it has joined. The server knows it already.</summary>
    [Call("XR_RegisterRace")]
    XR_RegisterRaceEventDataOutput Register(Caller _) => new();

    [Call("XR_Feed")]
    XR_FeedEventDataOutput Feed(Caller player, XR_FeedEventDataInput request)
    {
        Calendar.Demand(player, Race);
        if (request.Amount < 1 || !AllowedFor(player).Contains(request.IngredientId))
            throw new Refusal("nothingToFeed");
        var view = ViewOf(player);
        if (WhyNot(view) is { } reason)
            throw new Refusal(reason);
        if (request.IngredientId == Hay.Item)
            Hay.Take(player, request.Amount);
        else
            player.Wallet.Take(request.IngredientId, request.Amount, because: Race);
        Book.Give(player, view.Club!, view.Running!, request.Amount);
        return new();
    }

    [Call("XR_RedeemPersonalGoal")]
    PersonalGoals_RedeemPrizeEventDataOutput RedeemGoal(Caller player, PersonalGoals_RedeemPrizeEventDataInput request)
    {
        Calendar.Demand(player, Race);
        var (week, goal) = (GoalWeekOf(ViewOf(player)), Array.FindIndex(file.goals, goal => goal.unlockPoints == request.ScoreThreshold));
        var isDue = goal >= 0 && DueGoals(week).Contains(goal);
        return new()
        {
            RedeemPrizeResult = new()
            {
                Successful = isDue, Rewards = isDue ? Pay(player, week, goal) : [],
                ScoreThreshold = request.ScoreThreshold, StepIndex = goal,
            },
        };
    }

    /// <summary>The player has seen how the race ended. What of it is still due is paid.</summary>
    [Call("XR_Redeem")]
    XR_RedeemEventDataOutput Redeem(Caller player)
    {
        Calendar.Demand(player, Race);
        var view = ViewOf(player);
        if (view is not { Club: { } club, Previous: { } race, PreviousWeek: { } week })
            throw new Refusal("noRaceToClose");
        var isPrizeDue = IsPrizeDue(race, week, club, view.Joined);
        var rewards = week.IsClosed ? [] : Close(player, race, week, club, view.Joined);

        return new()
        {
            Result = new()
            {
                rank = race.rank,
                redeemed = isPrizeDue,
                xr_old_stars = race.oldStars,
                xr_new_stars = race.newStars,
                rewards = Amounts.Merged(rewards)
            },
        };
    }

    [Call("XR_SetGoalTutorialDone")]
    PersonalGoals_SetTutorialDoneEventDataOutput EndGoalTutorial(Caller player)
    {
        player.Record<RaceTutorials>().isGoalsDone = true;
        return new() { HashInfo = new() };
    }

    [Call("XR_SetAnyIngredientsTutorialDone")]
    SetAnyIngredientsTutorialDoneEventDataOutput EndIngredientsTutorial(Caller player)
    {
        player.Record<RaceTutorials>().isIngredientsDone = true;
        return new();
    }

    Entrant? EntrantOf(Caller player)
    {
        if (!IsOpenFor(player) || player.Club() is not { } club)
            return null;
        // The last race may still move it to another league.
        Book.CloseRaces(club);
        return new(club.Id, club.Logo.league, SegmentParticipantType.Group);
    }

    (long, long) RivalsOf(Entrant entrant) => ((long)(PaceIn(entrant.Tier) * file.weakest), StrongestRivalIn(entrant.Tier));

    long PaceIn(int league) => file.leagues.Nearest(league).pace;

    HorseRace_JoinEventDataInput InvitationOf(Caller player)
    {
        var invitation = Server.Feature<ContestGroups>().Invitation(player, Race);
        return new()
        {
            participantId = invitation.participantId, participantType = invitation.participantType,
            leaderboardId = invitation.leaderboardId,
            maxParticipants = invitation.maxParticipants,
            metadata = new()
            {
                League = player.Club()!.Logo.league,
                Members = Server.Feature<ClubRegister>().MembersOf(invitation.participantId).Count
            },
        };
    }

    /// <summary>The day's ingredient first, then the others, and hay while it counts.</summary>
    string[] AllowedFor(Caller player) =>
        [Ingredient, .. Rules.feedIngredients.Where(other => other != Ingredient), .. Hay.IsOnFor(player) ? (string[])[Hay.Item] : []];

    /// <summary>Pays the player's part in the club's prize, and the goals. The week must not be closed yet.</summary>
    List<RewardAmount> Close(Caller player, RaceResult race, MemberWeek week, ClubState club, DateTime joined)
    {
        var rewards = new List<RewardAmount>();
        if (IsPrizeDue(race, week, club, joined))
            rewards.AddRange(player.Wallet.Grant(Rules.GetLeague(race.league)!.GetRewards(race.rank), because: Race));
        rewards.AddRange(DueGoals(week).ToArray().SelectMany(goal => Pay(player, week, goal)));
        Book.CloseFor(player.Id, club.Id, race.Edition);
        return rewards;
    }

    /// <summary>Whoever leaves, or is removed, before having seen how a race ended gets at once what it has brought.</summary>
    void Leave(ClubLeft left)
    {
        CloseAll(left);
        // Nobody may have come since the last race ended. Closing it lets go of older ones that no member waits for.
        Book.CloseRaces(left.Club);
        CloseAll(left);
        // With its last member the club goes. Others may not have seen yet how they ended beside it.
        if (Server.Feature<ClubRegister>().CountOf(left.Club.Id) == 0)
            foreach (var other in Server.Feature<ContestGroups>().CompanyOf(left.Club.Id, Race, before: Calendar.At(Race).Number))
                Book.CloseRaces(Server.Feature<ClubRegister>().Find(other)!);
    }

    void CloseAll(ClubLeft left)
    {
        foreach (var week in Book.OpenWeeks(left.Player.Id, before: Calendar.At(Race).Number))
            if (week.Club == left.Club.Id && Book.ResultOf(left.Club.Id, week.Edition) is { } race)
                Close(left.Player, race, week, left.Club, left.Joined);
    }

    /// <summary>Also closes the club's past race, and pays what a week brought of which no race is left to see.</summary>
    View ViewOf(Caller player)
    {
        var (club, edition) = (player.Club(), Calendar.At(Race).Number);
        if (club is not null)
            Book.CloseRaces(club);
        var view = new View(player, club, club is null ? null : Book.RunningOf(club.Id), null, null);
        var latest = club is null ? null : Book.LatestOf(club.Id);
        foreach (var week in Book.OpenWeeks(player.Id, before: edition))
        {
            if (club is not null && Book.ResultOf(club.Id, week.Edition) is { } race && view.Joined < Calendar.Of(Race, race.Edition).End)
            {
                if (IsPrizeDue(race, week, club, view.Joined) || DueGoals(week).Any())
                    return view with { Previous = race, PreviousWeek = week };
                // Of the races that have nothing for the player, only the last one is shown.
                if (race.Edition != latest!.Edition)
                    Book.CloseFor(player.Id, club.Id, race.Edition);
                continue;
            }

            foreach (var goal in DueGoals(week).ToArray())
                Pay(player, week, goal);
            Book.Forget(player.Id, week.Edition);
        }

        return latest is not null && view.Joined < Calendar.Of(Race, latest.Edition).End
            ? view with { Previous = latest, PreviousWeek = Book.WeekOf(player.Id, latest.Edition) }
            : view;
    }

    string? WhyNot(View view) =>
        view.Running is null ? "notInRace"
        : HasFedAnother(view) ? "clubChanged"
        : view.PreviousWeek is { IsClosed: false } ? "lastRaceOpen"
        : null;

    /// <summary>
    /// Until then games count down, and hide the last race's gifts. So it has long passed for whoever still has some of those to collect.
    /// </summary>
    DateTime FeedsFrom(View view, Edition edition) =>
        HasFedAnother(view) ? edition.End
        : view.PreviousWeek is { IsClosed: false } last ? Calendar.Of(Race, last.Edition).Start
        : edition.Start;

    bool HasFedAnother(View view) =>
        Book.WeekOf(view.Player.Id, Calendar.At(Race).Number) is { Given: > 0 } week && week.Club != view.Club?.Id;

    /// <summary>The week whose goals the player collects: the last race's until it is closed.</summary>
    MemberWeek GoalWeekOf(View view) =>
        view.PreviousWeek is { IsClosed: false } past ? past : Book.WeekOf(view.Player.Id, Calendar.At(Race).Number);

    bool IsPrizeDue(RaceResult race, MemberWeek week, ClubState club, DateTime joined) =>
        !week.IsClosed && week.Club == club.Id && Rules.GetLeague(race.league) is { } league && league.HasWonPrize(race.rank)
        && week.Given >= league.minDonationForPrize && joined < Calendar.Of(Race, race.Edition).Planned.End - Rules.MinDurationForPrize;

    IEnumerable<int> DueGoals(MemberWeek week) =>
        Enumerable.Range(0, file.goals.Length).Where(goal => week.Given >= file.goals[goal].unlockPoints && (week.Goals & 1L << goal) == 0);

    RewardAmount[] Pay(Caller player, MemberWeek week, int goal)
    {
        Book.TakeGoals(player.Id, week.Edition, 1L << goal);
        return player.Wallet.Grant(file.goals[goal].rewards, because: $"{Race}:goal");
    }

    PersonalGoalsContainer GoalsOf(View view, bool hasGoals)
    {
        var (week, tutorials) = (GoalWeekOf(view), view.Player.Record<RaceTutorials>());
        return new()
        {
            score = (int)Math.Min(week.Given, int.MaxValue),
            hasDoneTutorial = tutorials.isGoalsDone,
            hasDoneAnyIngredientsTutorial = tutorials.isIngredientsDone,
            goals = !hasGoals ? [] : [.. file.goals.Select((goal, index) => new HorseRacePersonalGoal
            {
                unlockPoints = goal.unlockPoints, rewards = goal.rewards,
                spriteId = goal.SpriteId, redeemed = (week.Goals & 1L << index) != 0,
            })],
        };
    }

    HorseRaceLeaderboard Show(View view, Edition edition, GSData_ClubLeaderboardEntry[] clubs, int league) => new()
    {
        // Games take the week from the first ten characters.
        Id = clubs is []
            ? FormattableString.Invariant($"{edition.Start:yyyy-MM-dd}")
            : FormattableString.Invariant($"{edition.Start:yyyy-MM-dd}_{league}"),
        League = league,
        ClubLeaderboard = clubs,
        PlayersLeaderboard = clubs is [] ? [] : view.Members(edition.Number),
        TimeWindow = new()
        {
            // By its end games reckon, too, whether the player joined in time for a prize.
            Start = Window.Write(edition.Start), End = Window.Write(edition.Planned.End),
            State = edition.Play.Holds(Server.Now) ? HorseRaceState.Play : HorseRaceState.Redeem,
        },
    };

    /// <summary>How the races stand for a player at this moment.</summary>
    /// <param name="Previous">A finished race, of the player's present club.</param>
    sealed record View(Caller Player, ClubState? Club, ContestGroup? Running, RaceResult? Previous, MemberWeek? PreviousWeek)
    {
        GSData_PlayerLeaderboardEntry[]? members;

        GameServer Server => Player.Server;

        /// <summary>Since when the player is in the club.</summary>
        public DateTime Joined { get; } =
            Club is null ? DateTime.MaxValue : Player.Server.Feature<ClubRegister>().MembershipOf(Player.Id)!.Joined;

        /// <summary>The club's members, with what each gave in that week.</summary>
        public GSData_PlayerLeaderboardEntry[] Members(int edition)
        {
            var given = Server.Feature<RaceBook>().GivenTo(Club!.Id, edition);
            members ??=
                [.. Server.Feature<ClubRegister>().MembersOf(Club.Id).Select(member => RowOf(Server.Player(member.Account), member.Role))];
            return [.. members.OrderByDescending(row => given.GetValueOrDefault(row.id)).Select((row, place) =>
            {
                var shown = RecordJson.Convert<GSData_PlayerLeaderboardEntry>(row);
                (shown.rank, shown.score) = (place + 1, (int)Math.Min(given.GetValueOrDefault(row.id), int.MaxValue));
                shown.clubScore = shown.score;
                return shown;
            })];
        }

        static GSData_PlayerLeaderboardEntry RowOf(Caller member, string role) => new()
        {
            id = member.Id, name = member.Name, type = role,
            social = member.SocialIds(),
            division = (int)member.Data.Number(PlayerKeys.Division), league = member.Grade(),
            monthlyPassEndDate = member.Data.Text(PlayerKeys.MonthlyPassEndDate), avatarId = member.Data.Text(PlayerKeys.Avatar),
            extraMonthlyPassEndDate = member.Data.Text(PlayerKeys.ExtraMonthlyPassEndDate),
        };
    }

    sealed class RaceTutorials
    {
        public bool isGoalsDone, isIngredientsDone;
    }
}
