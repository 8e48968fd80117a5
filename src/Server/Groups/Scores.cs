namespace Harbinet.Server.Groups;

/// <summary>A row of a ranking.</summary>
/// <param name="Participant">An account or a club.</param>
/// <param name="Reached">
/// When it got the last of its points: of equal scores the earlier stands first, and in a group a person before a computer.
/// </param>
public readonly record struct Score(string Participant, long Points, DateTime Reached);

/// <summary>What everybody has scored, by board and edition. Groups and all rankings read it; only <see cref="Add"/> writes.</summary>
public sealed class Scores : Feature
{
    const int RowsPerSlice = 500;

    /// <param name="tier">The grade or league, under which the score now stands.</param>
    public void Add(string board, int edition, string participant, int tier, long points) => Server.Database.Execute($"""
        insert into scores values({board}, {edition}, {participant}, {tier}, {points}, {Server.Now})
        on conflict do update set points = points + excluded.points, tier = excluded.tier, at = iif(excluded.points = 0, at, excluded.at)
        """);

    public long Of(string board, int edition, string participant) =>
        Server.Database.First<long>(
            $"select points from scores where board = {board} and edition = {edition} and participant = {participant}");

    /// <summary>The best of a tier, or of all. With the database of a <see cref="Search"/> it runs off the loop.</summary>
    public static List<Score> Best(Database database, string board, int edition, int count, int? tier = null) =>
    [
        .. (tier is null
            ? database.Query<(string Participant, long Points, long At)>($"""
                select participant, points, at from scores where board = {board} and edition = {edition} and points > 0
                order by points desc, at limit {count}
                """)
            : database.Query<(string Participant, long Points, long At)>($"""
                select participant, points, at from scores where board = {board} and edition = {edition} and tier = {tier} and points > 0
                order by points desc, at limit {count}
                """))
        .Select(static row => new Score(row.Participant, row.Points, new(row.At, DateTimeKind.Utc))),
    ];

    /// <returns>The place in that tier, or among all, and the points; both 0 for whoever has none there.</returns>
    public static (long Rank, long Points) Place(Database database, string board, int edition, string participant, int? tier = null)
    {
        if (database.Query<(long Points, long At, long Tier)>(
            $"select points, at, tier from scores where board = {board} and edition = {edition} and participant = {participant} and points > 0")
            is not [var (points, at, own)] || own != (tier ?? own))
            return (0, 0);
        var ahead = tier is null
            ? database.First<long>($"""
                select count(*) from scores where board = {board} and edition = {edition} and points >= {points} and (points > {points} or at < {at})
                """)
            : database.First<long>($"""
                select count(*) from scores where board = {board} and edition = {edition} and tier = {tier} and points >= {points} and (points > {points} or at < {at})
                """);
        return (ahead + 1, points);
    }

    /// <summary>Lets go of a board's old editions, a slice at a time. Scores of groups that still wait for somebody are kept.</summary>
    public void ClearBefore(string board, int edition)
    {
        if (Server.Database.Execute($"""
            delete from scores where (board, edition, participant) in (
                select board, edition, participant from scores where board = {board} and edition < {edition}
                    and not exists (select 1 from contest_members where contest = scores.board and contest_members.edition = scores.edition
                        and contest_members.participant = scores.participant)
                limit {RowsPerSlice})
            """) == RowsPerSlice)
            Server.Deadlines.After(TimeSpan.FromMilliseconds(20), () => ClearBefore(board, edition));
    }

    /// <summary>For an account or a club that ends.</summary>
    public void Forget(string participant) => Server.Database.Execute($"delete from scores where participant = {participant}");

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("scores", """
            create table scores(board text not null, edition integer not null, participant text not null, tier integer not null,
                points integer not null, at integer not null, primary key(board, edition, participant)) without rowid;
            create index scores_by_tier on scores(board, edition, tier, points desc, at);
            create index scores_by_rank on scores(board, edition, points desc, at);
            create index scores_by_participant on scores(participant);
            """);
        setup.On<AccountErasing>(erasing => Forget(erasing.Player.Id));
    }
}
