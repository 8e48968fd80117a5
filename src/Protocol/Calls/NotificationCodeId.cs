namespace Zivazo;

/// <summary>The codes of the pushes that features get from the server.</summary>
public enum NotificationCodeId
{
    Championship = 1002,
    FeatureBlock = 1003,
    RateUs = 1004,
    Safe = 1005,
    TableCentering = 1006,
    TimeTable = 1007,
    MedievalClubWar = 1008,
    Ban = 1009,
    CoinsFever = 1010,
    MatchRejoin = 1011,
    AfterMatchRunner = 1012,

    /// <summary>A message of whoever runs the server, as keys and texts.</summary>
    PlatformMessage = 1013,
}
