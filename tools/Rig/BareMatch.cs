using Harbinet.Emoji;
using Harbinet.Engine;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using Zivazo.ChatPacks;
using ZivazoV2;
using static Zivazo.TagMultiplierExtensions;
using MatchType = Zivazo.MatchType;

namespace Harbinet.Tools;

/// <summary>
/// Game loops dealt one after the other from a known seed, with no lobby and no server around them: for tests and benchmarks
/// of the loop and the card table alone. The whole road of a match is in <see cref="GameRig"/>.
/// </summary>
public sealed class BareMatch : Component, IOfflineMatchOrderProvider
{
    static readonly (string Name, string Avatar)[] Opponents = [("Amina", "scarf"), ("Bruno", "moustache"), ("Chiara", "bun")];

    readonly GameTableProvider tableProvider = new();
    DefaultTimer timer = null!;
    ICurrentRoom room = null!;
    IMatchCloudOps matchCloudOps = null!;
    GameLoop? gameLoop;
    TableMultiplier tableMultiplier = new();
    CurrentMatchPrize prizes = new();
    int currentSeed;

    /// <summary>The player has left: whether for being away too long, and the reason.</summary>
    public event Action<bool, string>? Left;

    public PlayerInfo[] MatchOrder { get; private set; } = [];

    public MatchState MatchState { get; private set; } = null!;

    public MatchConfig MatchConfig { get; private set; } = null!;

    /// <summary>The loop of the running deal.</summary>
    public GameLoop? GameLoop => gameLoop.OrNull();

    /// <summary>Sits down at a table. A seed makes the whole match repeatable; without one it is drawn.</summary>
    public static BareMatch Begin(GameMode mode, int targetScore, int? seed = null, MatchType matchType = MatchType.NORMAL)
    {
        var table = new GameTable(
            new() { shortCode = "test", gameMode = $"{mode}", targetScore = targetScore, graphics = new() { material = "Wood" } });
        var match = new SceneObject("BareMatch").AddComponent<BareMatch>();
        match.tableProvider.Table = table;
        match.timer = match.AddTimer();
        match.SeatPlayers();
        match.StartMatch(seed ?? Random.Shared.Next(1, int.MaxValue), matchType);
        return match;
    }

    void StartMatch(int seed, MatchType matchType)
    {
        var table = tableProvider.Table!;
        currentSeed = seed;
        MatchConfig = new()
        {
            matchId = Guid.NewGuid().ToString(),
            gameMode = table.GameMode,
            matchType = matchType,
            targetScore = table.Config.TargetFor(table.GameMode),
            seed = seed,
        };
        MatchState = new(MatchConfig.targetScore);
        room = new OfflineRoom(this, timer, MatchConfig, BareServices.Multiplayer);
        matchCloudOps = new RealMatchCloudOps(BareServices.UserManager, tableProvider, MatchConfig, MatchConfig.specialEventId);
        var timeouts = ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(MatchConfig.gameMode);
        AutoPlayDataModel.Shared.Initialize(timeouts?.AutoPlayTimesPerMatch ?? 0);
        matchCloudOps.StartMatch(
            1, tableMultiplier, [MatchOrder[0].id], null, new(false, 0), response => prizes = response.OutcomeRewards, null, null);
        StartDeal(resetInactivity: true);
    }

    /// <summary>A rematch is played against the same people.</summary>
    void SeatPlayers()
    {
        var user = BareServices.UserManager.CurrentUser!;
        MatchOrder =
        [
            new(user.UserId, user.Username, user.Level, user.Division, null, null, null, user.AvatarId, user.Grade),
            .. Opponents.Select((opponent, i) => new PlayerInfo(
                $"bot-{i + 1}", opponent.Name, user.Level, user.Division, null, null, null, opponent.Avatar, user.Grade)),
        ];
    }

    /// <summary>The opponents for those types of match whose seats don't come from the room.</summary>
    FakeMatchOrder Profiles() =>
    [
        .. MatchOrder.Skip(1).Select(opponent => new FakeProfile
        {
            name = opponent.name,
            level = opponent.level,
            division = opponent.division,
            grade = opponent.Grade,
            pic = Sprites.Get($"portraits/{opponent.AvatarId}").Texture,
        }),
    ];

    void StartDeal(bool resetInactivity)
    {
        gameLoop = new SceneObject("GameLoop").AddComponent<GameLoop>(loop => loop.botMatchOrder = loop.tutorialMatchOrder = Profiles());
        gameLoop.bot = GameLoop.CompanyFor(MatchConfig, ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(MatchConfig.gameMode));
        gameLoop.Setup(new()
        {
            table = tableProvider.Table,
            matchState = MatchState,
            room = room,
            botTimings = tableProvider.Table!.OverrideBotTimings ?? new BotTimings(),
            multiplayer = BareServices.Multiplayer,
            matchConfig = MatchConfig,
            userManager = BareServices.UserManager,
            injectedSeed = new(currentSeed),
            matchCloudOps = matchCloudOps,
            derivaDezuri = ServiceLocator.MainConfig,
            cgaController = ServiceLocator.CgaController,
            chatDeserializers = [new EmojiDeserializer()],
            chatSerializer = new ChatSerializer(),
            continueGameSignal = LoadContinueGame,
            leaveGameSignal = Leave,
            rematchSignal = (_, _, stake) => Rematch(stake),
            currentCoins = BareServices.UserManager.CurrentUser!.Coins,
            currentTokens = BareServices.UserManager.CurrentUser.Tokens,
            autoPlayDataModel = AutoPlayDataModel.Shared,
            tableMultiplier = tableMultiplier,
            resetInactivity = resetInactivity,
            currentMatchPrize = prizes,
        });
    }

    /// <summary>The next deal of the match; the loop of the last one goes by itself.</summary>
    void LoadContinueGame()
    {
        currentSeed = MatchCourse.SeedAfter(currentSeed);
        StartDeal(resetInactivity: false);
    }

    void Rematch(MultiplierType? stake)
    {
        if (stake is { } type && type != tableMultiplier.type)
            tableMultiplier = new() { type = type };
        End();
        // The former room still listens to the former timer.
        timer = Replace(timer);
        StartMatch(MatchCourse.SeedAfter(currentSeed), MatchConfig.matchType);
    }

    DefaultTimer Replace(DefaultTimer old)
    {
        Destroy(old);
        return AddTimer();
    }

    /// <summary>Nobody else waits for the player: whoever reads the rules or turns the music down misses no turn.</summary>
    DefaultTimer AddTimer()
    {
        var table = SceneManager.FindComponent<Marshall>();
        return SceneObject.AddComponent<DefaultTimer>(it => it.IsHeld = () => table is { IsMenuOpen: true });
    }

    void Leave(bool isInactive, string reason)
    {
        HomeInactivityPopup.ShouldShowInactivityPopup = isInactive;
        End();
        Destroy(SceneObject);
        Left?.Invoke(isInactive, reason);
    }

    void End()
    {
        room.LeaveRoom();
        if (GameLoop is { } running)
            Destroy(running.SceneObject);
        gameLoop = null;
    }
}
