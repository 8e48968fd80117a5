/*
 * Carries the purchased items and the transaction context of a purchase; either may be null.
 */
using Harbinet.Analytics.Events;
using Harbinet.Events;
using Harbinet.Restaurant;
using Harbinet.Foundation;

namespace Harbinet.CloudOps;

public sealed class PurchaseOutcome
{
    public Harbinet.IAP.PurchasedGameItems? PurchasedGameItems;
    public TransactionCtx? TransactionCtx;
}
