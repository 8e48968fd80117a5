using R3;

namespace Harbinet.Ads;

/// <summary>The tickets that skip a rewarded video.</summary>
public sealed class ExpressTicketDataModel
{
    public bool HasExpressTicket => false;

    public Observable<bool> ObservableNextVideoSkippable => Observable.Return(false);

    public Task<bool> IsFeatureEnabled() => Task.FromResult(false);
}
