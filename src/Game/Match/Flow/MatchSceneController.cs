using System.Collections;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Emoji;
using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using R3;
using Zivazo.ChatPacks;
using ZivazoV2;

namespace Zivazo;

/// <summary>
/// Runs one match from its entry to the way out: it reports the start, loads the card table behind the loading screen, and
/// brings up a game loop for each deal.
/// </summary>
public sealed partial class MatchSceneController : PanelSceneController
{
    public const string SceneName = "MatchScene";

    const int LoadingSteps = 10;
    const int SceneStep = 7;

    public LoadingScreen loadingScreen = null!;
    public PlaceBackdrop backdrop = null!;
    public DefaultTimer defaultTimer = null!;

    MatchSceneContext? _context;
    MatchConfig _matchConfig = null!;
    MatchState _matchState = null!;
    ICurrentRoom? _currentRoom;
    IMatchCloudOps _matchCloudOps = null!;
    int _currentSeed;
    InventoryService.InventoryUpdate? _startMatchInvUpdate;
    IDisposable? _subscription;
    ISorvelMultiplayerService? transport;

    /// <summary>Filled in when the server answers; the lesson's first deal is running by then.</summary>
    readonly CurrentMatchPrize _currentMatchPrize = new();

    public MatchConfig MatchConfig => _matchConfig;

    public MatchState MatchState => _matchState;

    MatchSceneContext Context => _context!;

    GameTable Table => Context.table!;

    IGameTimeouts? Timeouts => ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(_matchConfig.gameMode);

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        // A request for the scene that is already running would start a second match in it.
        if (_context is not null)
            return;
        _context = context as MatchSceneContext;
        if (_context?.table is null)
        {
            ExceptionHandler.HandleException(new ArgumentException("MatchSceneController context is null"));
            ToastManager.ShowLocalized("tickets_error_toast", ToastType.Error);
            LeaveGameSignal(MatchDestinations.Home, null, canShowAdv: true, isInactive: false, "unknown");
            return;
        }

