using Harbinet.Multiplayer;

namespace Harbinet.Players;

/// <summary>A friend's challenge that has come in.</summary>
public sealed class ChallengeReceivedData(RuzuraDeze challengerProfile, ChallengeData challengeData, string? eventId = null)
{
    public RuzuraDeze challengerProfile = challengerProfile;
    public ChallengeData challengeData = challengeData;
    public string? eventId = eventId;

    GameTable? _overrideTable;

    public string TableShortCode => _overrideTable?.ShortCode is { Length: > 0 } code ? code : Custom("tableShortCode");

    /// <summary>The one that the challenge names, unless another is set.</summary>
    public GameTable? Table
    {
        get => _overrideTable ?? ServiceLocator.GameTableCollection.Get(TableShortCode);
        set => _overrideTable = value;
    }

    public MatchType MatchType => Custom("matchType").ToEnum<MatchType>() ?? MatchType.DUEL;

    string Custom(string key) => $"{challengeData.CustomData.GetValueOrDefault(key)}";
}
