using Harbinet.Analytics;

namespace Harbinet.Account;

/// <summary>Stand-in: nobody is moved over from an earlier backend, so its own events need no contexts.</summary>
public static class SorvelMigrationService
{
    public static void RegisterAnalyticsContext<T>(Func<T?> getContext) where T : AnalyticsContext { }
}

/// <summary>Knows the event collector's address.</summary>
public abstract class AbstractEndpointGetter
{
    public abstract string GetEndpointUrl();
}
