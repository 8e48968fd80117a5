namespace Harbinet.Multiplayer;

public enum QueryFragmentType
{
    Must = 0,
    Should = 1,
    Exclude = 2,
}

public enum QueryFragmentOperator
{
    Gt = 0,
    Gte = 1,
    Lt = 2,
    Lte = 3,
    Eq = 4,
    Neq = 5,

    /// <summary>Between, the bounds included.</summary>
    Bw = 6,

    /// <summary>Between, the bounds excluded.</summary>
    Bwx = 7,
}

public sealed record MatchmakerQueryArguments(
    string query, int minPlayers, int maxPlayers, Dictionary<string, string> stringParameters,
    Dictionary<string, double> numericParameters);

/// <summary>Every builder changes the query and returns it. The "With" ones publish the player's own value and add a term.</summary>
public interface IMatchmakerQuery
{
    IMatchmakerQuery WithPlayers(int min, int max);
    IMatchmakerQuery WithUserDataParameterWithinDelta(string name, double delta, int? priority = null);
    IMatchmakerQuery WithUserDataParameterInRange(string name, double minValue, double maxValue, int? priority = null);

    IMatchmakerQuery WithUserDataParameterOperator(
        string name, double[]? values, QueryFragmentOperator comparison, QueryFragmentType type, int? priority = null);

    IMatchmakerQuery WithNumericParameterWithinDelta(string name, double value, double delta, int? priority = null);
    IMatchmakerQuery WithNumericParameterInRange(string name, double value, double minValue, double maxValue, int? priority = null);

    IMatchmakerQuery WithNumericParameterOperator(
        string name, double value, double[]? values, QueryFragmentOperator comparison, QueryFragmentType type, int? priority = null);

    IMatchmakerQuery WithMatchingUserDataParameter(string name, int? priority = null);
    IMatchmakerQuery WithoutMatchingUserDataParameter(string name, int? priority = null);
    IMatchmakerQuery WithMatchingString(string name, string value, int? priority = null);
    IMatchmakerQuery WithoutMatchingString(string name, string value, int? priority = null);

    /// <summary>Publishes whom the player blocks; their own queries keep them away.</summary>
    IMatchmakerQuery ExcludeUsers(IEnumerable<string> userIds);

    IMatchmakerQuery AddNumericParameters(string key, double value);
    IMatchmakerQuery AddStringParameters(string key, string value);

    /// <summary>
    /// Of the required terms with a priority on one property, only those with the lowest stay required; the others are preferred.
    /// </summary>
    IMatchmakerQuery AddQuery(string name, string value, QueryFragmentType type, int? priority = null);

    /// <summary>The maps are the query's own.</summary>
    MatchmakerQueryArguments GetFinalArguments(bool formatForMatchListing = false);

    /// <summary>The same as the query stands now, for keeping.</summary>
    MatchmakerQueryArguments GetMatchmakerQueryArguments(bool formatForMatchListing = false) =>
        Clone().GetFinalArguments(formatForMatchListing);

    IMatchmakerQuery Clone();
}
