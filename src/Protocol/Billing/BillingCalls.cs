namespace Harbinet.Billing;

public sealed class GetPricesRequest;

public sealed class GetPricesResponse
{
    public ProductPrice[] prices = [];
}

public sealed class ProductPrice
{
    public string sku = "";
    public decimal price;
    public string currCode = "";

    /// <summary>The key of the product's name among the texts.</summary>
    public string title = "";
}
