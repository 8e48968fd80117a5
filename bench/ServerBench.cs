using System.Diagnostics;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Accounts;
using Microsoft.Data.Sqlite;

namespace Harbinet.Bench;

/// <summary>
/// What a call that changes a balance costs through the whole server, beside its rows alone; and how soon the server is there.
/// </summary>
[Bench("server", IsCrowded = true)]
static class ServerBench
{
    const int Sockets = 64;
    const int Rounds = 9;

    static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(5), Round = TimeSpan.FromSeconds(1);

    /// <returns>How many calls it has done in that time.</returns>
    internal delegate long Load(TimeSpan time);

    public static void Run(string[] args)
    {
        using var small = ServerWith(accounts: 100);
        using var large = ServerWith(accounts: 100_000);
        using var plain = ServerWith(accounts: 100);
        var starts = Enumerable.Range(0, Rounds).Select(_ => SecondsToFirstSignIn(small)).Order().ToArray();
        Console.WriteLine($"process start to first sign-in: {starts[Rounds / 2]:0.00} s (best {starts[0]:0.00})");

        using var connection = new SqliteConnection($"Data Source={plain.DatabasePath};Pooling=false");
        using Crowd ofSmall = new(), ofLarge = new();
        Load[] loads = [DirectWrites(connection), Calls(small, ofSmall), Calls(large, ofLarge)];
        var rounds = InTurns(loads);

        Console.WriteLine($"""
            the same rows written directly, {Sockets} calls to a commit: {rounds.Median(rates => rates[0]):N0} a second
            calls from {Sockets} sockets, 100 accounts: {rounds.Median(rates => rates[1]):N0} a second, {rounds.Median(rates => rates[1] / rates[0]):0.00} of that
            with 100,000 accounts: {rounds.Median(rates => rates[2]):N0} a second, {rounds.Median(rates => rates[2] / rates[1]):0.00} of that with 100
            """);
    }

    /// <summary>The rates of all loads, round by round, so that whatever else the machine does weighs on them alike.</summary>
    internal static double[][] InTurns(params Load[] loads)
    {
        foreach (var load in loads)
            load(WarmUp);
        return [.. Enumerable.Range(0, Rounds).Select(_ => Array.ConvertAll(loads, Rate))];
    }

    internal static ServerProcess ServerWith(int accounts)
    {
        var server = new ServerProcess("""{"messagesPerSecond": 1000000}""");
        using var core = new LocalServer(database: DatabaseFile.Open(server.DatabasePath));
        for (var made = 0; made < accounts; made += 100)
            core.Run(turn => Enumerable.Range(0, 100).Sum(_ => turn.Feature<SignIn>().CreateAccount().Wallet.Add("tokens", 1, "bench")));
        return server;
    }

    static double SecondsToFirstSignIn(ServerProcess server)
    {
        var (line, watch) = (server.Connect(), Stopwatch.StartNew());
        server.Start();
        var reply = line.Request(WebCall.Post(WebPath.SignIn,
            Foundation.RecordJson.Write(new SignInRequest(new(Identity.Device, $"{Guid.NewGuid()}"), create: true)))).Result;
        watch.Stop();
        server.Kill();
        return reply.IsSuccess ? watch.Elapsed.TotalSeconds : throw new InvalidOperationException(reply.Text);
    }

    internal static Load Calls(ServerProcess server, Crowd crowd, string name = Teller.Call)
    {
        server.Start();
        var (line, answered) = (server.Connect(), 0L);
        for (var i = 0; i < Sockets; i++)
            KeepCalling(crowd.Add(line));
        return time =>
        {
            answered = 0;
            crowd.RunFor(time);
            return answered;
        };

        void KeepCalling(Robot robot) => robot.Start(name).Then(call =>
        {
            answered += call.Reply!.Kind == EnvelopeKind.Answer ? 1 : throw new InvalidOperationException(call.Reply.Payload);
            KeepCalling(robot);
        });
    }

    /// <summary>A balance, its ledger line and the kept answer, by prepared statements and with the server's own durability.</summary>
    static Load DirectWrites(SqliteConnection connection)
    {
        connection.Open();
        new SqliteCommand($"{DatabaseFile.Pragmas}; pragma synchronous = full; pragma temp_store = memory", connection).ExecuteNonQuery();
        var accounts = Dapper.SqlMapper.Query<string>(connection, $"select id from accounts limit {Sockets}").ToArray();
        var begin = new SqliteCommand("begin immediate", connection);
        var commit = new SqliteCommand("commit", connection);
        var write = new SqliteCommand("""
            insert into balances values($account, 'tokens', 1) on conflict do update set amount = amount + 1;
            insert into ledger(account, currency, change, reason, at) values($account, 'tokens', 1, 'teller', 639000000000000000);
            insert into answers values($account, $id, 'Teller_Pay', '{"transactionDelta":{"_map":[{"key":"tokens","value":1}]}}', 639000000000000000);
            """, connection);
        var (account, id, written) = (write.Parameters.Add("$account", SqliteType.Text), write.Parameters.Add("$id", SqliteType.Text), 0L);
        return time =>
        {
            var before = written;
            for (var watch = Stopwatch.StartNew(); watch.Elapsed < time; commit.ExecuteNonQuery())
            {
                begin.ExecuteNonQuery();
                foreach (var owner in accounts)
                {
                    (account.Value, id.Value) = (owner, $"0123456789ab-{written++ / Sockets}");
                    write.ExecuteNonQuery();
                }
            }

            return written - before;
        };
    }

    static double Rate(Load load)
    {
        var watch = Stopwatch.StartNew();
        return load(Round) / watch.Elapsed.TotalSeconds;
    }
}
