using Harbinet.Analytics;
using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;
using R3;
using Zivazo.ChatPacks;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>
/// What the match scene hands to the game loop of each deal. Whatever is missing is replaced when the loop starts, so that
/// a loop also runs on its own.
/// </summary>
public sealed class GameLoopSetup
{
    public GameTable? table;

    /// <summary>The score, shared by the deals of the match.</summary>
    public MatchState? matchState;

    public ICurrentRoom? room;
    public BotTimings? botTimings;
    public IMultiplayer? multiplayer;

    /// <summary>Shared by the deals of the match.</summary>
    public MatchConfig? matchConfig;

    public IUserManager? userManager;
    public GameSeedProvider? injectedSeed;
    public IMatchCloudOps? matchCloudOps;
    public IAnalyticsWrapper? analyticsWrapper;
    public DerivaDezuri? derivaDezuri;
    public IAnalytics? analytics;
    public CurrencyGainedAnimationsController? cgaController;

    // Come with every match; the loop has no use for them.
    public IRankingsConfig? divisionsConfig;
    public GameTableProvider? gameTableProvider;
    public SocialNetworkManager? socialManager;

    public GameAccessFlowMode gameAccessFlowMode;
    public List<IChatDeserializer>? chatDeserializers;
    public ChatSerializer? chatSerializer;

    /// <summary>A deal is over, and the statistics of the match have it.</summary>
    public Action? dealCountedSignal;

    /// <summary>Starts the next deal of the match.</summary>
    public Action? continueGameSignal;

    /// <summary>Leaves the match: whether for inactivity, and the reason.</summary>
    public Action<bool, string>? leaveGameSignal;

    /// <summary>Starts a new match: whether this one was offline, whether nobody asked for it, and the stake.</summary>
    public Action<bool, bool, MultiplierType?>? rematchSignal;

    /// <summary>The player's balances before the entry cost.</summary>
    public long currentCoins;
    public long currentTokens;

    public AutoPlayDataModel? autoPlayDataModel;
    public TableMultiplier? tableMultiplier;
    public string? tournamentId;

    /// <summary>What an event or a video multiplies the coins by.</summary>
    public float multiplier = 1;

    public bool chatEnabled = true;

    /// <summary>Whether missed turns are counted anew.</summary>
    public bool resetInactivity;

    public Observable<InventoryService.InventoryUpdate>? startMatchInventoryUpdate;

    /// <summary>What each outcome of the match gives, as the server promised at its start.</summary>
    public CurrentMatchPrize? currentMatchPrize;
}

public enum GameAccessFlowMode
{
    Game = 0,
    Tutorial = 1,
    AccessFlow = 2,
}
