/*
 * Collects the terms, published properties and player counts of a matchmaker request. The builders
 * for properties first store the player's own value and then pass a term to AddQuery, which drops
 * duplicates and may turn earlier required terms into preferred ones. GetFinalArguments renders
 * the terms into one string, so its outcome depends on all the calls made before it. Clone gives a
 * query whose terms and maps can change without touching this one's.
 */
using System.Globalization;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>Builds what a match is asked for with: terms that the others must meet, and the own properties that their terms test.</summary>
public sealed class MatchmakerQuery : IMatchmakerQuery
{
    readonly string? userId;
    readonly List<QueryFragment> queryFragments = [];
    readonly HashSet<string> blockedUsersIds = [];
    Dictionary<string, string> stringParameters = [];
    Dictionary<string, double> numericParameters = [];
    int minPlayers = 4;
    int maxPlayers = 4;

    /// <summary>Publishes the player's id, and keeps out whoever has blocked it.</summary>
    public MatchmakerQuery(string? userId)
    {
        this.userId = userId;
        if (string.IsNullOrWhiteSpace(userId))
            return;
        AddStringParameters(MatchProperty.UserId, userId);
        // Counterpart of ExcludeUsers: the others publish their blocked ids as one text, and this
        // pattern finds the player's id anywhere in it.
        AddQuery(MatchProperty.BlockedUsers, $"/.*{userId}.*/", QueryFragmentType.Exclude);
    }

    /// <summary>One term. Two are the same when they differ in their type at most.</summary>
    public sealed record QueryFragment(string Name, string Value, int? Priority)
    {
        /// <summary>
        /// Left out of equality and the hash code, so a term stays the same term when AddQuery
        /// changes its type.
        /// </summary>
        public QueryFragmentType QueryType { get; set; }

        public bool Equals(QueryFragment? other) => (Name, Value, Priority) == (other?.Name, other?.Value, other?.Priority);

        public override int GetHashCode() => HashCode.Combine(Name, Value, Priority);

        public override string ToString() => ToString(formatForMatchListing: false);

        public string ToString(bool formatForMatchListing)
        {
            // A required rank of at least 5 with priority 2 gives +properties.rank:>=5^2, or
            // +label.properties.rank:>=5^2 for a match listing. A preferred term has no sign.
            var prefix = QueryType switch { QueryFragmentType.Must => "+", QueryFragmentType.Exclude => "-", _ => "" };
            return AddPriority($"{prefix}{(formatForMatchListing ? "label." : "")}properties.{Name}:{Value}", Priority);
        }
    }

    static ISorvelUserdata Userdata => Services.Get<ISorvelUserdata>();

    public static string AddPriority(string query, int? priority) => priority is { } boost ? $"{query}^{Text(boost)}" : query;

    public IMatchmakerQuery WithPlayers(int min, int max)
    {
        (minPlayers, maxPlayers) = (min, max);
        return this;
    }

    /// <summary>
    /// The user data is read as an int at the time of the call, so a later change to it does not
    /// reach the query.
    /// </summary>
    public IMatchmakerQuery WithUserDataParameterWithinDelta(string name, double delta, int? priority = null) =>
        WithNumericParameterWithinDelta(name, Userdata.GetDataValue<int>(name), delta, priority);

    public IMatchmakerQuery WithUserDataParameterInRange(string name, double minValue, double maxValue, int? priority = null) =>
        WithNumericParameterInRange(name, Userdata.GetDataValue<int>(name), minValue, maxValue, priority);

    public IMatchmakerQuery WithUserDataParameterOperator(
        string name, double[]? values, QueryFragmentOperator comparison, QueryFragmentType type, int? priority = null) =>
        WithNumericParameterOperator(name, Userdata.GetDataValue<int>(name), values, comparison, type, priority);

    /// <summary>
    /// A value of 10 with a delta of 3 asks for 7 to 13; a delta of 0 asks for exactly 10.
    /// </summary>
    public IMatchmakerQuery WithNumericParameterWithinDelta(string name, double value, double delta, int? priority = null) => delta < 0
        ? throw new ArgumentException("Delta must be positive or zero")
        : WithNumericParameterInRange(name, value, value - delta, value + delta, priority);

    public IMatchmakerQuery WithNumericParameterInRange(string name, double value, double minValue, double maxValue, int? priority = null)
    {
        if (minValue > maxValue)
            throw new ArgumentException("minValue must be smaller or equal than maxValue");
        // Equal bounds need only one exact term. The second value is then ignored, because Eq has
        // a single sign to pair it with.
        var comparison = minValue == maxValue ? QueryFragmentOperator.Eq : QueryFragmentOperator.Bw;
        return WithNumericParameterOperator(name, value, [minValue, maxValue], comparison, QueryFragmentType.Must, priority);
    }

    public IMatchmakerQuery WithNumericParameterOperator(
        string name, double value, double[]? values, QueryFragmentOperator comparison, QueryFragmentType type, int? priority = null)
    {
        AddNumericParameters(name, value);
        AddQueryNumericParameterOperator(name, values ?? [], comparison, type, priority);
        return this;
    }

