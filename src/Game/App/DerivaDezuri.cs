using Harbinet.Analytics;

namespace Zivazo;

/// <summary>The configuration of the whole game, one field for each section.</summary>
public sealed class DerivaDezuri
{
    /// <summary>The times of a match, one entry for each game mode.</summary>
    public SerializationGameTimeoutsConfigV2[] gameTimeoutsV2 = [];

    /// <summary>Phrases that replace those of the game's own tables.</summary>
    public SerializationTranslationsConfig[] translations = [];

    public Serialization_EmojiConfig[] emoji = [];
    public ReferralRewards referralRewards = new();
    public AnalyticsLoggerConfig analyticsLoggerConfig = new();
    public DuelConfig[] duelConfigs = [];
}

public sealed class ReferralRewards
{
    /// <summary>How many friends a player may have, pending invitations included.</summary>
    public int maxTotalFriends = 50;
}
