using System.Globalization;
using System.Text.Json;
using Harbinet.Foundation;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store;

public delegate void StoreInitialized();

/// <summary>Finds purchasables and prizes in the configuration, and keeps for the day what the server has drawn for a prize.</summary>
public sealed class StoreManager
{
    const string PrizePrefix = "prizes.";

    /// <summary>The store's start-up step is over.</summary>
    public event StoreInitialized? OnStoreInitialized;

    /// <summary>The server's configuration of the store is here.</summary>
    public bool gsDataLoaded => ServiceLocator.MainConfig.purchasing.Length > 0;

    public bool storeInitialized => Services.GetIfExists<ISorvelPurchasing>()?.Initialized.IsCompletedSuccessfully == true;

    /// <summary>Prizes are being fetched.</summary>
    public bool RequestRunning { get; private set; }

    public static string FilePath => Path.Combine(ChosenServer.DataFolder, "CachedPrizes");

    internal void TellInitialized() => OnStoreInitialized?.Invoke();

    /// <summary>Ids that name none are left out.</summary>
    public PurchasableConfig[] GetPurchasableConfigs(params string[] ids) =>
        [.. ids.Select(id => Array.Find(ServiceLocator.MainConfig.purchasing, config => config.ConfigName == id))
            .OfType<PurchasableConfig>()];

    /// <inheritdoc cref="GetPurchasableConfigs"/>
    public PrizeConfig[] GetPrizeConfigs(params string[] ids) => [.. ids.Select(GetPrizeConfig).OfType<PrizeConfig>()];

    public PrizeConfig? GetPrizeConfig(string id) => Array.Find(ServiceLocator.MainConfig.prizes, config => config.ConfigName == id);

    /// <param name="callback">
    /// Gets those that were kept first, then those that were fetched; null for one that the server doesn't know.
    /// </param>
    public void FetchGeneratedPrizes(Action<BaseGeneratedPrize?[]>? callback, Action<Exception>? errorCallback, params string[] prizeIds)
    {
        var kept = prizeIds is [] ? [] : ReadKept();
        List<GeneratedPrize?> generatedPrizes = [];
        List<string> prizesToFetch = [];
        foreach (var id in prizeIds)
            if (kept.Find(prize => prize?.id == id) is { } prize && IsCurrent(prize))
                generatedPrizes.Add(prize);
            else
                prizesToFetch.Add(id);
        if (prizesToFetch is [])
        {
            callback?.Invoke([.. generatedPrizes]);
            return;
        }

        RequestRunning = true;
        ServerEventHandler.GetEvent<Prizes_GenerateSomeEventDataInput, Prizes_GenerateSomeEventDataOutput>()
            .Always(() => RequestRunning = false)
            .Then(answer =>
            {
                generatedPrizes.AddRange(prizesToFetch.Select(id => answer.Get<GeneratedPrize>(NameOf(id))));
                ExceptionHandler.Guard(() => Keep(generatedPrizes));
                callback?.Invoke([.. generatedPrizes]);
            })
            .Catch(error => errorCallback?.Invoke(error))
            .Send(new() { prizeIds = [.. prizesToFetch] });
    }

    bool IsCurrent(GeneratedPrize prize) =>
        (prize.division < 0 || prize.division == ServiceLocator.RuzuraDeze?.Grade)
        && (string.IsNullOrEmpty(prize.date)
            || prize.date == ServiceLocator.NowProvider.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture))
        && GetPrizeConfig(NameOf(prize.id)) is { } config && config.ConfigVersion == prize.version
        && !Services.Get<ISorvelConfig>().IsOutdated;

    static string NameOf(string id) => id.StartsWith(PrizePrefix, StringComparison.Ordinal) ? id[PrizePrefix.Length..] : id;

    static List<GeneratedPrize?> ReadKept()
    {
        try
        {
            return File.Exists(FilePath) ? RecordJson.Read<GeneratedPrizeContainer>(File.ReadAllText(FilePath)).prizes : [];
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The kept prizes can't be read and are fetched again: {error.Message}");
            return [];
        }
    }

    static void Keep(List<GeneratedPrize?> prizes)
    {
        Directory.CreateDirectory(ChosenServer.DataFolder);
        File.WriteAllText(FilePath, RecordJson.Write(new GeneratedPrizeContainer { prizes = prizes.FindAll(prize => prize is not null) }));
    }

    public sealed class GeneratedPrizeContainer
    {
        public List<GeneratedPrize?> prizes = [];
    }
}
