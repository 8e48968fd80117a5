/*
 * Holds what was purchased together with its transaction context, both optional.
 */
using Harbinet.Analytics.Events;

namespace Harbinet.CloudOps;

public sealed class PurchaseOutcome
{
    public Harbinet.IAP.PurchasedGameItems? PurchasedGameItems;
    public TransactionCtx? TransactionCtx;
}
