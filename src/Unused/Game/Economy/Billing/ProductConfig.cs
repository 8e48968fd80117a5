using Harbinet.Billing;

namespace Harbinet.IAP;

/// <summary>A product with its ids in each platform's store.</summary>
public sealed record ProductConfig(
    string id, string androidSKU, string iosSKU, string winSKU, string facebookSKU, ProductType type, bool autoConfirm);
