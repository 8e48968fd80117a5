namespace Harbinet.Server.Matches;

/// <summary>A move as it was sent, which is how it is sent again.</summary>
sealed record StoredMove(string Sender, string Data);

/// <summary>The matches in the database. A closed one keeps its record for a day, for results that are claimed late.</summary>
sealed class MatchStore(Database database)
{
    public const string Tables = """
        create table matches(alias text primary key, json text not null, turn integer not null, seconds integer not null, closed integer);
        create index matches_by_closing on matches(closed);
        create table match_moves(alias text not null, number integer not null, sender text not null, data text not null,
            primary key(alias, number)) without rowid;
        """;

    public void Add(MatchRecord match) =>
        database.Execute($"insert into matches values({match.alias}, {RecordJson.WriteSet(match)}, 0, 0, null)");

    public void Save(MatchRecord match) =>
        database.Execute($"update matches set json = {RecordJson.WriteSet(match)} where alias = {match.alias}");

    public void SaveClock(string alias, int turn, int seconds) =>
        database.Execute($"update matches set turn = {turn}, seconds = {seconds} where alias = {alias}");

    public void AddMove(string alias, int number, StoredMove move) =>
        database.Execute($"insert into match_moves values({alias}, {number}, {move.Sender}, {move.Data})");

    public void Close(MatchRecord match, DateTime now)
    {
        // Nobody can claim anything of it.
        if (match.Taken.All(static seat => !seat.hasPaid))
        {
            database.Execute($"delete from matches where alias = {match.alias}");
            database.Execute($"delete from match_moves where alias = {match.alias}");
            return;
        }

        database.Execute($"update matches set json = {RecordJson.WriteSet(match)}, closed = {now} where alias = {match.alias}");
        database.Execute($"delete from match_moves where alias = {match.alias}");
    }

    public void ClearClosedBefore(DateTime limit) => database.Execute($"delete from matches where closed < {limit}");

    /// <param name="nobody">An id to stand in the account's place.</param>
    public IEnumerable<bool> SlicesWithout(string account, string nobody)
    {
        const int rows = 100;
        var (at, last) =
            (database.First<long>($"select min(rowid) from matches") - 1, database.First<long>($"select max(rowid) from matches"));
        for (; at < last; at += rows)
        {
            foreach (var alias in database.Query<string>(
                $"select alias from matches where rowid > {at} and rowid <= {at + rows} and instr(json, {account})"))
            {
                var match = Find(alias)!;
                if (match.SeatOf(account) is { } seat)
                    seat.properties = new();
                Save(match);
                database.Execute($"update matches set json = replace(json, {account}, {nobody}) where alias = {alias}");
            }

            yield return true;
        }
    }

    public MatchRecord? Find(string alias) =>
        database.First<string>($"select json from matches where alias = {alias}") is { } json ? RecordJson.Read<MatchRecord>(json) : null;

    public IEnumerable<(MatchRecord Match, int Turn, int Seconds)> Open() =>
        database.Query<(string Json, long Turn, long Seconds)>($"select json, turn, seconds from matches where closed is null")
            .Select(row => (RecordJson.Read<MatchRecord>(row.Json), (int)row.Turn, (int)row.Seconds));

    public IEnumerable<StoredMove> MovesOf(string alias) =>
        database.Query<(string Sender, string Data)>($"select sender, data from match_moves where alias = {alias} order by number")
            .Select(row => new StoredMove(row.Sender, row.Data));
}
