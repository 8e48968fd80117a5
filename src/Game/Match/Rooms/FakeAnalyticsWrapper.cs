using Harbinet.Analytics;
using Zivazo;

namespace ZivazoV2.FakeImpl;

/// <summary>Tells nobody anything.</summary>
public sealed class FakeAnalyticsWrapper : IAnalyticsWrapper
{
    public void NavigatedTo(string destination) { }
    public void GameStarted(GameTable? table, string eventType) { }
    public void GameEnded(GameTable table, ZivazoEndMatch result, int userTeam, int humans, double secondsDuration) { }
    public void GameLeft(GameTable table, int humans) { }
    public void AccessFlowStarted(int flow) { }
    public void AccessFlowCompleted(int flow) { }
    public void FakeMatch1Started() { }
    public void FakeMatch1Completed() { }
    public void FakeMatch2Started() { }
    public void FakeMatch2Completed() { }
    public void TicketChanged(int league, int delta, string reason) { }
    public void SpinChanged(int league, int delta, int cost, string reason) { }
    public void DivisionChanged(int division, int direction) { }
}
