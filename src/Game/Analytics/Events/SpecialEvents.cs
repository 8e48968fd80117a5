namespace Harbinet.Analytics.Events;

public sealed record SpecialeventJoin(string special_event_id, string? special_event_type = null) : AnalyticsEvent("special event", "join")
{
    public static SpecialeventJoin GetWith(string special_event_id, string? special_event_type = null) =>
        new(special_event_id, special_event_type);
    public SpecialeventJoin WithSpecialEventType(string? value) => this with { special_event_type = value };
}

public sealed record SpecialeventAttempt(string special_event_id, long value, string? special_event_type = null)
    : AnalyticsEvent("special event", "attempt")
{
    public static SpecialeventAttempt GetWith(string special_event_id, long value, string? special_event_type = null) =>
        new(special_event_id, value, special_event_type);
    public SpecialeventAttempt WithSpecialEventType(string? value) => this with { special_event_type = value };
}

public sealed record SpecialeventProgress(long score, string special_event_id, string? special_event_type = null)
    : AnalyticsEvent("special event", "progress")
{
    public static SpecialeventProgress GetWith(long score, string special_event_id, string? special_event_type = null) =>
        new(score, special_event_id, special_event_type);
    public SpecialeventProgress WithSpecialEventType(string? value) => this with { special_event_type = value };
}

public sealed record SpecialeventContinue(
    long score, string special_event_id, string? continue_type = null, string? special_event_type = null)
    : AnalyticsEvent("special event", "continue")
{
    public static SpecialeventContinue GetWith(
        long score, string special_event_id, string? continue_type = null, string? special_event_type = null) =>
        new(score, special_event_id, continue_type, special_event_type);
    public SpecialeventContinue WithContinueType(string? value) => this with { continue_type = value };
    public SpecialeventContinue WithSpecialEventType(string? value) => this with { special_event_type = value };
}

public sealed record SpecialeventComplete(long score, string special_event_id, string? special_event_type = null)
    : AnalyticsEvent("special event", "complete")
{
    public static SpecialeventComplete GetWith(long score, string special_event_id, string? special_event_type = null) =>
        new(score, special_event_id, special_event_type);
    public SpecialeventComplete WithSpecialEventType(string? value) => this with { special_event_type = value };
}

public sealed record LeagueRankupdate(LeagueRankupdate_Outcome outcome, LeagueRankupdate_Reason reason, string? prev_league = null)
    : AnalyticsEvent("league", "rank update", ofThisGame: true)
{
    public static LeagueRankupdate GetWith(LeagueRankupdate_Outcome outcome, LeagueRankupdate_Reason reason, string? prev_league = null) =>
        new(outcome, reason, prev_league);
    public LeagueRankupdate WithPrevLeague(string? value) => this with { prev_league = value };
}

public enum LeagueRankupdate_Outcome { promoted, demoted, unchanged }

public enum LeagueRankupdate_Reason { score, inactive, dead, booster }
