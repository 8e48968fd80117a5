using Zivazo;

namespace Harbinet.Sorvel.Donations
{
    public static class DonationsCalls
    {
        public const string Create = "Donations_Create", Donate = "Donations_Donate", Redeem = "Donations_Redeem",
            Reject = "Donations_Reject";
        public const string ResetCooldown = "Donations_ResetCooldown", GetDonationInfo = "Donations_GetDonationInfo";
        public const string GetDonationsInfo = "Donations_GetDonationsInfo", GetStatus = "Donations_GetStatus",
            GetCooldowns = "Donations_GetCooldowns";
        public const string GetRequestPending = "Donations_GetRequestPending";
    }

    public sealed class DonationCreationDataRequest
    {
        public string rewardId = "", receiverUserId = "";
        public float multiplier;
        public string message = "";
    }

    public sealed class DonationCreationRequest
    {
        public DonationCreationDataRequest data = new();
        public string donationType = "";
    }

    public sealed record DonationDonateRequest(string donationType = "", string donationId = "");

    public sealed record DonationRedeemRequest(string donationType = "", string donationId = "");

    public sealed record DonationRejectRequest(string donationType = "", string donationId = "");

    /// <param name="isSendCooldown">The wait between gifts is meant, not the one between requests.</param>
    public sealed record DonationResetCooldwnRequest(string donationType = "", bool isSendCooldown = false);

    public sealed record DonationGetDonationInfoRequest(string donationType = "", string donationId = "");

    public sealed class DonationGetDonationsInfoRequest
    {
        public DonationGetDonationInfoRequest[] donations = [];
    }

    /// <summary>A refusal is an answer like others, and carries the donation as it is.</summary>
    public sealed class DonationsOperationResponse : UserDeltaResult
    {
        public bool operationCompleted;
        public int errorCode;
        public string errorMessage = "";
        public DonationData? donationData;

        public bool OperationCompleted => operationCompleted;
        public DonationData? Donation => donationData;
        public DonationsError.OperationError? Error => DonationsError.GetError(errorCode);
    }

    public sealed class DonationsGetRequestResponse
    {
        public DonationData[] donations = [];
    }

    public sealed class DonationGetDonationInfoResponse
    {
        public DonationData? donation;
    }

    public sealed class DonationGetDonationsInfoResponse
    {
        public DonationData[] donations = [];
    }

    public sealed class DonationsGetStatusResponse
    {
        public DonationData[] donations = [];
        public DonationUserCooldown[] cooldowns = [];
    }

    public sealed class DonationsGetCooldownResponse
    {
        public DonationUserCooldown[] cooldowns = [];
    }

    /// <summary>Why the server refuses to do something with a donation.</summary>
    public sealed class DonationsError
    {
        public const int GENERIC = 999, COOLDOWN_ACTIVE = 10, INVALID_REWARD = 11, NOT_ENOUGH_CURRENCY = 12,
            MAX_NUMBER_DONATIONS_REACHED = 13;
        public const int COOLDOWN_RECEIVER_ACTIVE = 15, MAX_NUMBER_DONATIONS_FOR_USER_REACHED = 16, DONATION_NOT_FOUND = 18,
            DONATION_EXPIRED = 23;
        public const int ALREADY_REDEEMED = 24, RECEIVER_INVALID = 25, SENDER_CANNOT_BE_EQ_RECEIVER = 26;

        static readonly OperationError[] Table =
        [
            new("GENERIC", GENERIC, "Unknown error", "sorvel_donations_error_unknow"),
            new("COOLDOWN_ACTIVE", COOLDOWN_ACTIVE, "Cooldown still active", "sorvel_donations_cooldown_still_active"),
            new("INVALID_REWARD", INVALID_REWARD, "RewardId invalid", "sorvel_donations_cooldown_reward_invalid"),
            new("NOT_ENOUGH_CURRENCY", NOT_ENOUGH_CURRENCY, "Not enough currency to donate", "sorvel_donations_not_enough_currency"),
            new("MAX_NUMBER_DONATIONS_REACHED", MAX_NUMBER_DONATIONS_REACHED, "Max number donations reached",
                "sorvel_donations_max_number_donations_reached"),
            new("TRANSACTION_NOT_SUCCESSFULL", 14, "Donation transaction not success", "sorvel_donations_transaction_not_success"),
            new("COOLDOWN_RECEIVER_ACTIVE", COOLDOWN_RECEIVER_ACTIVE, "Cooldown receiver still active",
                "sorvel_donations_cooldown_receiver_active"),
            new("MAX_NUMBER_DONATIONS_FOR_USER_REACHED", MAX_NUMBER_DONATIONS_FOR_USER_REACHED,
                "Max number donations for user reached", "sorvel_donations_max_number_donations_user_reached"),
            new("DONATION_ALREADY_ADDED", 17, "Donation already added", "sorvel_donations_already_added"),
            new("DONATION_NOT_FOUND", DONATION_NOT_FOUND, "Donation not found", "sorvel_donations_not_found"),
            new("DATA_NOT_FOUND", 19, "Data not found", "sorvel_donations_data_not_found"),
            new("DONATION_NOT_COMPLETED", 20, "Donation not completed", "sorvel_donations_not_completed"),
            new("NOT_ENOUGH_DONATIONS", 21, "Not enough donations", "sorvel_donations_not_enough_donations"),
            new("DONATION_NOT_ENDED", 22, "Donation not ended", "sorvel_donations_not_ended"),
            new("DONATION_EXPIRED", DONATION_EXPIRED, "Donation expired", "sorvel_donations_expired"),
            new("ALREADY_REDEEMED", ALREADY_REDEEMED, "Already redeemed", "sorvel_donations_already_redeem"),
            new("RECEIVER_INVALID", RECEIVER_INVALID, "Invalid receiver", "sorvel_donations_invalid_receiver"),
            new("SENDER_CANNOT_BE_EQ_RECEIVER", SENDER_CANNOT_BE_EQ_RECEIVER,
                "Sender cannot be the receiver", "sorvel_donations_sender_cannot_be_receiver"),
        ];

        public int errorCode;

        public OperationError? Error => GetError(errorCode);

        /// <summary>Nothing for a code that the table lacks.</summary>
        public static OperationError? GetError(int code) => Array.Find(Table, error => error.code == code);

        /// <param name="traslationKey">The key of a text for the player.</param>
        public sealed record OperationError(string id, int code, string message, string traslationKey);
    }
}

namespace Harbinet.Club
{
    /// <summary>A member asks the club for an ingredient.</summary>
    public sealed record GetIngredientDonationRequest(string ingredientId = "");
}
