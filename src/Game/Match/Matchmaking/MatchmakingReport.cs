using Harbinet.Analytics.Events;
using Harbinet.Multiplayer;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>Tells analytics how one search for players ended, and how long it took from the making of this report.</summary>
sealed class MatchmakingReport(GameTable table, string matchCode, TableMultiplier stake, double videoMultiplier)
{
    readonly DateTime start = ServiceLocator.NowProvider.UtcNow;

    long WaitingTime => (long)MathF.Round((float)(ServiceLocator.NowProvider.UtcNow - start).TotalSeconds, MidpointRounding.ToEven);

    public GameCtx Context(long humans, string matchId, long jackpot, bool isRejoin = false) => GameCtx.GetWith(
        humans, is_online: true, isRejoin, jackpot, stake.championshipPointsMultiplier, matchId, stake.value, players: 4, table.ShortCode,
        team_id: -1, videoMultiplier, rules: table.GameMode.ToString(), target_score: table.TargetScore);

    public void Succeeded(string matchId, GameCtx context) => Send(matchId, GameplayMatchmaking_Status.succeeded, null, context);

    public void Succeeded(IGameSession session) =>
        Succeeded(session.SessionId, Context(session.ConnectedPlayersHandler.Humans, session.SessionId, table.CoinJackpot));

    public void Failed(Exception error, GameCtx? context = null) =>
        Send("failed", GameplayMatchmaking_Status.failed, error.Message, context);

    public void Cancelled(string? reason = null, GameCtx? context = null) =>
        Send("cancelled", GameplayMatchmaking_Status.cancelled, reason, context);

    void Send(string matchId, GameplayMatchmaking_Status status, string? reason, GameCtx? context) => ServiceLocator.Analytics.SendEvent(
        GameplayMatchmaking.GetWith(matchId, matchCode, status, WaitingTime, reason), context ?? Context(1, matchId, table.CoinJackpot));
}
