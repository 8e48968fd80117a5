/*
 * Sends the start and the end of a match to the user manager and tells whether the player can
 * afford another round. Each request combines the call's arguments with the match configuration,
 * the event id fixed at construction and the short code of the table. The table is read from the
 * provider at each call, so it has to be set before the start and still be the same one at the
 * end.
 */
using Harbinet.Analytics;
using static Zivazo.TagMultiplierExtensions;

/// <summary>Reports the match through the player's service.</summary>
public sealed class RealMatchCloudOps : IMatchCloudOps
{
    readonly IUserManager userManager;
    readonly GameTableProvider gameTableProvider;
    readonly MatchConfig matchConfig;
    readonly string? eventId;

    /// <param name="eventId">The special event to which the match belongs, if any.</param>
    public RealMatchCloudOps(IUserManager userManager, GameTableProvider gameTableProvider, MatchConfig matchConfig, string? eventId)
    {
        ArgumentNullException.ThrowIfNull(userManager);
        ArgumentNullException.ThrowIfNull(gameTableProvider);
        ArgumentNullException.ThrowIfNull(matchConfig);
        this.userManager = userManager;
        this.gameTableProvider = gameTableProvider;
        this.matchConfig = matchConfig;
        this.eventId = eventId;
    }

    /// <summary>A start that fails reaches the caller twice: as a response that confirms nothing, then as the error.</summary>
    public void StartMatch(
        float multiplier,
        TableMultiplier? tableMultiplier,
        string[] playerIds,
        string? tournamentId,
        RejoinData? rejoinData,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        // The tournament comes from the caller here, whereas EndMatch takes it from the match
        // configuration. Without a table the key is null and the request still goes out.
        var match = new StartMatch<RuzuraDeze>
        {
            matchConfigKey = gameTableProvider.Table?.ShortCode,
            matchId = matchConfig.matchId,
            multiplier = multiplier,
            tournamentId = tournamentId,
            eventId = eventId,
            MatchType = matchConfig.matchType,
            playerIdsContainer = new() { playerIds = playerIds },
            tableMultiplier = tableMultiplier,
        };
        userManager.StartMatch(rejoinData, match, OnResponse, OnError, () => finallyCallback?.Invoke());

        void OnResponse(StartMatchResponse response)
        {
            // An unconfirmed start is only logged here; the caller gets the response all the same
            // and has to look at Result itself.
            if (!response.Result)
                Log.Error("StartMatch not confirmed. back to home");
            callback?.Invoke(response);
        }

        void OnError(Exception error)
        {
            ExceptionHandler.HandleException(error);
            callback?.Invoke(new(false, new(), null));
            errorCallback?.Invoke(error);
        }
    }

    public void EndMatch(
        TableMultiplier? tableMultiplier,
        CloudOpsMatchResult matchResult,
        Action<CurrentMatchPrize?>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        // Covers building the request as well as the call, so an exception thrown in either goes
        // to the handler and doesn't reach the caller.
        try
        {
            var match = new ZivazoEndMatch
            {
                matchConfigKey = gameTableProvider.Table?.ShortCode,
                matchId = matchConfig.matchId,
                tournamentId = matchConfig.tournamentId,
                eventId = eventId,
                matchResult = matchResult,
                MatchType = matchConfig.matchType,
                tableMultiplier = tableMultiplier,
            };
            AnaLog.Log("end_match_4", "end_match", "calling userManager.EndMatch");
            userManager.EndMatch(match, gameTableProvider.Table, callback, errorCallback, finallyCallback);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
    }

    public bool CanPayRematch(TableMultiplier tableMultiplier)
    {
        if (gameTableProvider.Table is not { } table || userManager.CurrentUser is not { } user)
            return false;
        // A table that lists no monthly coins among its costs asks for 0 of them.
        var monthlyCoins = Array.Find(table.AllCosts, cost => cost.id == Consts.CurrencyMonthlyCoins)?.amount ?? 0;
        // Each balance must cover its own cost times the multiplier: at a cost of 500 and a
        // multiplier of 3, 1,500 coins are enough and 1,499 are not. Floats hold each whole number
        // only up to 16,777,216, so a balance of 16,777,217 is compared as 16,777,216.
        return CanPay(user.Coins, table.CoinCost) && CanPay(user.Tokens, table.TokenCost) && CanPay(user.MonthlyCoins, monthlyCoins);

        // In single precision, as the server's other clients reckon.
        bool CanPay(long balance, long cost) => (float)balance >= cost * tableMultiplier.value;
    }
}
