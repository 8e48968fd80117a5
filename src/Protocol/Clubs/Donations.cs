using System.Globalization;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Sorvel.Donations;

/// <summary>What players give to one who has asked: for each gift there is one transaction.</summary>
public sealed class DonationData
{
    public string id = "", type = "", createTime = "", updateTime = "";

    /// <summary>Until when it takes gifts.</summary>
    public string transactionExpirationTime = "";

    public string rewardExpirationTime = "", receiverId = "";
    public float multiplier = 1;
    public DonationTransactionData[] donations = [];

    /// <summary>What each gift costs the giver and brings both.</summary>
    public DonationTransaction donationTransaction = new();

    public TransactionData rewardTransaction = new();
    public bool donationCompleted, rewardRedeemed;
    public string message = "";

    public DateTime CreateTime => DonationDates.Parse(createTime);
    public DateTime UpdateTime => DonationDates.Parse(updateTime);
    public DateTime TransactionExpirationTime => DonationDates.Parse(transactionExpirationTime);
    public DateTime RewardExpirationTime => DonationDates.Parse(rewardExpirationTime);
}

public sealed class DonationTransaction
{
    public TransactionData sender = new(), receiver = new();
}

public sealed class TransactionData
{
    public PaymentAmount[] costs = [];
    public RewardAmount[] rewards = [];
}

/// <summary>One gift.</summary>
public sealed class DonationTransactionData
{
    public string donatorId = "", createTime = "";
    public TransactionData transactionResult = new();

    public DateTime CreateTime => DonationDates.Parse(createTime);
}

/// <summary>Until when the player may not ask, or give, again.</summary>
public sealed class DonationUserCooldown
{
    public string cooldownResetLast = "";
    public int cooldownResetTimes;
    public string cooldownId = "", endTime = "";

    public DateTime EndTime => DonationDates.Parse(endTime);
    public DateTime ResetLast => DonationDates.Parse(cooldownResetLast);
}

public sealed class DonationNotificationData
{
    public string notificationId = "", donationId = "", donationType = "";
}

public sealed class DonationsStatusData
{
    public DonationData[] requestsPending = [], directPending = [];
    public DonationUserCooldown[] cooldowns = [];
}

/// <summary>The rules of one type of donations.</summary>
[ConfigType("donations")]
public sealed class DonationsConfig : ConfigObject
{
    /// <summary>The only type there is: requests for ingredients in a club.</summary>
    public const string Ingredients = "IngredientsDonation";

    [Stored("type")] public string Type { get; init; } = "";
    [Stored("isRequest")] public bool IsRequest { get; init; }
    [Stored("transactionDuration")] public string TransactionDuration { get; init; } = "";
    [Stored("rewardDuration")] public string RewardDuration { get; init; } = "";
    [Stored("rewardPartialMode")] public string RewardPartialMode { get; init; } = "";
    [Stored("donationTransaction")] public DonationTransaction DonationTransaction { get; init; } = new();
    [Stored("rewardTransaction")] public TransactionData RewardTransaction { get; init; } = new();
    [Stored("maxTransactions")] public int MaxTransactions { get; init; }
    [Stored("maxTransactionPerUser")] public int MaxTransactionPerUser { get; init; }
    [Stored("cooldownIdSend")] public string CooldownIdSend { get; init; } = "";
    [Stored("cooldownIdReceive")] public string CooldownIdReceive { get; init; } = "";
    [Stored("cooldownDurationSend")] public string CooldownDurationSend { get; init; } = "";
    [Stored("cooldownDurationReceive")] public string CooldownDurationReceive { get; init; } = "";
    [Stored("validMultipliers")] public ValidMultiplierConfig ValidMultipliers { get; init; } = new();
    [Stored("cooldownResetSendDailyMaxTimes")] public int CooldownResetSendDailyMaxTimes { get; init; }
    [Stored("cooldownResetReceiveDailyMaxTimes")] public int CooldownResetReceiveDailyMaxTimes { get; init; }
    [Stored("cooldownResetSendIncrementalCost")] public PaymentAmount[] CooldownResetSendIncrementalCost { get; init; } = [];
    [Stored("cooldownResetReceiveIncrementalCost")] public PaymentAmount[] CooldownResetReceiveIncrementalCost { get; init; } = [];
    [Stored("maxExpiration")] public string MaxExpiration { get; init; } = "";
}

public sealed class ValidMultiplierConfig
{
    public float[] fixedValues = [];
    public ValidMultiplierRangeConfig range = new();
}

public sealed class ValidMultiplierRangeConfig
{
    public float min, max;
}

public static class DonationsConstants
{
    public static class NotificationCodes
    {
        public const int DIRECT_DONATION = 300;
    }
}

static class DonationDates
{
    public static DateTime Parse(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
}
