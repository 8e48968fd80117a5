using Harbinet.Players;
using Harbinet.Server.Players;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>Lets developers see what others would: another grade, segment or audience.</summary>
public sealed class Targeting : Feature
{
    const string Audiences = "audiencesIds";
    const int MostAudiences = 20;
    const int MostFeatures = 50;
    const int LongestName = 64;

    static readonly string[] Properties =
    [
        "userValueSegment", "averageBetSegment", "tokensSpentSegment", "averageGamesSegment", "coinsSpentSegment",
        "avgDailyTokensSpent", "avgDailyCoinsSpent", "averageBetSegmentCoins",
    ];

    /// <summary>What a developer has set for a feature; nothing for players. A feature with segments asks here first.</summary>
    public static IReadOnlyDictionary<string, long>? SegmentsOf(Caller player, string feature) =>
        player.Record<Segmentation>().features.GetValueOrDefault(feature);

    protected internal override void SetUp(Setup setup) =>
        setup.OpenAppPart("audiences", static player => Split(player.Data.Text(Audiences)));

    static string[] Split(string audiences) => audiences.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    [Call("Debug_SetLeagueByDeveloper", DevelopersOnly = true)]
    void SetGrade(Caller developer, LeagueRequest request)
    {
        if (!Server.Feature<Ranks>().IsGrade(request.league))
            throw new Refusal("unknownGrade", $"There is no grade {request.league}.") { Toast = "RequestError" };
        developer.Data.Set(PlayerKeys.League, request.league);
        developer.NoteAdmin($"Debug_SetLeagueByDeveloper {request.league}");
    }

    /// <summary>The store hears of it by itself.</summary>
    [Call("Debug_SetUserAudiences", DevelopersOnly = true)]
    static void SetAudiences(Caller developer, AudienceRequest request)
    {
        var audiences = Split(request.audiences);
        if (audiences.Length > MostAudiences || audiences.Any(id => id.Length > LongestName))
            throw new Refusal("tooManyAudiences", $"At most {MostAudiences} audiences of {LongestName} characters.");
        developer.Data.Set(Audiences, string.Join(',', audiences));
        developer.NoteAdmin($"Debug_SetUserAudiences {request.audiences}");
    }

    [Call("Debug_SetSegmentation", DevelopersOnly = true)]
    static void SetSegmentation(Caller developer, SegmentationRequest request)
    {
        var features = developer.Record<Segmentation>().features;
        if (request.feature is not { Length: > 0 and <= LongestName }
            || (features.Count >= MostFeatures && !features.ContainsKey(request.feature))
            || request.segmentationProperties.Keys.Except(Properties).Any())
            throw new Refusal("unknownSegment", "There is no such feature or property.");
        features[request.feature] = request.segmentationProperties;
        developer.NoteAdmin($"Debug_SetSegmentation {request.feature}");
    }

    sealed class Segmentation
    {
        public Dictionary<string, Dictionary<string, long>> features = [];
    }
}
