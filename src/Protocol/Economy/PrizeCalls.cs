namespace Zivazo;

/// <summary>What a named prize is sure to give. Whatever is drawn on top comes from "Prizes_GenerateSome".</summary>
[ConfigType("prizes")]
public sealed class PrizeConfig : ConfigObject
{
    /// <summary>What stands before a prize's name where it is used as a reward.</summary>
    public const string IdPrefix = "prizes.";

    public RewardAmount[] prizes = [];

    /// <summary>All that can be in it, draws included.</summary>
    public PrizePart[] parts = [];

    public static string NameOf(string prizeId) =>
        prizeId.StartsWith(IdPrefix, StringComparison.Ordinal) ? prizeId[IdPrefix.Length..] : prizeId;
}

/// <summary>Its amount is the least that there can be.</summary>
public sealed class PrizePart : RewardAmount
{
    public long most;
}

public class BaseGeneratedPrize
{
    /// <summary>The id by which the prize was asked for.</summary>
    public string id = "";

    public RewardAmount[] prizes = [];
}

/// <summary>A draw, and for which configuration, day and grade it holds.</summary>
public sealed class GeneratedPrize : BaseGeneratedPrize
{
    public string version = "";

    /// <summary>"yyyy-MM-dd"; empty for any day.</summary>
    public string date = "";

    /// <summary>The grade; -1 for any.</summary>
    public int division = -1;
}

public sealed class Prizes_GenerateSomeEventDataInput : BaseDataInput
{
    public List<string> prizeIds = [];

    public override string EventName => "Prizes_GenerateSome";
}

/// <summary>Holds a <see cref="GeneratedPrize"/> under the name of each prize that exists and is no secret.</summary>
public sealed class Prizes_GenerateSomeEventDataOutput : BaseDataOutput;
