using Harbinet.Analytics.Events;

namespace Harbinet.Analytics;

/// <summary>Reports how the moves of a match flow, each time with the match in which it happened.</summary>
public sealed class GameplayAnalyticsSender
{
    public void SendInvalidMoveProcessed(string reason) => Send(GameplayInvalidmove.GetWith(reason));

    public void SendMovesProgress(long moves) => Send(GameplayAcceptedmoves.GetWith(moves));

    public void SendRejectedMoves(long moves) => Send(GameplayRejectedmoves.GetWith(moves));

    public void SendMovesNotReceivedForSecond(long waitingTime) => Send(GameplayNomovesreceived.GetWith(waitingTime));

    static void Send<T>(T analyticsEvent) where T : AnalyticsEvent =>
        ServiceLocator.Analytics.SendEvent(analyticsEvent, ServiceLocator.GameContext.Get());
}
