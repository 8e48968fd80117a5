using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Home;

namespace Zivazo;

/// <summary>The player's ladder at the super table, in the game mode that is chosen. The server counts the victories.</summary>
public sealed class SuperTableDataGetter() : BaseRunTimeTypedDataGetter<SuperTablesData>(SuperTablesData.Module)
{
    bool hasCounted;

    /// <summary>Where the segment begins by which the server has reckoned the prizes.</summary>
    long? reckonedFrom;

    public string CurrentMode => SettingsController.Mode.ToString();

    public static SuperTableConfig[] Configs => ServiceLocator.MainConfig.superTableConfigs;

    public SuperTableConfig? Config => Array.Find(Configs, config => config.ConfigName == CurrentMode);

    /// <summary>A richer player gets a dearer table.</summary>
    public SuperTableSegmentationConfig? Segment => ServiceLocator.RuzuraDeze is { Coins: var coins }
        ? Config?.Segmentation.FirstOrDefault(segment => segment.From < coins && coins <= segment.To)
        : null;

    public GameTable? Table => ServiceLocator.GameTableCollection.Get(Segment?.TableId);

    /// <summary>An empty ladder until the data have come.</summary>
    public SuperTableData Current => (SettingsController.ZivazoGameMode.Value ? Data?.ZivazoData : Data?.CoincheData) ?? new();

    public SuperTableStep[] Steps => Current.steps;
    public int Points => Current.points;
    public DateTime EndDate => Current.endDate.ToDateTime();
    public bool IsActive => Segment is not null && EndDate > ServiceLocator.NowProvider.UtcNow && Steps.Length > 0;

    /// <summary>
    /// A victory has been counted since the start, the player's coins lead to another table, or the ladder's time is up: it
    /// is fetched whenever it is shown.
    /// </summary>
    public bool IsDirty => hasCounted || Segment?.From != reckonedFrom || EndDate <= ServiceLocator.NowProvider.UtcNow;

    public void SetDataDirty() => hasCounted = true;

    /// <summary>Asks again for as long as the server doesn't answer.</summary>
    public void Reload(Action callback, Action? failed = null) => ReloadData(_ => callback(), showBlackOverlay: true, error =>
    {
        if (error is TimeoutException)
            Reload(callback, failed);
        else
            failed?.Invoke();
    });

    public async Task<RewardAmount[]> Redeem(int prizeIndex)
    {
        var (rewards, mode) = (Steps[prizeIndex].rewards, CurrentMode);
        var answer = await ServerEventHandler.CallEventAsync<SuperTable_RedeemEventDataInput, SuperTable_RedeemEventDataOutput>(
            new() { index = prizeIndex, mode = mode });
        Data = answer.data;
        ServiceLocator.AnalyticsWrapper.TrophyGained("supertableV2", mode);
        ServiceLocator.Analytics.SendEvent(
            PrizeRedeem.GetWith($"supertable_{mode.ToLowerInvariant()}", $"rank_{prizeIndex}"), Feature.SuperTable,
            answer.TransactionDelta);
        return rewards;
    }

    protected override void OnDataReceived(SuperTablesData data) => reckonedFrom = Segment?.From;
}
