using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// How a match follows from its seed and its moves: which deal comes next, who starts it, how the turns are numbered and
/// when it is over. An instance walks a whole match and deals again at once; the game loop, which plays one deal at a time
/// and shows it, takes the same steps from the static members.
/// </summary>
public sealed class MatchCourse
{
    public const int Seats = 4;

    /// <summary>The first deal's starting seat is drawn from the seed.</summary>
    public const int DrawnStarter = -1;

    readonly List<GameAction> movesOfDeal = [];
    int nextStarter;

    public MatchCourse(GameMode mode, int seed, int targetScore)
    {
        Mode = mode;
        Score = new(targetScore);
        Begin(seed, DrawnStarter);
    }

    public GameMode Mode { get; }
    public MatchState Score { get; }

    /// <summary>The deal in play, already dealt; the last one when the match is over.</summary>
    public Game Deal { get; private set; } = null!;

    /// <summary>Where the match stood before <see cref="Deal"/>: all that a game loop needs to play it again.</summary>
    public DealStart Start { get; private set; }

    /// <summary>The moves made in <see cref="Deal"/> so far.</summary>
    public IReadOnlyList<GameAction> MovesOfDeal => movesOfDeal;

    /// <summary>How many deals came before this one, those that nobody took included.</summary>
    public int DealsBefore { get; private set; }

    /// <summary>The number of the running turn. Turns are numbered from 1 through the whole match.</summary>
    public int Turn { get; private set; }

    public int SeatOnTurn => Deal.GameState.currentPlayerId;

    public bool IsOver => IsDecided(Score);

    public static int SeedAfter(int dealSeed) => unchecked(dealSeed + 1);

    /// <summary>Who starts the next deal. Ask before the first trick: its winner takes the starting seat's place.</summary>
    public static int StarterAfter(Game deal) => (deal.GameState.startingPlayerId + 1) % Seats;

    public static bool IsDecided(MatchState score) => score.GetMatchResult(0) != MatchResult.Unfinished;

    public static int TeamOf(int seat) => seat % 2;

    /// <summary>Every change of the player on turn begins a turn, and so does the pause after a played deal that isn't the last.</summary>
    public static bool BeginsTurn(IGameStateChange change, MatchState score) =>
        change is TurnStateChange or CoincheTurnStateChange || (change is EndGame && !IsDecided(score));

    public MatchResult ResultOf(int seat) => Score.GetMatchResult(TeamOf(seat));

    /// <summary>Whether the move may come next. Nobody sends the dealing, nor the Coinche bid that passes out of turn.</summary>
    public ActionValidity Validate(GameAction move) => move switch
    {
        _ when IsOver => ActionValidity.WrongGamePhase,
        StartGame or StartPlay or ContractProposalCoinche => ActionValidity.WrongGamePhase,
        _ => Deal.Validate(move),
    };

    /// <summary>Carries out a move; after the last one of a deal, or when everybody has passed, the next deal is dealt.</summary>
    public void Apply(GameAction move)
    {
        if (Validate(move) is not ActionValidity.Ok and var refusal)
            throw new ArgumentException($"{move} is refused as {refusal} in deal {DealsBefore + 1}.", nameof(move));
        Deal.Process(move);
        movesOfDeal.Add(move);
        if (Deal.GameState.gamePhase != GamePhase.Shuffle || IsOver)
            return;
        DealsBefore++;
        Begin(SeedAfter(Start.Seed), nextStarter);
    }

    void Begin(int seed, int starter)
    {
        Start = new(seed, starter, Turn, Score.scores.Count);
        movesOfDeal.Clear();
        Deal = Game.CreateGame(new(Score, seed, Mode, Seats), starter);
        nextStarter = StarterAfter(Deal);
        Deal.GameStateChange += (_, args) => Turn += BeginsTurn(args.GameStateChange, Score) ? 1 : 0;
        Deal.Process(new StartGame());
    }
}

/// <summary>A match just before a deal: the deal's seed and starting seat, and the turns and scored deals that lie behind.</summary>
public readonly record struct DealStart(int Seed, int Starter, int TurnsBefore, int ScoresBefore);
