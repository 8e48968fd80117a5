namespace Harbinet.Bench;

/// <summary>
/// Three months in the lives of players who never pay money and use everything else: what opens when, where each currency comes from
/// and goes, and whether they can take part in every event. Fails when the catalogue misses a target. Argument:
/// how many players of each temper.
/// </summary>
[Bench("economy")]
static class EconomyBench
{
    const int Month = 30;

    static readonly Temper Careful =
        new("careful players who watch no video", Stakes: 4, Skill: 0.5, IsGambler: false, WatchesVideos: false);
    static readonly Temper Bold = new("gamblers who watch every video", Stakes: 1, Skill: 0.5, IsGambler: true, WatchesVideos: true);

    /// <summary>Half of what they stake is lost, so they live on what is free.</summary>
    static readonly Temper Hapless =
        new("gamblers who win a quarter of their matches", Stakes: 1, Skill: 0.25, IsGambler: true, WatchesVideos: false);

    public static void Run(string[] args)
    {
        var count = args.Length > 0 ? int.Parse(args[0]) : 20;
        List<Life> usual = [.. Live(count, Careful), .. Live(count, Bold)], hapless = Live(count, Hapless);
        List<Life> everybody = [.. usual, .. hapless];
        Target("the second table opens on the first day", usual.All(static life => life.Tables.OpenedOn[1] == 1));
        Target("one opens in the second half of the month, and another after it",
            usual.All(static life => life.Tables.OpenedOn.Any(static day => day is > Month / 2 and <= Month)
                && life.Tables.OpenedOn.Any(static day => day > Month)));
        Target("the last table doesn't open within the month", everybody.All(static life => life.Tables.OpenedOn[^1] is null or > Month));
        Target($"matches bring more coins than all else together, {usual.Min(static life => life.Money.ShareOfMatches):P0} at least",
            usual.All(static life => life.Money.ShareOfMatches > 0.5));
        Target("nobody is unable to play for more than a free chest's four hours",
            everybody.All(static life => life.Tables.Waits.All(static wait => wait <= TablePlayer.LongestWait)));
        Target("nobody meets a limit that is meant for altered games", everybody.All(static life => !life.Tables.HasMetALimit));
        var sundays = Enumerable.Range(0, usual[0].Tables.Ladder.Length * 6).AsParallel().WithDegreeOfParallelism(3)
            .Select(static day => RainySunday.Play(day / 6, seed: day + 1)).ToList();
        Target($"nor does anybody who plays for ten hours, up to {sundays.Max(static day => day.Matches)} matches",
            sundays.TrueForAll(static day => day.IsUnlimited));
        foreach (var name in Attendance.Events)
            Target($"who never buys takes part in every edition: {name}, {everybody.Sum(life => life.Events.Of(name).Joined)} of {everybody.Sum(life => life.Events.Of(name).Offered)}",
                everybody.All(life => life.Events.Of(name) is { Offered: > 0 } taken && taken.Joined == taken.Offered));
        Target("the restaurant's second floor opens within three days of the first",
            usual.All(static life => life.Restaurant.OpenedOn is [var first, var second, ..] && second - first <= 3));
        Target("its last floor doesn't open within the month",
            everybody.All(static life => life.Restaurant.OpenedOn.Count < 6 || life.Restaurant.OpenedOn[5] > Month));
        Target("it brings less than half of all coins gained outside matches", usual.All(static life => life.Money.CookedShare < 0.5));
        PrintLaps();
        var (chests, lastDay) = MonthOfPlay.ClimbThePass(matchesADay: 10, players: 20);
        Target($"ten matches a day finish the pass's free track between the 22nd and the 28th: {chests:0.0} chests by day {lastDay:0.0}",
            chests >= 25 && lastDay is >= 22 and <= 28);
        Target($"three a day reach half of it: {MonthOfPlay.ClimbThePass(3, 20).Chests:0.0} chests",
            MonthOfPlay.ClimbThePass(3, 20).Chests >= 12);
        var (coupons, tokens) = MonthOfPlay.PrintCoupons(players: 40);
        Target($"the factory's coupons are cheaper than the store's 5 tokens: {coupons:0.0} an edition at {tokens:0.0} tokens each",
            tokens < 5);
        foreach (var (game, share) in MiniGamesOdds.Measure())
            Target($"a mini-game returns less than it costs: {game}, {share:P0}", share < 1);
        foreach (var (offer, share) in TokenOffers.Measure())
            Target($"for tokens, nothing returns more than they buy elsewhere: {offer}, {share:P0}", share <= 1);
    }