        backdrop.Show(Table.Look().Picture);
        // Nobody wants to return to a match after they have begun another.
        ServiceLocator.MatchRejoinDataModel.Consume();
        if (Context.gameSession is null)
            PersistentMatchSceneContext.GiveUpLast();
        else
            new PersistentMatchSceneContext(Context).Persist();
        if (Context.isTutorial)
            LoadTutorial();
        else
            LoadNewGame();
        AutoPlayDataModel.Shared.Initialize(Context.isTutorial ? 0 : Timeouts?.AutoPlayTimesPerMatch ?? 0);
    }

    protected override void OnEnable()
    {
        transport = Services.GetIfRegistered<ISorvelMultiplayerService>();
        transport?.Migrated += ReportMigration;
        _subscription = InventoryUpdates.Subscribe(update => _startMatchInvUpdate = update);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        transport?.Migrated -= ReportMigration;
        _subscription?.Dispose();
        MatchTimeManager.BaseSpeed();
        // Whatever else navigates away, the others must not wait for an empty seat.
        LeaveRoom();
        base.OnDisable();
    }

    protected override void OnDestroy() => ServiceLocator.CgaController.OrNull()?.Wait = false;

    static Observable<InventoryService.InventoryUpdate> InventoryUpdates => Services.Get<ISorvelInventory>().ObserveInventoryUpdated();

    /// <summary>The payment of the entry, whether it has come or is still to come.</summary>
    Observable<InventoryService.InventoryUpdate> ObserveInventoryUpdate() =>
        _startMatchInvUpdate is { } update ? Observable.Return(update) : InventoryUpdates.Take(1);

    static void ReportMigration(MatchMigratedArgs moved) =>
        ServiceLocator.Analytics.SendEvent(GameplayMigratematch.GetWith(moved.MigratedTo), ServiceLocator.GameContext.Get());

    void LoadNewGame()
    {
        _matchConfig = NewConfig(Context.gameSession?.SessionId ?? Chance.NewId().ToString());
        _currentSeed = _matchConfig.seed;
        StartRoutine(StartMatchRoutine());
    }

    /// <summary>The lesson is dealt from fixed decks, so its seed stays 0.</summary>
    void LoadTutorial()
    {
        _matchConfig = NewConfig(Chance.NewId().ToString());
        StartRoutine(StartTutorialMatchRoutine());
    }

    MatchConfig NewConfig(string matchId) => new()
    {
        matchId = matchId,
        isAccessFlowGame = Context.isAccessFlowGame,
        specialEventId = Context.specialEventId,
        gameMode = Table.GameMode,
        targetScore = Context.MatchRejoinData is { targetScore: > 0 and var points } ? points : Table.Config.TargetFor(Table.GameMode),
        seed = Context.gameSession?.MatchSeed[0] ?? SorvelDefaultSeedGenerator.Hash(matchId),
        matchType = Context.matchType,
        tournamentId = Context.tournamentId,
        matchStatistics = Context.statistics,
    };

    IEnumerator StartMatchRoutine()
    {
        loadingScreen.ShowLoadingScreen();
        // The navigation finishes its own work on the scenes first.
        yield return null;
        var setUp = SetupMatchData();
        yield return new WaitUntil(() => setUp.IsCompleted);
        if (hasLeft)
            yield break;
        yield return LoadTable(GameTableScene.SceneName);
        if (!hasLeft)
            Deal(resetInactivity: true);
    }

    IEnumerator StartTutorialMatchRoutine()
    {
        loadingScreen.ShowLoadingScreen();
        yield return null;
        yield return LoadTable(TutorialTableScene.SceneName);
        SetupMatchData().Forget();
        if (!hasLeft)
            Deal(resetInactivity: true);
    }

    IEnumerator LoadTable(string sceneName)
    {
        var load = SceneManager.LoadAsync(sceneName);
        loadingScreen.SetLoadingProgress(load, SceneStep, LoadingSteps);
        yield return new WaitUntil(() => load.IsDone);
        var view = load.Scene!.FindComponent<UIManager>()!;
        view.Setup(Table, onShown: () => loadingScreen.SetLoadingProgress(null, LoadingSteps, LoadingSteps));
        toastPosLandscape = view.ToastPlace;
        // Nobody else waits for a player on this device: whoever reads the rules, turns the music down or minimises the window misses no
        // turn. Some desktops tell nobody that a window is minimised, only that another one has the keyboard.
        defaultTimer.IsHeld = () => World.IsPaused || !Reminders.IsInFront || view.IsMenuOpen;
    }

    /// <summary>The next deal of the same match.</summary>
    void LoadContinueGame()
    {
        _currentSeed = MatchCourse.SeedAfter(_currentSeed);
        StartRoutine(LoadContinueGameRoutine());
    }

    IEnumerator LoadContinueGameRoutine()
    {
        // The loop that asked is still at work in this frame.
        yield return null;
        if (!hasLeft)
            Deal(resetInactivity: false);
    }

    /// <summary>Whoever returns to the match after a crash goes on with the next deal, also from the pause before it.</summary>
    void KeepCountedDeal()
    {
        if (!hasLeft && Context.gameSession is not null)
            new PersistentMatchSceneContext(Context).Persist();
    }

    /// <summary>A loop starts in the frame after it was made, so its scene is loaded and set up in one go.</summary>
    void Deal(bool resetInactivity)
    {
        UnloadGameLoop();
        // A live match that was lost while no loop listened would leave the player at a dead table.
        if (_currentRoom is OnlineRoom && Context.gameSession is { Alive: false })
        {
            Leave(isInactive: false, "room_disposed");
            return;
        }

        SetupGameLoop(SceneManager.Load(Consts.gameplaySceneName, additive: true).FindComponent<GameLoop>()!, resetInactivity);
    }

    static void UnloadGameLoop()
    {
        if (SceneManager.Find(Consts.gameplaySceneName) is { } scene)
            SceneManager.Unload(scene);
    }

    void SetupGameLoop(GameLoop loop, bool resetInactivity)
    {
        loop.botMatchOrder = ComputerPlayers.Drawn(_matchConfig.seed);
        loop.bot = GameLoop.CompanyFor(_matchConfig, Timeouts);
        loop.Setup(new()
        {
            table = Table,
            matchState = _matchState,
            room = _currentRoom,
            botTimings = Table.OverrideBotTimings ?? new(),
            multiplayer = ServiceLocator.MultiPlayer,
            matchConfig = _matchConfig,
            userManager = ServiceLocator.UserManager,
            injectedSeed = new(_currentSeed),
            divisionsConfig = ServiceLocator.IRankingsConfig,
            matchCloudOps = _matchCloudOps,
            analyticsWrapper = ServiceLocator.AnalyticsWrapper,
            derivaDezuri = ServiceLocator.MainConfig,
            analytics = ServiceLocator.Analytics,
            gameTableProvider = ServiceLocator.GameTableProvider,
            cgaController = ServiceLocator.CgaController,
            socialManager = ServiceLocator.SocialManager,
            gameAccessFlowMode = _matchConfig.isAccessFlowGame ? GameAccessFlowMode.AccessFlow : GameAccessFlowMode.Game,
            chatDeserializers = [new EmojiDeserializer()],
            chatSerializer = new ChatSerializer(),
            dealCountedSignal = KeepCountedDeal,
            continueGameSignal = LoadContinueGame,
            leaveGameSignal = Leave,
            rematchSignal = RematchSignal,
            currentCoins = Player.Coins,
            currentTokens = Player.Tokens,
            autoPlayDataModel = AutoPlayDataModel.Shared,
            tableMultiplier = Context.TableMultiplier,
            tournamentId = Context.tournamentId,
            multiplier = Context.multiplier,
            resetInactivity = resetInactivity,
            startMatchInventoryUpdate = ObserveInventoryUpdate(),
            currentMatchPrize = _currentMatchPrize,
        });
    }
}
