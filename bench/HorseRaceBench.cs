using System.Diagnostics;
using Harbinet.Competition;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Race;
using Harbinet.Server.Store;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>
/// Twenty weeks of clubs of one among computer clubs: how far feeding all that ten matches a day bring takes them. Then whether hay can be
/// turned into tokens, and what it costs to ask how the race stands. Fails when the catalogue misses a target. Argument: how many clubs.
/// </summary>
[Bench("race")]
static class HorseRaceBench
{
    const int Weeks = 20, MatchesADay = 10;

    /// <summary>Players whose matches are really played; what a week has brought them is what the clubs are given in theirs.</summary>
    const int Players = 16, PlayedWeeks = 4;

    static readonly DateTime Monday = new(2027, 3, 8, 8, 0, 0, DateTimeKind.Utc);

    public static void Run(string[] args)
    {
        var clubs = args.Length > 0 ? int.Parse(args[0]) : 200;
        var harvests = Enumerable.Range(1, Players).AsParallel().WithDegreeOfParallelism(3).Select(Harvest).ToArray();
        var lives = Enumerable.Range(1, clubs).AsParallel().WithDegreeOfParallelism(3).Select(seed => Race(seed, harvests)).ToArray();
        Console.WriteLine("  week   units fed: least  median    most   clubs in league 0     1     2     3     4");
        for (var week = 0; week < Weeks; week++)
        {
            var (fed, leagues) =
                (lives.Select(life => life.Fed[week]).Order().ToArray(), lives.CountBy(life => life.Leagues[week]).ToDictionary());
            var shares = Enumerable.Range(0, 5).Select(league => $"{(double)leagues.GetValueOrDefault(league) / clubs,6:P0}");
            Console.WriteLine($"  {week + 1,4} {fed[0],18} {fed[clubs / 2],7} {fed[^1],7} {string.Concat(shares),43}");
        }

        Target("ten matches a day lead out of the lowest league in the first week for 90 %",
            lives.Count(static life => life.Leagues[0] > 0) >= 0.9 * clubs);
        Target("most settle in the third and fourth", lives.Count(static life => life.Leagues[^1] is 2 or 3) > clubs / 2);
        Target("idle clubs never rise",
            Enumerable.Range(1, 20).All(static seed => Race(seed, [new int[PlayedWeeks]]).Leagues.All(static league => league == 0)));
        CompareHay();
        MeasureCost();
    }

    /// <summary>What the horse can be fed after each week of matches.</summary>
    static int[] Harvest(int seed)
    {
        using var server = new LocalServer(seed: seed, start: Monday);
        var robot = server.NewRacer(ingredients: 0);
        var tables = new TablePlayer(server, robot, new Random(seed), stakesWanted: 4);
        robot.Buy("starterPack");
        var harvest = new int[PlayedWeeks];
        for (var day = 0; day < 7 * PlayedWeeks; day++)
        {
            var morning = Monday.AddDays(day);
            if (morning > server.Now)
                server.Advance(morning - server.Now);
            robot.Call("openapp");
            for (var match = 0; match < MatchesADay; match++)
            {
                tables.Play();
                tables.OpenNext(day + 1);
            }

            harvest[day / 7] += server.Run(core => TakeFood(core, robot.Id));
        }

        return server.Errors.Count == 0 ? harvest : throw new InvalidOperationException(string.Join('\n', server.Errors));
    }

    static int TakeFood(GameServer core, string account)
    {
        var (wallet, hay) = (core.Player(account).Wallet, (int)core.Player(account).Wallet.Items.HeapOf("horseRaceIngredient"));
        wallet.Items.TakeFromHeap("horseRaceIngredient", hay);
        foreach (var id in core.Feature<HorseRace>().Rules.feedIngredients)
        {
            hay += (int)wallet.Balance(id);
            wallet.Take(id, wallet.Balance(id), because: "bench");
        }

        return hay;
    }

    /// <summary>What was fed in each week, and the league after it.</summary>
    static (int[] Fed, int[] Leagues) Race(int seed, int[][] harvests)
    {
        using var server = new LocalServer(seed: seed, start: Monday);
        var (robot, chance) = (server.NewRacer(ingredients: Weeks * 1000).WithClub("Owls"), new Random(seed));
        var (fed, leagues) = (new int[Weeks], new int[Weeks]);
        for (var week = 0; week < Weeks; week++)
        {
            robot.EnterRace();
            // Hay counts every second week.
            fed[week] = harvests[chance.Next(harvests.Length)][week % 2 + 2 * chance.Next(PlayedWeeks / 2)];
            robot.FeedHorse(fed[week]);
            server.Advance(TimeSpan.FromDays(7));
            leagues[week] = robot.EnterRace().HorseRaceStatus!.Current!.League;
            robot.CloseRace();
        }

        return (fed, leagues);
    }

