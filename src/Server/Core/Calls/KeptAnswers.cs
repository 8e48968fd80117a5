namespace Harbinet.Server;

/// <summary>The answer to a call that changed something is kept with the change, so that a repeat changes nothing.</summary>
sealed class KeptAnswers : Feature
{
    /// <summary>Some are a hundred thousand characters long, and what is deleted is overwritten.</summary>
    const int RowsPerSlice = 10;

    /// <summary>The limit for one account. Beyond it, the latest of half as many are kept: a game repeats a call within minutes.</summary>
    const int MostCharacters = 1 << 20;

    static readonly TimeSpan KeptFor = TimeSpan.FromDays(1);

    readonly Dictionary<string, int> charactersKept = [];

    public string? Find(string account, Envelope call) =>
        call.Id.Length == 0
            ? null
            : Server.Database.First<string>(
                $"select json from answers where account = {account} and id = {call.Id} and name = {call.Name}");

    public void Keep(string account, Envelope call, string answer)
    {
        if (call.Id.Length == 0)
            return;
        Server.Database.Execute($"insert or replace into answers values({account}, {call.Id}, {call.Name}, {answer}, {Server.Now})");
        if ((charactersKept[account] = charactersKept.GetValueOrDefault(account) + answer.Length) < MostCharacters)
            return;
        charactersKept[account] = MostCharacters / 2;
        Server.Database.Execute($"""
            delete from answers where rowid in (select line from
                (select rowid as line, sum(octet_length(json)) over (order by rowid desc) as total from answers where account = {account})
                where total > {MostCharacters / 2})
            """);
    }

    protected internal override void SetUp(Setup setup) => setup.Hourly(ClearOld);

    // Rows lie in the order of their age, so the oldest are found without an index.
    void ClearOld()
    {
        var limit = Server.Now - KeptFor;
        if (Server.Database.Execute(
            $"delete from answers where rowid in (select rowid from answers order by rowid limit {RowsPerSlice}) and at < {limit}")
            == RowsPerSlice)
            Server.Deadlines.After(TimeSpan.FromMilliseconds(10), ClearOld);
    }
}
