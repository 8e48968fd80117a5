namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public SerializationInfoConfigs[] infos = [];
    public LanguageConfig? languageConfig;
    public Harbinet.Protocol.ServerLinks links = new();
    public Serialization_bundles_name bundles_name = new();
    public ABTestConfig abTestConfig = new();
    public AppOpenAdvAudiences appOpenAdvAudiences = new();
    public SerializationFreeTickets freeTickets = new();
    public ClubChestsConfig? clubChestsConfigs;
    public SeasonalTrophyConfig? seasonalTrophyConfig;
    public SeasonEndingConfig? seasonEndingConfig;
}