    /// <summary>Whoever buys all the hay that goals and the first place take must lose tokens by it.</summary>
    static void CompareHay()
    {
        using var server = new LocalServer();
        var (price, race) = server.Run(static core => (
            ((string[])["hay20", "hay60"]).Select(id => core.Feature<Shop>().Find(id)!)
                .Min(static sale => (double)sale.costs.Single().amount / sale.rewards.Single().amount), core.Feature<HorseRace>()));
        var goals = server.NewRacer().WithClub("Owls").EnterRace().HorseRaceStatus!.PersonalGoals!.goals!;
        long TokensIn(IEnumerable<RewardAmount> rewards) =>
            rewards.Where(static reward => reward.id == "currency.tokens").Sum(static reward => reward.amount);
        long GoalsAt(int units) => goals.Where(goal => goal.unlockPoints <= units).Sum(goal => TokensIn(goal.rewards));
        var gain = goals.Select(goal => GoalsAt(goal.unlockPoints) - goal.unlockPoints * price)
            .Concat(race.Rules.leagues.Select(league => (League: league, Units: (int)race.StrongestRivalIn(league.id) + 1))
                .Select(first => TokensIn(first.League.GetRewards(1)) + GoalsAt(first.Units) - first.Units * price)).Max();
        Target($"hay that is bought for goals and prizes costs more tokens than they bring, {-gain:0.0} at least", gain < 0);
    }

    static Robot WithClub(this Robot robot, string name)
    {
        robot.FoundClub(name);
        return robot;
    }

    static void MeasureCost()
    {
        using LocalServer small = new(start: Monday), large = new(start: Monday);
        var (few, many) = (RacerAmong(small, 100), RacerAmong(large, 10_000));
        // In turns, so that whatever else the machine does weighs on both alike.
        var rounds = Enumerable.Range(0, 300).Select(_ => (Few: Time(few), Many: Time(many))).Skip(50).ToArray();
        var (before, ratio) = (rounds.Median(static round => round.Few), rounds.Median(static round => round.Many / round.Few));
        Console.WriteLine($"asking how the race stands: {before:0.000} ms among 100 clubs, {ratio:0.00} times that among 10,000");
        Target("it costs at most one and a half times as much", ratio <= 1.5);
    }

    static double Time(Robot robot)
    {
        var start = Stopwatch.GetTimestamp();
        robot.RaceState();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>A member of a club of five that races nine others like it.</summary>
    static Robot RacerAmong(LocalServer server, int clubs)
    {
        var robot = server.NewRacer().WithClub("Owls");
        server.Run(core =>
        {
            var (database, edition) = (core.Database, core.Feature<Calendar>().At("race").Number);
            for (var i = 0; i < clubs; i++)
            {
                var (id, group) = ($"c{i}", i / 10 + 1);
                if (i % 10 == 0)
                    database.Execute($"insert into contest_groups values({group}, {"race"}, {edition}, 0, 10, {i}, 18, 78, {(i + 10 >= clubs ? 1 : 0)})");
                database.Execute(
                    $"insert into clubs(id, name, key, is_open, min_table, victory, json) values({id}, {id}, {id}, 1, 0, {i}, '{{}}')");
                if (i < clubs - 1)
                    database.Execute($"insert into contest_members(contest, edition, participant, group_id, joined) values({"race"}, {edition}, {id}, {group}, {core.Now})");
                database.Execute($"insert into scores values({"race"}, {edition}, {id}, 0, {i % 90 + 1}, {core.Now})");
                for (var member = 0; member < 5; member++)
                {
                    var account = $"{id}-{member}";
                    database.Execute($"insert into accounts(id, name, guest_number, created) values({account}, {"Member"}, {(long)i * 5 + member}, {core.Now})");
                    database.Execute($"insert into club_members values({account}, {id}, {"member"}, {core.Now})");
                    database.Execute(
                        $"insert into race_members(account, edition, club, given) values({account}, {edition}, {id}, {member})");
                }
            }
        });
        if (robot.EnterRace().HorseRaceStatus!.Current!.ClubLeaderboard.Any(static row => Rival.Is(row.id)))
            throw new InvalidOperationException("The club should race nine others of people.");
        return robot;
    }

    static void Target(string target, bool isMet)
    {
        Console.WriteLine($"{(isMet ? "met   " : "MISSED")} {target}");
        if (!isMet)
            Environment.ExitCode = 1;
    }
}
