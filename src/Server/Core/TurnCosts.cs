namespace Harbinet.Server;

/// <summary>
/// What turns usually take, by what they were asked for. It tells beforehand who is in for a long one, and afterwards what a sender must
/// answer for: a turn may also take long because the machine was busy, or memory was being cleared up.
/// </summary>
sealed class TurnCosts
{
    /// <summary>A turn that takes longer, and many times as long as usual, was held up by something else.</summary>
    static readonly TimeSpan LongestSurprise = TimeSpan.FromMilliseconds(10);

    const double MostTimesUsual = 3, WeightOfLatest = 0.2;

    readonly Dictionary<string, TimeSpan> usual = [];

    public TimeSpan Of(string kind) => usual.GetValueOrDefault(kind);

    /// <returns>How much of that time was the turn's own.</returns>
    public TimeSpan Judge(string kind, TimeSpan taken)
    {
        // The first one of its kind compiles the code.
        if (!usual.TryGetValue(kind, out var former))
            return usual[kind] = TimeSpan.Zero;
        var most = MostTimesUsual * former;
        if (most < LongestSurprise)
            most = LongestSurprise;
        var own = taken < most ? taken : most;
        usual[kind] = former + WeightOfLatest * (own - former);
        return own;
    }
}
