using Harbinet.Sorvel.Donations;

namespace Harbinet.Club;

// What members ask for.
public sealed partial class ZivazoClubData
{
    public List<IngredientRequest>? ingredient_requests;

    /// <summary>Adds what is new and brings the rest up to date; requests that aren't among them stay.</summary>
    public void FillIngredientRequests(DonationData[] donationDatas)
    {
        foreach (var donation in donationDatas)
            FillIngredientRequest(donation);
    }

    public void FillIngredientRequest(DonationData? donationData)
    {
        if (donationData is not { id.Length: > 0 })
            return;
        var requests = ingredient_requests ??= [];
        var request = requests.Find(known => known.id == donationData.id);
        if (request is null)
            requests.Add(request = new());
        (request.id, request.user_id) = (donationData.id, donationData.receiverId);
        (request.req_qty, request.qty) = (ServiceLocator.MainConfig.donationConfig.MaxTransactions, donationData.donations.Length);
        request.ingredient_id = donationData.donationTransaction.receiver.rewards is [var asked, ..] ? asked.id : "";
    }

    /// <summary>Takes away a request that the server doesn't have any more.</summary>
    public void ForgetIngredientRequest(string requestId) => ingredient_requests?.RemoveAll(request => request.id == requestId);
}
