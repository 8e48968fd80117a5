using Harbinet.Ads.Events;
using Harbinet.Analytics;

namespace Harbinet.Ads;

/// <summary>The server's calls about the tickets that stand in for a video. A failed call fails the operation.</summary>
public static class RvSkipTicketUtility
{
    /// <summary>The latest answer; forgotten with a restart, after which somebody else may be playing.</summary>
    static GetDataResponse? _data { get => ServiceLocator.Existing<GetDataResponse>(); set => ServiceLocator.Keep(value); }

    public static async Task<GetDataResponse> FetchData() => _data ?? await Call<GetDataResponse>(SkipTicketCall.GetData);

    public static async Task<bool> IsFeatureEnabled() => (await FetchData()).isEnabled;

    public static async Task<bool> IsTutorialDone() => (await FetchData()).isTutorialDone;

    public static async Task<long> GetRvSkipTicketAmount() =>
        await FetchData() is { isEnabled: true } data ? Services.Get<ISorvelInventory>().GetCurrency(data.currencyName) : 0;

    public static async Task<bool> IsNextVideoSkippable() => await GetRvSkipTicketAmount() > 0;

    /// <param name="adv_type">The placement, for the analytics only.</param>
    public static async Task<AttemptConsumeAction> AttemptConsumeSkipTicket(string adv_type, params AnalyticsContext?[] contexts)
    {
        var action = (await Call<AttemptConsumeTicketResponse>(SkipTicketCall.Consume)).Action;
        if (action == AttemptConsumeAction.TicketConsumed)
            ServiceLocator.Analytics.SendEvent(new EconomySkipAdv(adv_type), contexts);
        return action;
    }

    public static async Task<SetTutorialDoneResponse> SetTutorialDone() =>
        await Call<AttemptConsumeTicketResponse>(SkipTicketCall.SetTutorialDone);

    static async Task<T> Call<T>(string name) where T : GetDataResponse =>
        (T)(_data = await Services.Get<ISorvelClient>().RpcAsync<T>(name));
}
