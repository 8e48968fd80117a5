using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>What containers and purchasables have in common: when they are on sale, and how often.</summary>
public abstract class SaleInstance
{
    public string id = "";
    public string[]? tags;
    public TimeWindow? window;

    /// <summary>Purchases allowed in one period.</summary>
    public int limit;

    /// <summary>Purchases left in this period; 0 is sold out.</summary>
    public int remaining;

    /// <summary>The end of this period; empty when none is running.</summary>
    public string? expire;

    /// <summary>JSON text, see <see cref="GetProperties"/>.</summary>
    public string? properties;

    private protected DateTime _expire;

    public string Id => id;

    public string[] Tags => tags ?? [];

    public TimeWindow? Window => window;

    public int Limit => limit;

    public int Remaining => remaining;

    /// <summary>In UTC; the latest date there is when no period is running. The text is read once.</summary>
    public DateTime Expire
    {
        get
        {
            if (string.IsNullOrEmpty(expire))
                return _expire = DateTime.SpecifyKind(DateTime.MaxValue, DateTimeKind.Utc);
            return _expire == default ? _expire = DateRange.ParseStringToDate(expire).ToUniversalTime() : _expire;
        }
    }

    public T? GetProperties<T>() where T : class => string.IsNullOrEmpty(properties) ? null : RecordJson.Read<T>(properties);

    /// <summary>Two states of the same thing are equal, however their counts differ.</summary>
    public override bool Equals(object? obj) => obj is SaleInstance other && other.GetType() == GetType() && other.id == id;

    public override int GetHashCode() => id.GetHashCode();

    public override string ToString() => $"{id} ({remaining}/{limit})";

    private protected bool IsOnSale(DateTime now) => (remaining != 0 || now > Expire) && (window is null || window.IsActive(now));
}