    public IMatchmakerQuery WithMatchingUserDataParameter(string name, int? priority = null) =>
        WithMatchingString(name, Userdata.GetDataValue(name), priority);

    public IMatchmakerQuery WithoutMatchingUserDataParameter(string name, int? priority = null) =>
        WithoutMatchingString(name, Userdata.GetDataValue(name), priority);

    public IMatchmakerQuery WithMatchingString(string name, string value, int? priority = null) =>
        AddStringParameters(name, value).AddQuery(name, value, QueryFragmentType.Must, priority);

    public IMatchmakerQuery WithoutMatchingString(string name, string value, int? priority = null) =>
        AddStringParameters(name, value).AddQuery(name, value, QueryFragmentType.Exclude, priority);

    public IMatchmakerQuery ExcludeUsers(IEnumerable<string> userIds)
    {
        // The ids add up over the calls, and the whole set is published anew each time.
        blockedUsersIds.UnionWith(userIds);
        return AddStringParameters(MatchProperty.BlockedUsers, string.Join(' ', blockedUsersIds));
    }

    public IMatchmakerQuery AddNumericParameters(string key, double value)
    {
        numericParameters[key] = value;
        return this;
    }

    /// <summary>
    /// A second value under the same key replaces the first, while terms already added for the
    /// first stay in the query.
    /// </summary>
    public IMatchmakerQuery AddStringParameters(string key, string value)
    {
        stringParameters[key] = value;
        return this;
    }

    public IMatchmakerQuery AddQuery(string name, string value, QueryFragmentType type, int? priority = null)
    {
        var fragment = new QueryFragment(name, value, priority) { QueryType = type };
        // The type does not count here: an equal term that is already present keeps its type, even
        // if this call asks for another.
        if (!queryFragments.Contains(fragment))
            queryFragments.Add(fragment);
        if (type != QueryFragmentType.Must || priority is null)
            return this;
        var family = queryFragments.FindAll(other =>
            other.Name == name && other is { QueryType: QueryFragmentType.Must, Priority: not null });
        // The family can be empty, when the equal term already present is not a required one. Min
        // over nullable numbers then gives null instead of throwing, and nothing is demoted.
        var lowest = family.Min(other => other.Priority);
        // With priorities 2, 1 and 3 added in turn, 1 demotes 2, and 3 is demoted at once. Terms
        // that share the lowest priority stay required, so both bounds of a range hold together.
        foreach (var preferred in family.Where(other => other.Priority > lowest))
            preferred.QueryType = QueryFragmentType.Should;
        return this;
    }

    /// <summary>
    /// The star stands in when there are no terms, which can only happen without a user id. Later
    /// builder calls still show in the returned maps.
    /// </summary>
    public MatchmakerQueryArguments GetFinalArguments(bool formatForMatchListing = false) => new(
        queryFragments.Count == 0 ? "*" : string.Join(' ', queryFragments.Select(fragment => fragment.ToString(formatForMatchListing))),
        minPlayers,
        maxPlayers,
        stringParameters,
        numericParameters);

    public IMatchmakerQuery Clone()
    {
        var clone = new MatchmakerQuery(userId) { stringParameters = new(stringParameters), numericParameters = new(numericParameters) };
        // The constructor has already added the blocking term, so Except skips it. The terms are
        // copied one by one, because a demotion in the clone would otherwise change this query
        // too.
        clone.queryFragments.AddRange([.. queryFragments.Except(clone.queryFragments).Select(fragment => fragment with { })]);
        return clone.WithPlayers(minPlayers, maxPlayers);
    }

    /// <summary>
    /// The invariant culture keeps the decimal point: with a local one, 0.5 could be written as
    /// 0,5.
    /// </summary>
    static string Text(double number) => number.ToString(CultureInfo.InvariantCulture);

    void AddQueryNumericParameterOperator(
        string name, double[] values, QueryFragmentOperator comparison, QueryFragmentType type, int? priority)
    {
        string[] signs = comparison switch
        {
            QueryFragmentOperator.Gt => [">"],
            QueryFragmentOperator.Gte => [">="],
            QueryFragmentOperator.Lt => ["<"],
            QueryFragmentOperator.Lte => ["<="],
            QueryFragmentOperator.Eq or QueryFragmentOperator.Neq => [""],
            QueryFragmentOperator.Bw => [">=", "<="],
            QueryFragmentOperator.Bwx => [">", "<"],
            _ => [],
        };
        // Bw and Bwx need two values, everything else one. A null array arrives here as an empty
        // one and fails as well.
        if (values.Length < Math.Max(1, signs.Length))
            throw new ArgumentException("Not enough values passed");
        // Neq has no sign of its own and is written as an equal term of the opposite type: a
        // required Neq 5 on rank becomes -properties.rank:5.
        if (comparison == QueryFragmentOperator.Neq)
            type = type == QueryFragmentType.Exclude ? QueryFragmentType.Must : QueryFragmentType.Exclude;
        // Bw with 7 and 13 adds two terms, >=7 and <=13. Surplus values are dropped by Zip.
        foreach (var (sign, value) in signs.Zip(values))
            AddQuery(name, sign + Text(value), type, priority);
    }
}
