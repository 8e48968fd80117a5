namespace Harbinet.Server;

/// <summary>The tables, as numbered steps for each owner. A step that has shipped is never changed: a new one follows it.</summary>
sealed class Schema
{
    const string Core = """
        create table accounts(id text primary key, name text not null, guest_number integer not null, created integer not null) without rowid;
        create table records(account text not null references accounts on delete cascade, kind text not null, json text not null,
            primary key(account, kind)) without rowid;
        create table balances(account text not null references accounts on delete cascade, currency text not null, amount integer not null check(amount >= 0),
            primary key(account, currency)) without rowid;
        create table ledger(line integer primary key, account text not null, currency text not null, change integer not null,
            reason text not null, at integer not null);
        create table answers(account text not null, id text not null, name text not null, json text not null, at integer not null, primary key(account, id));
        create table done_once(account text not null references accounts on delete cascade, key text not null, primary key(account, key)) without rowid;
        create table deadlines(kind text not null, key text not null, due integer not null, primary key(kind, key)) without rowid;
        """;

    readonly Dictionary<string, string[]> steps = new() { ["core"] = [Core] };

    public void Add(string owner, string[] ownersSteps) => steps.Add(owner, ownersSteps);

    public void BringUpToDate(Database database)
    {
        var done = database.First<long>($"select count(*) from sqlite_master where name = 'schema_steps'") == 0
            ? []
            : database.Query<string>($"select owner from schema_steps").CountBy(owner => owner).ToDictionary();
        if (done.Any(owner => owner.Value > (steps.GetValueOrDefault(owner.Key)?.Length ?? 0)))
            throw new ServerStartException(
                $"The server's database {database.Path} was written by a later version of Zivazo: update the game.");

        if (done.Count == 0)
            database.Script("create table schema_steps(owner text not null, step integer not null, primary key(owner, step))");
        foreach (var (owner, scripts) in steps)
        {
            for (var step = done.GetValueOrDefault(owner); step < scripts.Length; step++)
            {
                database.Script(scripts[step]);
                database.Execute($"insert into schema_steps values({owner}, {step + 1})");
            }
        }
    }
}
