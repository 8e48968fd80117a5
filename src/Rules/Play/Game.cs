using Harbinet.Foundation.RandomExtensions;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// One deal of a match, from the shuffled deck to its score. <see cref="Validate"/> a move, then
/// <see cref="Process"/> it: each of its changes is applied and announced before the next is computed.
/// </summary>
/// <remarks>
/// An exception that a subscriber throws ends the move where it stands: the changes so far stay applied, the rest
/// never comes, and the exception reaches whoever called <see cref="Process"/>. That caller must catch it and give
/// the deal up (or build it again from its seed and moves); going on would play a different game from the others.
/// </remarks>
public sealed class Game : IGame
{
    readonly IActionExecutor actionExecutor;
    readonly IScoreCalculator scoreCalculator;
    readonly GameStateChangeVisitor gameStateChangeVisitor = new();
    bool processing;

    public Game(GameState gState, MatchState mState, IActionValidator validator, IActionExecutor executor, IScoreCalculator sCalculator)
    {
        ArgumentNullException.ThrowIfNull(gState);
        ArgumentNullException.ThrowIfNull(mState);
        ArgumentNullException.ThrowIfNull(validator);
        ArgumentNullException.ThrowIfNull(executor);
        ArgumentNullException.ThrowIfNull(sCalculator);
        GameState = gState;
        MatchState = mState;
        actionValidator = validator;
        actionExecutor = executor;
        scoreCalculator = sCalculator;
    }

    /// <summary>Shared with every game of the match.</summary>
    public MatchState MatchState { get; }

    public GameState GameState { get; }
    public IActionValidator actionValidator { get; }

    /// <summary>The moves carried out so far, the last one on top.</summary>
    public Stack<ExecutedAction> history { get; } = new();

    /// <summary>Every change right after it was applied; the end of the match comes as an <see cref="Rules.EndMatch"/> change.</summary>
    public event EventHandler<GameStateChangedEventArgs>? GameStateChange;

    /// <summary>
    /// The deal of a seed, the same on every client; a <paramref name="startingPlayer"/> of -1 is drawn from the seed too.
    /// </summary>
    public static Game CreateGame(GameInitializer initializer, int startingPlayer)
    {
        // The starting seat has a generator of its own: whether it is drawn or given must not change the cards.
        if (startingPlayer == -1)
            startingPlayer = new Random(initializer.randomSeed).Next(0, initializer.numberOfPlayers);
        var game = Create(initializer, startingPlayer);
        game.GameState.deck!.cardList.Shuffle(new Random(initializer.randomSeed).Next);
        return game;
    }

    /// <summary>A game with a chosen deck, as tutorials and tests need it.</summary>
    public static Game CreateFakeGame(GameInitializer initializer, int startingPlayer, IEnumerable<int> deck)
    {
        var game = Create(initializer, startingPlayer);
        game.GameState.deck!.cardList = [.. deck];
        return game;
    }

    static Game Create(GameInitializer initializer, int startingPlayer)
    {
        var state = new GameState(initializer, initializer.numberOfPlayers / 2, startingPlayer);
        CreateZones(state);
        state.zones.Add(new((int)ZoneId.Trick));
        state.zones.Add(state.deck!);
        foreach (var player in state.players)
        {
            state.zones.Add(player.Game);
            state.zones.Add(player.Hand);
        }
        var calculator = ScoreCalculatorFactory.GetScoreCalculator(initializer.gameMode);
        return new(
            state,
            initializer.matchState!,
            ValidatorUtils.GetValidator(initializer.gameMode, calculator),
            ExecutorUtils.GetExecutor(initializer.gameMode, calculator),
            calculator);
    }

    /// <summary>Gives every player table, hand and won cards, and the table its place for the turned-up card.</summary>
    public static void CreateZones(GameState gameState)
    {
        foreach (var player in gameState.players)
        {
            player.Game = new((int)ZoneId.Player1Game + player.Id) { TeamId = player.TeamId };
            player.Hand = new((int)ZoneId.Player1Hand + player.Id) { TeamId = player.TeamId };
            player.collectedCards = new((int)ZoneId.Player1CollectedCards + player.Id) { TeamId = player.TeamId };
            gameState.zones.AddRange([player.Game, player.Hand, player.collectedCards]);
        }
        gameState.zones.Add(gameState.TrumpShown);
    }

    public ActionValidity Validate(GameAction action) => action.Accept(actionValidator, GameState);

    /// <summary>Carries out a move that was found valid; it isn't judged again.</summary>
    public void Process(GameAction action)
    {
        if (processing)
            throw new InvalidOperationException("Cannot call Process() recursively");
        processing = true;
        try
        {
            var executed = new ExecutedAction(action.Undoable);
            foreach (var change in action.Accept(actionExecutor, GameState))
            {
                executed.changes.Push(change);
                change.Accept(gameStateChangeVisitor, GameState);
                if (change is EndGame end)
                    CloseGame(end);
                else
                    Announce(change);
            }
            history.Push(executed);
        }
        finally
        {
            processing = false;
        }
    }

    void CloseGame(EndGame end)
    {
        MatchState.scores.Add((GameFinalScore)end.score!);
        var matchIsOver = scoreCalculator.CalculateEndMatch(MatchState, out var winner);
        Announce(end);
        if (matchIsOver)
            Announce(new EndMatch { scores = MatchState.scores, teamWinnerId = winner });
    }

    void Announce(IGameStateChange change) => GameStateChange?.Invoke(this, new(change, isUndo: false));

    /// <summary>Whether the player may see the card: in the own hand, or on the table before anybody.</summary>
    public bool IsCardVisible(int cardId, int playerId) =>
        GameState.players[playerId].Hand.cardList.Contains(cardId) ||
        GameState.players.Exists(player => player.Game.cardList.Contains(cardId));

    public int GetCardZoneId(int cardId) => ZoneOf(cardId).Id;

    public int GetCardZoneIndex(int cardId) => ZoneOf(cardId).cardList.IndexOf(cardId);

    Zone ZoneOf(int cardId) =>
        GameState.zones.Find(zone => zone.cardList.Contains(cardId))
            ?? throw new InvalidOperationException($"No zone holds the card {cardId}");

    public int GetTeam(int playerId) => GameState.players[playerId].TeamId;

    public override string ToString() => $"[Game: MatchState={MatchState}, GameState={GameState}]";

    /// <summary>A move that was carried out, with its changes, the last one on top.</summary>
    public sealed class ExecutedAction(bool undoable)
    {
        public bool undoable { get; } = undoable;
        public Stack<IGameStateChange> changes { get; } = new();
    }
}
