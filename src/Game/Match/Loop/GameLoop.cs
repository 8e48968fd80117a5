using System.Collections;
using Harbinet.Analytics;
using Harbinet.Emoji;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using ZivazoV2.FakeImpl;

namespace ZivazoV2;

/// <summary>
/// Drives one deal of a match on this client. It deals from the seed, takes the moves from the room one by one, applies
/// them with the rules and tells the table what has changed. A move is applied only when the room hands it back, the own
/// moves included. When the deal is over, the match scene brings up the next loop.
/// </summary>
public partial class GameLoop : Component
{
    // What a loop that runs on its own starts with.
    public GameMode gameMode = GameMode.Zivazo;
    public int matchTargetScore = 501;

    /// <summary>0 draws a seed.</summary>
    public int randomSeed = 1;

    public FakeRoom? fakeRoom;

    // The fixed deals of the tutorial, and of a debug match.
    public List<int> zivazoTutorialDeck = [];
    public List<int> coincheTutorialDeck = [];
    public MatchPreset? preset;

    GameLoopSetup setup = new();
    MatchConfig matchConfig = null!;
    MatchState matchState = null!;
    DerivaDezuri mainConfig = null!;
    IGameTimeouts gameTimeouts = null!;
    ICurrentRoom room = null!;
    IScoreCalculator scoreCalculator = null!;
    GameInitializer gameInitializer = null!;
    IMarshall? marshall;
    Game game = null!;
    bool matchEnded;
    bool gameContinueCalled;

    /// <summary>The loop that was created last.</summary>
    public static GameLoop? Instance { get; private set; }

    public int currentSeed { get; set; }

    /// <summary>Nothing before the cards are dealt.</summary>
    public Game? Game => game;

    /// <summary>The match has ended, or another loop plays the next deal: nothing here may make or take a move any more.</summary>
    bool IsDone => matchEnded || gameContinueCalled;

    IAnalytics Analytics => setup.analytics ?? ServiceLocator.Analytics;

    /// <summary>The feature to which the events of this match belong.</summary>
    Feature MatchFeature => Consts.MatchToFeatureMap(matchConfig.matchType);

    /// <summary>Comes before the loop's first frame.</summary>
    public void Setup(GameLoopSetup setup)
    {
        this.setup = setup;
        if (setup.matchConfig is not null)
            Log.IsZivazo = setup.matchConfig.gameMode == GameMode.Zivazo;
        if (setup.autoPlayDataModel is not null)
            setup.autoPlayDataModel.AutoPlayActivation += UpdateInactivityCounterOnAutoPlayStateChange;
        if (setup.tournamentId is not null)
            tournamentManager = ServiceLocator.MultiTournamentManager.GetTournamentById(setup.tournamentId);
        previousGamePhase = GamePhase.Undefined;
        if (setup.resetInactivity)
            ChangeInactivityCounter(0, "Setup");
    }

    protected override void OnWakeUp() => Instance = this;

    protected override void OnStart() => StartRoutine(StartDeal());

    /// <summary>Takes four frames, so that the table can build itself in between.</summary>
    IEnumerator StartDeal()
    {
        marshall = SceneManager.FindComponent<IMarshall>();
        ColdInit();
        InitBot();
        CreateGame();
        InitPlayers();
        yield return null;

        Subscribe();
        CheckConnectionStatus();
        yield return null;

        if (marshall is not null)
        {
            Marshall_Init(marshall);
            Marshall_InitPlayers(marshall);
            UpdateStartingTotalScore();
        }

        yield return null;

        setup.analyticsWrapper?.GameStarted(setup.table, matchConfig.matchType.ToString());
        LogPhase("Before start");
        Process(new StartGame());
        LogPhase("After start");
    }

