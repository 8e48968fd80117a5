namespace Harbinet.Sorvel.Donations;

public sealed class DonationDataId
{
    public string id = "", type = "";
}
