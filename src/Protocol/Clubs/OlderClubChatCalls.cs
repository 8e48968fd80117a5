using Harbinet.Foundation;
using Harbinet.Sorvel.Donations;
using Zivazo;

namespace Harbinet.Club;

/// <summary>Fills a club mate's request for an ingredient.</summary>
public sealed class Club_DonateIngredientEventDataInput : BaseDataInput
{
    [Stored("donationId")] public string DonationId { get; set; } = "";

    public override string EventName => "Club_DonateIngredient";
}

public sealed class Club_DonateIngredientEventDataOutput : BaseDataOutput
{
    [Stored("operationCompleted")] public bool OperationCompleted { get; set; }
    [Stored("errorCode")] public int ErrorCode { get; set; }
    [Stored("errorMessage")] public string ErrorMessage { get; set; } = "";
    [Stored("donationData")] public DonationData? DonationData { get; set; }
}