    /// <summary>Replaces every input that is missing.</summary>
    void ColdInit()
    {
        matchConfig = setup.matchConfig ?? Cold(new MatchConfig { gameMode = gameMode }, "matchConfig");
        if (setup.derivaDezuri is null)
            DebugLog("<color=red>DerivaDezuri not injected</color>");
        mainConfig = setup.derivaDezuri ?? ServiceLocator.MainConfig;
        gameTimeouts = mainConfig.gameTimeoutsV2.ConfigForMode(matchConfig.gameMode) ?? Cold(new FakeTimeouts(), "gameTimeouts");
        currentSeed = setup.injectedSeed?.Seed ?? (randomSeed != 0 ? randomSeed : Chance.Shared.Next(1, int.MaxValue));
        matchState = setup.matchState ?? Cold(new MatchState(matchTargetScore), "matchState");
        gameInitializer = new(matchState, currentSeed, matchConfig.gameMode, matchConfig.numberOfPlayers);
        scoreCalculator = matchConfig.gameMode switch
        {
            GameMode.Coinche => new ScoreCalculatorCoinche(),
            GameMode.Zivazo => new ScoreCalculatorZivazo(),
            var mode => throw new NotSupportedException($"No game is played in the mode {mode}."),
        };
        chatDeserializers = [.. (setup.chatDeserializers ?? [new EmojiDeserializer()]).OrderBy(reader => reader.Priority)];
        _autoPlayDataModel = setup.autoPlayDataModel ?? new AutoPlayDataModel();
        room = setup.room ?? ColdRoom();
    }

    static T Cold<T>(T replacement, string name)
    {
        DebugLog($"<color=red>COLD INIT</color> {name}");
        return replacement;
    }

    FakeRoom ColdRoom()
    {
        isConnected = true;
        marshall?.ConnectionStatus(isConnected, false);
        return Cold(fakeRoom ??= SceneObject.GetOrAdd<FakeRoom>(), "room");
    }

    void CreateGame()
    {
        game = matchConfig.matchType switch
        {
            MatchType.DEBUG when preset is { preset.Count: > 0 } => Game.CreateFakeGame(gameInitializer, 0, preset.preset),
            MatchType.TUTORIAL when TutorialDeck.Count > 0 => Game.CreateFakeGame(gameInitializer, 0, TutorialDeck),
            _ => Game.CreateGame(gameInitializer, matchConfig.startingPlayer),
        };
        matchConfig.startingPlayer = MatchCourse.StarterAfter(game);
        game.GameStateChange += Game_StateChange;
        LogPhase("Created");
    }

    List<int> TutorialDeck => matchConfig.gameMode == GameMode.Coinche ? coincheTutorialDeck : zivazoTutorialDeck;

    void Subscribe()
    {
        room.TimeOut += Room_TimeOut;
        room.TurnChanged += Room_TurnChanged;
        room.TimerChanged += Room_TimerChanged;
        room.RoomDisposed += Room_RoomDisposed;
        room.ChatReceived += Room_ChatReceived;
        game.GameStateChange += room.OnGameStateChange;
        if (marshall is not null)
            marshall.CardPlayed += Card_Played;
        if (setup.multiplayer is not null)
            setup.multiplayer.ConnectionStatus.ConnectionStatusChanged += Multiplayer_ConnectionStatusChanged;
    }

    /// <summary>The room, its timer and the table outlive the deal: a loop that still listened would play twice.</summary>
    void Unsubscribe()
    {
        if (setup.autoPlayDataModel is not null)
            setup.autoPlayDataModel.AutoPlayActivation -= UpdateInactivityCounterOnAutoPlayStateChange;
        if (setup.multiplayer is not null)
            setup.multiplayer.ConnectionStatus.ConnectionStatusChanged -= Multiplayer_ConnectionStatusChanged;
        if (marshall is not null)
            marshall.CardPlayed -= Card_Played;
        if (game is null)
            return;
        game.GameStateChange -= Game_StateChange;
        game.GameStateChange -= room.OnGameStateChange;
        room.TimeOut -= Room_TimeOut;
        room.TurnChanged -= Room_TurnChanged;
        room.TimerChanged -= Room_TimerChanged;
        room.RoomDisposed -= Room_RoomDisposed;
        room.ChatReceived -= Room_ChatReceived;
    }

    protected override void OnDisable() => Unsubscribe();
}
