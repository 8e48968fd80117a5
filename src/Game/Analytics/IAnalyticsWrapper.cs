using Zivazo;

namespace Harbinet.Analytics;

/// <summary>Tells the outside services about the milestones of the game.</summary>
public interface IAnalyticsWrapper
{
    void NavigatedTo(string destination);
    void GameStarted(GameTable? table, string eventType);
}
