using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>
/// A part of the game to which the random player comes back again and again: `random 20 7 4 clubs`. Each has a file in this folder, and
/// goes by its class's name. Whoever adds one begins with a copy of its neighbour. What stands in a list twice is drawn twice as often.
/// </summary>
abstract class Corner
{
    static IEnumerable<Corner> All =>
        typeof(Corner).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Corner)))
            .Select(static type => (Corner)Activator.CreateInstance(type)!);

    /// <summary>From the home, button after button: "castle > tickets".</summary>
    public abstract string[] Ways { get; }

    /// <summary>
    /// Parts of the names of the screens that belong here. From any other the player turns back, but for those in which prizes are opened.
    /// </summary>
    public abstract string[] Screens { get; }

    /// <summary>
    /// How the names of the buttons begin that do something here, beside those that confirm, collect or go on everywhere.
    /// </summary>
    public abstract string[] Deeds { get; }

    /// <summary>Entries of the calendar. The machine sleeps until one of them is about to begin or to end, or has just done so.</summary>
    public virtual string[] Deadlines => ["day", "week"];

    /// <summary>What comes between a click and its answer. Few of these are losses, which excuse errors.</summary>
    public virtual Action[] Mishaps =>
    [
        Hands.ClickTwoThings, Hands.ClickTwoThings, Hands.GoBack, Hands.GoBack, Hands.Resize, Hands.Minimise,
        Session.Mishaps.Lag, Session.Mishaps.Lag, Session.Mishaps.CutTheSocket, Session.Mishaps.KillTheGame,
    ];

    /// <summary>What is done here in other ways than by pressing a button.</summary>
    public virtual Action[] Pastimes => [];

    /// <summary>What the player's friends do, who share a club with the player. Without any they live as usual.</summary>
    public virtual Action<Robot>[] OthersDo => [];

    /// <summary>
    /// Parts of errors that are nobody's fault here. At a deadline, a match may come too late for its event, and a changed mission or a
    /// television's prize for its day; a restart takes the services away a frame before whoever asks for them.
    /// </summary>
    public virtual string[] Expected =>
        ["server did not confirm", "No video was watched for video.DefaultRewardedVideo", "Television Execute", "No Service provider"];

    protected Session Session { get; private set; } = null!;

    protected Hands Hands { get; private set; } = null!;

    protected string You => Session.Rig.UserId;

    protected Acquaintances Others => Session.Acquaintances!;

    string Name => GetType().Name.ToLowerInvariant();

    public static Corner Find(string name) => All.FirstOrDefault(corner => corner.Name == name)
        ?? throw new ArgumentException(
            $"The random player doesn't know \"{name}\", but {string.Join(", ", All.Select(static corner => corner.Name).Order())}.");

    public void Enter(Session session, Hands hands) => (Session, Hands) = (session, hands);

    /// <summary>Who plays here, and what the server offers more often than usual.</summary>
    public virtual RigOptions Arrange(RigOptions usual) => usual;

    /// <summary>Gives what is needed here, at the start and again and again. The friends get it, too.</summary>
    public virtual void Endow(Caller player)
    {
    }

    /// <summary>The moments of the <see cref="Deadlines"/>, and others like them.</summary>
    public virtual IEnumerable<DateTime> MomentsFor(Caller player) => Deadlines.Select(entry => player.Server.Feature<Calendar>().At(entry))
        .SelectMany(static edition => (DateTime[])[edition.Announced, edition.Start, edition.End, edition.Gone]);

    protected static void Give(Caller player, int amount, params ReadOnlySpan<string> currencies)
    {
        foreach (var currency in currencies)
            player.Wallet.Add(currency, amount, because: "test");
    }
}
