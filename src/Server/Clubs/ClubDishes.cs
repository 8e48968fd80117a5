using Harbinet.Club;
using Harbinet.Server.Groups;
using Harbinet.Server.Restaurant;

namespace Harbinet.Server.Clubs;

/// <summary>Ranks the clubs by the dishes that their members have cooked this season while they were in them.</summary>
sealed class ClubDishes : Feature
{
    const string Board = "clubDishes", Entry = "season";
    const int MostListed = 50;

    int Season => Server.Feature<Calendar>().At(Entry).Number;

    protected internal override void SetUp(Setup setup)
    {
        setup.On<DishCollected>(cooked =>
        {
            if (cooked.Player.Club() is { } club)
                Server.Feature<Scores>().Add(Board, Season, club.Id, 0, cooked.Portions);
        });
        setup.Hourly(() => Server.Feature<Scores>().ClearBefore(Board, Season - 1));
    }

    [Call("Club_LeaderboardDishes")]
    Search Rank(Caller _)
    {
        var season = Season;
        return Search.For(
            database => Scores.Best(database, Board, season, MostListed),
            (_, best) => new Club_LeaderboardDishesEventDataOutput { Entries = [.. best.Select(Describe).OfType<ClubLBDishesItem>()] });
    }

    /// <summary>Null for a club that has ended.</summary>
    ClubLBDishesItem? Describe(Score score, int place) =>
        Server.Feature<ClubRegister>().Find(score.Participant) is not { } club ? null : new()
        {
            rank = place + 1, id = club.Id, name = club.Name, dishes = score.Points,
            members = (int)Server.Feature<ClubRegister>().CountOf(club.Id), logo = club.Logo,
            xrStars = club.Stars,
        };
}
