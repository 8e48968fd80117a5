using Harbinet.Multiplayer;
using Harbinet.Protocol.Matches;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>The server's word that a match which the player dropped out of is still running.</summary>
public sealed class MatchRejoinData : RejoinNotice
{
    public MatchRejoinData() { }

    public MatchRejoinData(string matchId) => (this.matchId, leaveDateString) = (matchId, ServiceLocator.NowProvider.UtcNow.ToString("O"));

    public DateTime LeaveDateString => leaveDateString.ToDateTime();

    public MatchSceneContext ToContext()
    {
        var seat = ServiceLocator.GameTableCollection.Get(table);
        return new(matchId, isChooseTableMatch: true)
        {
            table = seat,
            tournamentId = IdOrNothing(tournamentId),
            specialEventId = IdOrNothing(eventId),
            matchType = IdOrNothing(tournamentId) is not null ? MatchType.TOURNAMENT
                : IsDuel(seat) ? MatchType.DUEL
                : seat?.AllCosts.Any(static cost => cost.IsVideo()) == true ? MatchType.ADV
                : TypeAt(table),
            tableMultiplier = seat?.TableMultipliers.FirstOrDefault(offered => offered.value == stake),
        };
    }

    static string? IdOrNothing(string id) => id is "" or "-" ? null : id;

    /// <summary>Features have tables of their own, and the match leads back to their panels.</summary>
    static MatchType TypeAt(string table)
    {
        var config = ServiceLocator.MainConfig;
        var (war, adventure, factory) = (config.towerClubWar, config.adventureConfig, config.couponFactory);
        return config.superTableConfigs.Any(mode => Array.Exists(mode.Segmentation, segment => segment.TableId == table))
            ? MatchType.SUPERV2
            : table == war.zivazoTableShortCode || table == war.coincheTableShortCode ? MatchType.CLUB_WAR
            : table == adventure.zivazoTableId || table == adventure.coincheTableId ? MatchType.ADVENTURE
            : table == factory.tableZivazo || table == factory.tableCoinche ? MatchType.COUPON_FACTORY
            : MatchType.NORMAL;
    }

    static bool IsDuel(GameTable? table) =>
        table is not null
        && ServiceLocator.DuelsDataGetter.GetUnlockedTablesForMode(table.GameMode).Any(duel => duel.ShortCode == table.ShortCode);
}

/// <summary>Keeps the latest notice of a match to return to, and returns to it.</summary>
public sealed class MatchRejoinDataModel : BaseNotificationListener<MatchRejoinData>
{
    MatchRejoinData? unused;

    public static MatchRejoinConfig Config => ServiceLocator.MainConfig.matchRejoinConfig;

    /// <summary>The player gave the last match up, and was asked at the table whether that is meant.</summary>
    public bool WasLeftOnPurpose { get; set; }

    protected override NotificationCodeId NotificationId => NotificationCodeId.MatchRejoin;

    protected override void ProcessNotification(MatchRejoinData notice) => unused = notice;

    /// <summary>Each notice is given out once.</summary>
    public MatchRejoinData? Consume() => Interlocked.Exchange(ref unused, null);

    /// <summary>Keeps a notice for the next screen that asks, unless a later one has come.</summary>
    public void GiveBack(MatchRejoinData notice) => unused ??= notice;

    /// <summary>The player has seen the end of that match.</summary>
    public void Forget(string? matchId)
    {
        if (unused?.matchId == matchId)
            unused = null;
    }

    /// <summary>Takes the seat again and opens the match scene, which catches up with the moves.</summary>
    public static async Task ExecuteMatchRejoinAsync(MatchSceneContext context)
    {
        var matchId = Services.Get<ISorvelUserdata>().GetDataValue<string>("matchId");
        if (string.IsNullOrEmpty(matchId))
            throw new MatchNotFoundException($"Invalid matchId. Check it before navigating to: '{MatchSceneController.SceneName}'");
        var multiplayer = ServiceLocator.MultiplayerAsync;
        if (await multiplayer.GetMatch(matchId) is null)
            throw new MatchNotFoundException($"The match {matchId} is over.");
        (context.gameSession, context.gameConfig) = (await multiplayer.Rejoin(matchId), ServiceLocator.GameConfig);
        context.gameConfig.GameSession = context.gameSession;
        ServiceLocator.NavigationSystem.EnqueueNavigation(MatchSceneController.SceneName, context);
    }
}
