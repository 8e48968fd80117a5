namespace Harbinet.Server;

/// <summary>What a feature can add to the server.</summary>
public sealed class Setup
{
    readonly GameServer server;

    internal Setup(GameServer server) => this.server = server;

    internal Schema Schema { get; } = new();
    internal List<Action> Checks { get; } = [];
    internal Dictionary<string, Func<Caller, object>> UserDataDefaults { get; } = [];
    internal Dictionary<string, Func<Caller, object>> Standings { get; } = [];

    public T Feature<T>() where T : Feature => server.Feature<T>();

    /// <summary>
    /// SQL scripts, each run once in a database's life. Rows of an account say <c>references accounts on delete cascade</c>.
    /// </summary>
    public void Tables(string owner, params string[] steps) => Schema.Add(owner, steps);

    /// <summary>Runs when all features are set up: the place to check ids against other catalogues, or to add to another feature.</summary>
    public void Check(Action check) => Checks.Add(check);

    /// <summary>Hears an event inside the turn that raises it; lower orders hear first.</summary>
    public void On<TEvent>(Action<TEvent> hear, int order = 0) => server.Events.Add(hear, order);

    /// <summary>A key that every player's user data have, with its value until it is set.</summary>
    public void UserData(string key, object initial) => UserDataDefaults.Add(key, _ => initial);

    public void UserData(string key, Func<Caller, object> initial) => UserDataDefaults.Add(key, initial);

    /// <summary>
    /// How things stand after a call, which its answer tells beside what the call has done. It is long, so it isn't kept for a repeat, but
    /// told anew. Nothing stands in both.
    /// </summary>
    public void Standing(string call, Func<Caller, object> tell) => Standings.Add(call, tell);

    /// <summary>Rewards whose id begins with the prefix. <paramref name="grant"/> answers what was really given.</summary>
    /// <param name="exists">Whether a whole id names something; without it all do.</param>
    public void Reward(string prefix, GrantReward grant, Func<string, bool>? exists = null) =>
        server.Goods.AddReward(prefix, grant, exists);

    /// <summary>
    /// A currency that is taken away when its period is over. <paramref name="settle"/> does so if it is due, before anything is added, so
    /// that what comes afterwards doesn't go with the rest.
    /// </summary>
    /// <param name="id">With "currency.".</param>
    public void Lapsing(string id, Action<Caller> settle) => Reward(id, (player, reward, because) =>
    {
        settle(player);
        return [Amounts.Reward(id, player.Wallet.Add(id, reward.amount, because))];
    }, other => other == id);

    /// <summary>
    /// Costs whose id begins with the prefix. <paramref name="pay"/> throws a <see cref="Refusal"/> when it can't be paid.
    /// </summary>
    public void Cost(string prefix, Func<Caller, PaymentAmount, bool> canPay, PayCost pay, Func<string, bool>? exists = null) =>
        server.Goods.AddCost(prefix, canPay, pay, exists);

    /// <summary>What to do, given its key, when a stored deadline of this kind is due.</summary>
    public void Deadline(string kind, Action<string> due) => server.Deadlines.AddKind(kind, due);

    /// <summary>Runs soon after the start and then every hour, to clear what has grown old.</summary>
    public void Hourly(Action tidy) => On<ServerStarted>(_ => Repeat(TimeSpan.FromMinutes(1), tidy));

    /// <param name="pattern">A path in which "{name}" stands for one segment and a last "{*name}" for the rest.</param>
    public void Web(string method, string pattern, Func<WebVisit, WebReply> serve) => SlowWeb(method, pattern, visit => serve(visit));

    /// <summary>The same for an address whose replies need work that would hold up the loop.</summary>
    public void SlowWeb(string method, string pattern, Func<WebVisit, SlowReply> serve) => server.Routes.Add(method, pattern, serve);

    /// <summary>An address that takes a file, which is written to the disk beside the loop.</summary>
    /// <param name="admit">Says in a turn of its own, before anything of the file is read, whether it may come.</param>
    public void File(string method, string pattern, Func<WebVisit, long, FilePermit> admit) =>
        server.Routes.AddForFiles(method, pattern, admit);

    /// <summary>A command of whoever runs the server: <c>./serve NAME PARAMETERS</c>, a turn like any other.</summary>
    /// <param name="parameters">As the help shows them: capitals stand for what is to be typed.</param>
    /// <param name="run">Answers what is to be printed; a <see cref="CallFailed"/> is printed as the one reason why not.</param>
    public void Command(string name, string parameters, string does, Func<CommandLine, string> run) =>
        server.Commands.Add(name, parameters, does, run);

    // Two timers, so that a failed tidying doesn't take the next one with it.
    void Repeat(TimeSpan wait, Action tidy)
    {
        server.Deadlines.After(wait, tidy);
        server.Deadlines.After(wait, () => Repeat(TimeSpan.FromHours(1), tidy));
    }
}
