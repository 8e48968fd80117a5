using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Events;

namespace Zivazo;

/// <summary>The safe, which every match fills. The server keeps it and tells of each change.</summary>
public sealed class SafeDataModel : BaseNotificationListener<SafeData>
{
    /// <summary>Null until the server has told of a safe.</summary>
    public SafeData? Data { get; set; }

    /// <summary>The first news only say how the safe stands, not that it has grown.</summary>
    public bool FirstFill { get; set; } = true;

    /// <summary>New players have none.</summary>
    public bool HasSafe => Data is { id: { Length: > 0 } };

    public long AccumulatedCoins => Held(Consts.CurrencyCoins)?.amount ?? 0;
    public long MaxCoins => Held(Consts.CurrencyCoins)?.maxAmount ?? 0;
    public long AccumulatedTokens => Held(Consts.CurrencyTokens)?.amount ?? 0;
    public long MaxTokens => Held(Consts.CurrencyTokens)?.maxAmount ?? 0;

    public DateTime ResetSafeDate =>
        Data?.expireDate is { Length: > 0 } date ? DateTimeUtils.ParseStringToDate(date, "O") : DateTime.MaxValue;

    public string? PurchasableId => Data?.purchasableId;

    protected override NotificationCodeId NotificationId => NotificationCodeId.Safe;

    /// <summary>What a match at this table adds.</summary>
    public RewardAmount[] GetStartMatchSafeContribution(GameTable table) =>
        Data?.tableContributions?.FirstOrDefault(entry => entry.tableId == table.ShortCode)?.contributions ?? [];

    public RewardAmount[] GetContent() => [.. Data?.currencyData ?? []];

    public async Task ReloadDataAsync(bool showBlackOverlay)
    {
        if (showBlackOverlay)
            BlackOverlayLoadingComponent.Show();
        try
        {
            Data = await Services.Get<ISorvelClient>().RpcAsync<SafeData>("Safe_GetData");
        }
        finally
        {
            if (showBlackOverlay)
                BlackOverlayLoadingComponent.Hide();
        }
    }

    public SafeCtx GetSafeCtx(long coinsDelta, long tokensDelta) =>
        SafeCtx.GetWith(MaxCoins, AccumulatedCoins, MaxTokens, AccumulatedTokens, coinsDelta, tokensDelta);

    protected override void ProcessNotification(SafeData notification)
    {
        var (coins, tokens) = (AccumulatedCoins, AccumulatedTokens);
        Data = notification;
        if (FirstFill)
        {
            FirstFill = false;
            return;
        }

        var (moreCoins, moreTokens) = (AccumulatedCoins - coins, AccumulatedTokens - tokens);
        if (moreCoins < 1 && moreTokens < 1)
            return;
        ServiceLocator.Analytics.SendEvent(SafeIncreasesafe.Instance, Feature.Safe, GetSafeCtx(moreCoins, moreTokens));
        SafeSafecompleted_CurrencyCompleted? completed =
            (coins < MaxCoins && AccumulatedCoins >= MaxCoins, tokens < MaxTokens && AccumulatedTokens >= MaxTokens) switch
            {
                (true, true) => SafeSafecompleted_CurrencyCompleted.coins_tokens,
                (true, false) => SafeSafecompleted_CurrencyCompleted.coins,
                (false, true) => SafeSafecompleted_CurrencyCompleted.tokens,
                _ => null,
            };
        if (completed is { } currencies)
            ServiceLocator.Analytics.SendEvent(SafeSafecompleted.GetWith(currencies), Feature.Safe, GetSafeCtx(moreCoins, moreTokens));
    }

    SafeCurrencyData? Held(string currency) => Data?.currencyData?.FirstOrDefault(held => held.id == currency);
}