    static List<Life> Live(int count, Temper temper)
    {
        var lives = Enumerable.Range(1, count).AsParallel().AsOrdered().WithDegreeOfParallelism(3)
            .Select(seed => Life.Live(seed, temper)).ToList();
        Print($"{count} {temper.Name}", lives);
        return lives;
    }

    static void PrintLaps()
    {
        foreach (var (table, coupons) in Traveller.Laps(players: 60))
            Target($"a lap of the adventure takes 15 to 25 coupons at {table}: {coupons:0.0}", coupons is >= 15 and <= 25);
    }

    static void Print(string title, List<Life> lives)
    {
        Console.WriteLine($"{title}\n  table    stake   opened by   on day: first  median  last");
        foreach (var (index, table) in lives[0].Tables.Ladder.Index())
            PrintOpening($"{table.tableHeaderText,-5} {TablePlayer.StakeOf(table),8}",
                [.. lives.Select(life => life.Tables.OpenedOn[index]).OfType<int>()]);
        for (var floor = 0; floor < 6; floor++)
            PrintOpening($"floor {floor + 1,8}",
                [.. lives.Where(life => life.Restaurant.OpenedOn.Count > floor).Select(life => life.Restaurant.OpenedOn[floor])]);

        Console.WriteLine($"  missions a day: {lives.Average(static life => life.Missions.Missions) / Life.Days:0.0}; "
            + $"weekly gifts: {lives.Average(static life => life.Missions.Gifts) * 7 / Life.Days:0.0} a week");
        Console.WriteLine($"  albums filled: {string.Join(", ", lives[0].Stickers.Filled.Keys.Select(album => $"{album} {lives.Average(life => life.Stickers.Filled[album]):0.0}"))}; "
            + $"sticker gifts {lives.Average(static life => life.Stickers.Gifts):0.0}");
        Console.WriteLine($"  steps of the adventure: {lives.Average(static life => life.Adventure.Steps):0.0}; cups: {lives.Average(static life => life.Cups.Cups):0.0}");
        var waits = lives.SelectMany(static life => life.Tables.Waits).ToList();
        var coins = lives.Select(static life => life.Tables.Coins).Order().ToList();
        Console.WriteLine(
            $"  couldn't afford a match: {lives.Average(static life => life.Tables.Waits.Count > 0 ? 1 : 0):P0} of the players, "
            + $"before {waits.Count / (lives.Count * Life.Days * 10.0):P2} of the matches; longest wait {waits.DefaultIfEmpty().Max():hh\\:mm}");
        Console.WriteLine($"  coins at the end: least {coins[0]}, median {coins[coins.Count / 2]}, most {coins[^1]}");
        MoneyFlow.Print([.. lives.Select(static life => life.Money)]);
        Console.WriteLine();

        void PrintOpening(string name, int[] days)
        {
            Array.Sort(days);
            var when = days.Length == 0 ? "" : $"{days[0],15} {days[days.Length / 2],7} {days[^1],5}";
            Console.WriteLine($"  {name} {(double)days.Length / lives.Count,11:P0} {when}");
        }
    }

    static void Target(string target, bool isMet)
    {
        Console.WriteLine($"{(isMet ? "met   " : "MISSED")} {target}");
        if (!isMet)
            Environment.ExitCode = 1;
    }
}
