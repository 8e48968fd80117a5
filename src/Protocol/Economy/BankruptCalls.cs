using Harbinet.Foundation;

namespace Zivazo;

/// <summary>How much help a player has had today.</summary>
public sealed class Bankrupt : RunTimeData
{
    public const string ModuleName = "Bankrupt";

    public int numFree;
    public int numNonFree;

    /// <summary>The videos seen towards the next video gift.</summary>
    public int videoViewed;

    public string lastVideoViewed = "";
    public string lastRedeem = "";
}

/// <summary>How much help there is in a day. The lists go by grade.</summary>
[ConfigType("bankruptHelper")]
public sealed class BankruptHelperConfig : ConfigObject
{
    public int[] numFree = [];
    public int[] numNotFree = [];
    public int[] numVideo = [];

    /// <summary>The names of the two prizes.</summary>
    public string videoVg = "", nonVideoVg = "";

    public int MaxFreeGift(int grade) => At(numFree, grade);

    public int MaxVideoGift(int grade) => At(numNotFree, grade);

    public int VideoToDisplayCount(int grade) => At(numVideo, grade);

    static int At(int[]? byGrade, int grade) => byGrade is [_, ..] ? byGrade.Nearest(grade) : 0;
}

public sealed class Bankrupt_RedeemFreeEventDataInput : BaseDataInput
{
    public override string EventName => "Bankrupt_RedeemFree";
}

public sealed class Bankrupt_RedeemVideoEventDataInput : BaseDataInput
{
    public override string EventName => "Bankrupt_RedeemVideo";
}

public sealed class Bankrupt_IncrementVideoEventDataInput : BaseDataInput
{
    public override string EventName => "Bankrupt_IncrementVideo";
}

/// <summary>Every answer of the help brings the whole record.</summary>
public abstract class BankruptAnswer : BaseDataOutput
{
    public Bankrupt bankruptHelper = new();
}

public sealed class Bankrupt_RedeemFreeEventDataOutput : BankruptAnswer;

public sealed class Bankrupt_RedeemVideoEventDataOutput : BankruptAnswer;

public sealed class Bankrupt_IncrementVideoEventDataOutput : BankruptAnswer;
