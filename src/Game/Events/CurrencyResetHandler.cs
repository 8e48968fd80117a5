using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Events;

/// <summary>Follows the currencies that the server sets back from time to time.</summary>
public sealed class CurrencyResetHandler : Component
{
    public Task Initialize(Currency_EnsureResetResponse? data, TransactionCtx? transactionCtx) => Task.CompletedTask;
}
