using System.Text;
using Harbinet.Foundation;

namespace Zivazo.StoreV2;

// The two files that each player of the device has: the last day's purchases, and those that were begun and not finished.
public sealed partial class StoreDirector
{
    const string CountersFile = "store_numpur_";
    const string PendingFile = "store_pend_";

    readonly OrderedDictionary<string, StoreNumPurchases> numPurchases = [];
    StorePendingPurchaseList pendingPurchases = new();
    long sessionId;

    public int GetNumPurchase(string elementId) => numPurchases.GetValueOrDefault(elementId)?.counter ?? 0;

    public void IncrementNumPurchase(string elementId)
    {
        numPurchases[elementId] = new(elementId, GetNumPurchase(elementId) + 1, Time.UtcNow);
        Save(CountersFile, new StoreNumPurchasesList { storeNumPurchases = [.. numPurchases.Values] });
    }

    /// <summary>Takes the place of an earlier one with the same cost. Null for an element that isn't in the lists.</summary>
    public StorePendingPurchase? AddPendingPurchase(string elementId, string preferredIngredient = "-")
    {
        if (GetStoreElement(elementId) is not { } element)
            return null;
        var pending = new StorePendingPurchase
        {
            element = element, preffered_ingredient = preferredIngredient, date = Time.UtcNow, sessionId = sessionId,
        };
        pendingPurchases.list.RemoveAll(earlier => earlier.element.vgCost == element.vgCost);
        pendingPurchases.list.Add(pending);
        Save(PendingFile, pendingPurchases);
        return pending;
    }

    public bool RemovePendingPurchase(StorePendingPurchase pending)
    {
        var wasThere = pendingPurchases.list.Remove(pending);
        Save(PendingFile, pendingPurchases);
        return wasThere;
    }

    public StorePendingPurchase? FindPendingPurchase(string productId) =>
        pendingPurchases.list.Where(pending => pending.element.vgCost == productId).MaxBy(pending => pending.date.value);

    void LoadNumPurchases()
    {
        numPurchases.Clear();
        ExceptionHandler.Guard(() =>
        {
            foreach (var count in Load<StoreNumPurchasesList>(CountersFile)
                .storeNumPurchases.Where(count => count.lastUpdate > Time.UtcNow.AddDays(-1)))
                numPurchases.Add(count.elementId, count);
        });
    }

    void LoadPendingPurchases()
    {
        (pendingPurchases, sessionId) = (new(), ((JsonDateTime)Time.UtcNow).value);
        ExceptionHandler.Guard(() => pendingPurchases = Load<StorePendingPurchaseList>(PendingFile));
    }

    static T Load<T>(string file) where T : new() => File.Exists(PathOf(file)) ? RecordJson.Read<T>(File.ReadAllText(PathOf(file))) : new();

    static void Save(string file, object content) => File.WriteAllText(PathOf(file), RecordJson.Write(content), Encoding.UTF8);

    // The id comes from the server, and must not lead out of the folder.
    static string PathOf(string file) =>
        Path.Combine(ChosenServer.DataFolder, file + Uri.EscapeDataString(ServiceLocator.UserId ?? ""));
}

public sealed record StoreNumPurchases(string elementId, int counter, JsonDateTime lastUpdate);

public sealed class StoreNumPurchasesList
{
    public List<StoreNumPurchases> storeNumPurchases = [];
}

public sealed class StorePendingPurchase
{
    public GSData_StoreElement element = new();
    public string preffered_ingredient = "-";
    public JsonDateTime date;
    public long sessionId;
}

public sealed class StorePendingPurchaseList
{
    public List<StorePendingPurchase> list = [];
}
