using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

// Tables and their prizes as earlier versions wrote them down.

public sealed class SerializationZivazoTotalPrize
{
    public SerializationWeightedPrize[] prizes = [];
    public float slot;
    public float tickets;
}

public sealed class SerializationWeightedPrize
{
    public float weight, coinsAvgValue, tokensAvgValue, xpAvgValue;
}

public sealed class SerializationProbabilityDistribution
{
    public string _id = "";
    public double[] weights = [];
    public double[] multipliers = [];

    /// <summary>The value itself: the prizes are drawn on the server.</summary>
    public static double GetMultipliedValue(double value) => value;
}

public sealed class SerializationTableChestConfig
{
    public string _id = "";
    public string value = "";
}

public sealed class LastTableConfig
{
    public string material = "";
    public long value;
    public Sprite? rulesImage;
    public GameMode gameMode;
    public string tableShortCode = "";
    public int tableIndex;
}

/// <summary>How long an invitation stands, and whom the matchmaker lets in.</summary>
public sealed class Config
{
    public float incomingInviteTimeout, outgoingInviteTimeout;
    public int minRoomVersionAllowed, maxRoomVersionAllowed, minimumSkillAllowed, botSkill;
    public float firstRecoverConnectionDelay, otherRecoverConnectionDelay;
}
