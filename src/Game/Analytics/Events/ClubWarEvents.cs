namespace Harbinet.Analytics.Events;

public sealed record ClubwarStartattack(string tower_id, long multiplier = 0, long swords = 0)
    : AnalyticsEvent("club war", "start attack", "1-3-0", ofThisGame: true)
{
    public static ClubwarStartattack GetWith(string tower_id, long multiplier = 0, long swords = 0) => new(tower_id, multiplier, swords);
    public ClubwarStartattack WithMultiplier(long value) => this with { multiplier = value };
    public ClubwarStartattack WithSwords(long value) => this with { swords = value };
}

public sealed record ClubwarEndattack(ClubwarEndattack_Outcome outcome, long swords, string tower_id)
    : AnalyticsEvent("club war", "end attack", "1-1-0", ofThisGame: true)
{
    public static ClubwarEndattack GetWith(ClubwarEndattack_Outcome outcome, long swords, string tower_id) =>
        new(outcome, swords, tower_id);
}

public enum ClubwarEndattack_Outcome { won, lost, draw }

public sealed record ClubwarBuyshields(long shields, string tower_id) : AnalyticsEvent("club war", "buy shields", ofThisGame: true)
{
    public static ClubwarBuyshields GetWith(long shields, string tower_id) => new(shields, tower_id);
}

public sealed record ClubwarEndwar(ClubwarEndwar_Outcome outcome) : AnalyticsEvent("club war", "end war", "1-1-0", ofThisGame: true)
{
    public static ClubwarEndwar GetWith(ClubwarEndwar_Outcome outcome) => new(outcome);
}

public enum ClubwarEndwar_Outcome { won, lost, draw }
