using Harbinet.Server.Prizes;
using Harbinet.Server.Tables;
using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Support;

/// <summary>Decides when a player is asked to rate the game. The gift for it comes once, and never depends on the stars.</summary>
sealed class Rating : Feature
{
    const string Gift = "ratingGift";
    const string Experiment = "ratingPrompt", EagerGroup = "active";
    const int FirstWins = 10, FirstWinsEager = 2, WinsBetween = 10, MostPrompts = 3, MostStars = 5, SatisfiedFrom = 4;

    static readonly TimeSpan AfterNoVote = TimeSpan.FromDays(7), AfterFewStars = TimeSpan.FromDays(30);

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("rating", """
            create table ratings(account text not null references accounts on delete cascade, at integer not null, stars integer not null);
            create index ratings_by_account on ratings(account);
            create index ratings_by_date on ratings(at);
            """);
        setup.OpenAppPart("rating", player => StateOf(player, player.Record<RatingProgress>()));
        setup.On<MatchEnded>(ended =>
        {
            if (ended.Result.result != MatchResult.Won || ended.Table.IsTutorial)
                return;
            var progress = ended.Player.Record<RatingProgress>();
            progress.wins++;
            if (progress.state == RatingState.WaitingTrigger && StateOf(ended.Player, progress).State != RatingState.WaitingTrigger)
                ended.Player.Push(NotificationCodeId.RateUs, StateOf(ended.Player, progress), afterAnswer: true);
        });
        setup.Command("ratings", "", "how many stars players have given, and who gave the latest", List);
    }

    /// <summary>Asks now if it is time.</summary>
    RateUsV2Notification StateOf(Caller player, RatingProgress progress)
    {
        var firstWins = Server.Feature<Experiments>().GroupOf(player, Experiment) == EagerGroup ? FirstWinsEager : FirstWins;
        if (progress.state == RatingState.WaitingTrigger && progress.wins >= (progress.winsDue ?? firstWins) && player.Now >= progress.due)
            (progress.state, progress.trigger) =
                (progress.hasGift ? RatingState.ShouldVoteNoRedeem : RatingState.ShouldVoteAndRedeem, "wins");
        // Whoever has moved here may have had the gift on the earlier server.
        if (progress.state is RatingState.ShouldVoteAndRedeem or RatingState.ShouldRedeem && player.HasDone(Gift))
            progress.state = progress.state == RatingState.ShouldRedeem ? RatingState.Disabled : RatingState.ShouldVoteNoRedeem;
        return new() { State = progress.state, triggerId = progress.trigger, iteration = progress.iteration };
    }

    [Call("Rating_RegisterUserAction")]
    RegisterActionResponse Register(Caller player, RegisterActionRequest request)
    {
        if (request.stars is < 0 or > MostStars)
            throw new Refusal("noSuchRating", $"A rating has up to {MostStars} stars.");
        var progress = player.Record<RatingProgress>();
        if (progress.state is not (RatingState.ShouldVoteAndRedeem or RatingState.ShouldVoteNoRedeem))
            return new() { nextState = StateOf(player, progress) };
        if (request.stars == 0)
        {
            Wait(progress, player.Now + AfterNoVote, WinsBetween);
        }
        else
        {
            Server.Database.Execute($"insert into ratings values({player.Id}, {player.Now}, {request.stars})");
            progress.stars = request.stars;
            progress.state = progress.state == RatingState.ShouldVoteAndRedeem ? RatingState.ShouldRedeem : RatingState.Disabled;
        }

        return new() { nextState = StateOf(player, progress) };
    }

    [Call("Rating_Redeem")]
    RedeemResponse Redeem(Caller player)
    {
        var progress = player.Record<RatingProgress>();
        if (progress.state != RatingState.ShouldRedeem || !player.Once(Gift))
            throw new Refusal("nothingToRedeem", "There is no gift for a rating now.");
        progress.hasGift = true;
        if (progress.stars >= SatisfiedFrom)
            progress.state = RatingState.Disabled;
        else
            Wait(progress, player.Now + AfterFewStars, 0, isLast: true);
        return new() { rewards = player.GrantPrize(Gift, because: Gift), nextState = StateOf(player, progress) };
    }

    static void Wait(RatingProgress progress, DateTime due, int wins, bool isLast = false)
    {
        progress.iteration++;
        progress.state =
            progress.isLast || (progress.iteration >= MostPrompts && !isLast) ? RatingState.Disabled : RatingState.WaitingTrigger;
        (progress.due, progress.winsDue, progress.isLast) = (due, progress.wins + wins, isLast);
    }

    string List(CommandLine line)
    {
        var all = Server.Database.Query<(long Stars, long Votes)>(
            $"select stars, count(*) from ratings group by stars order by stars desc");
        var latest = Server.Database.Query<(string Id, long At, long Stars)>(
            $"select account, at, stars from ratings order by at desc limit 20");
        return all.Count == 0 ? "Nobody has voted." : string.Join('\n',
        [
            .. all.Select(static entry => $"{entry.Stars} stars: {entry.Votes}"), "",
            .. latest.Select(vote =>
                $"{new DateTime(vote.At):yyyy-MM-dd HH:mm}  {vote.Stars} stars  {Moderation.Describe(Server.Player(vote.Id))}"),
        ]);
    }

    sealed class RatingProgress
    {
        public RatingState state = RatingState.WaitingTrigger;
        public string trigger = "";
        public int iteration;
        public int wins;
        public int? winsDue;
        public DateTime due;
        public int stars;
        public bool hasGift;

        /// <summary>Nothing follows the next prompt.</summary>
        public bool isLast;
    }
}
