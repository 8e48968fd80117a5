using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Foundation;
using Harbinet.MiniGames;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>The player's games of red or black, what they cost and what they can bring.</summary>
public sealed class BlackOrRedHelper
{
    const string MetagameType = "black_or_red";
    const long UsualCost = 4;

    public readonly LongEvent onMatchNumberChange = new();

    readonly long[] _prizes;
    long _tokensCost;

    public BlackOrRedHelper()
    {
        Initialize().Forget();
        _prizes = [.. ServiceLocator.StoreManager
            .GetPrizeConfigs([.. (BlackOrRedPrizes?.map ?? []).OrderBy(static step => step.points).Select(static step => step.prize)])
            .Select(static prize => prize.prizes is [var first, ..] ? first.amount : 0)];
    }

    public static BlackOrRedHelper Instance => ServiceLocator.Kept<BlackOrRedHelper>();

    public static BlackOrRedPrizeMap? BlackOrRedPrizes => ServiceLocator.MainConfig?.blackOrRedPrizes;

    public long OwnedInitialMatches => Balances.Of(CurrencyType.PlayBlackOrRed);

    /// <summary>0 until it is known.</summary>
    public long TokenCost => _tokensCost;

    public async Task Initialize() => _tokensCost = await GetTokenCost();

    public async Task<long> GetTokenCost()
    {
        if (_tokensCost != 0)
            return _tokensCost;
        // A gallery shows the games' tiles without a shop.
        var game = Services.GetIfExists<ISorvelPurchasing>() is { } shop
            ? await shop.GetActivePurchasable(BlackOrRedPrizes?.borPurchasableId)
            : null;
        return game?.Costs is [var cost, ..] ? cost.amount : UsualCost;
    }

    /// <param name="start">A game was begun, not bought.</param>
    public void UpdateOwnedMatches(TransactionResult result, bool start)
    {
        onMatchNumberChange.Invoke(OwnedInitialMatches);
        if (start)
            ServiceLocator.Analytics.SendEvent(MetagamePlay.GetWith("start", MetagameType), Feature.RedOrBlack,
                Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.Purchasing_CompletePurchase));
    }

    /// <param name="successes">Below 0 for a lost game.</param>
    /// <param name="callback">Gets the grade that the next prizes go by.</param>
    /// <param name="failed">No prize was paid yet.</param>
    public void EndMatch(int successes, Action<int> callback, Action<Exception>? failed = null)
    {
        successes = Math.Max(0, successes);
        ServiceLocator.RedOrBlackHandIn.HandIn(new() { Successes = successes }, answer =>
        {
            ServiceLocator.Analytics.SendEvent(
                PrizeRedeem.GetWith($"won_{successes}", MetagameType), Feature.RedOrBlack, answer.TransactionDelta);
            callback(answer.NewDivision);
        }, failed);
    }

    public long DivisionStepCoinsPrize(int division, int step) =>
        _prizes.Length == 0 ? 0 : CoinsMultiplier(division) * _prizes.Nearest(step);

    public int CoinsMultiplier(int division) =>
        BlackOrRedPrizes?.divisionMultipliers is { Length: > 0 } multipliers ? BlackOrRedPrizeMap.MultiplierFor(multipliers, division) : 0;

    /// <summary>-1 where the cards that are left decide.</summary>
    public float WinProbability(int numOfWin) =>
        BlackOrRedPrizes?.winPercentage is { } chances && numOfWin >= 0 && numOfWin < chances.Length ? chances[numOfWin] : -1;
}
