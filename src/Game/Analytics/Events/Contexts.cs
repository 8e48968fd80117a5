namespace Harbinet.Analytics.Events;

public sealed record GameCtx(
    long humans, bool is_online, bool is_rejoin, long jackpot, double league_multiplier, string match_id, double multiplier,
    long players, string table, long team_id, double video_multiplier, long our_score = 0, string? rules = null, long target_score = 0,
    long their_score = 0) : AnalyticsContext("1-3-0", ofThisGame: true)
{
    public static GameCtx GetWith(
        long humans, bool is_online, bool is_rejoin, long jackpot, double league_multiplier, string match_id, double multiplier,
        long players, string table, long team_id, double video_multiplier, long our_score = 0, string? rules = null,
        long target_score = 0, long their_score = 0) =>
        new(
            humans, is_online, is_rejoin, jackpot, league_multiplier, match_id, multiplier, players, table, team_id, video_multiplier,
            our_score, rules, target_score, their_score);
    public GameCtx WithOurScore(long value) => this with { our_score = value };
    public GameCtx WithRules(string? value) => this with { rules = value };
    public GameCtx WithTargetScore(long value) => this with { target_score = value };
    public GameCtx WithTheirScore(long value) => this with { their_score = value };
}

public sealed record OfferCtx(string id) : AnalyticsContext
{
    public static OfferCtx GetWith(string id) => new(id);
}

public sealed record ClubwarCtx(
    bool is_eligible_for_prize, long min_score_for_prize, long our_score, long their_score, ClubwarCtx_Towers towers, string war_id)
    : AnalyticsContext("1-1-0", ofThisGame: true)
{
    public static ClubwarCtx GetWith(
        bool is_eligible_for_prize, long min_score_for_prize, long our_score, long their_score, ClubwarCtx_Towers towers, string war_id) =>
        new(is_eligible_for_prize, min_score_for_prize, our_score, their_score, towers, war_id);
}

public readonly record struct ClubwarCtx_Towers(
    ClubwarCtx_Towers_Tower0 tower_0, ClubwarCtx_Towers_Tower1 tower_1, ClubwarCtx_Towers_Tower2 tower_2, ClubwarCtx_Towers_Tower3 tower_3);

public readonly record struct ClubwarCtx_Towers_Tower0(long our_shields, long our_swords, long their_shields, long their_swords);

public readonly record struct ClubwarCtx_Towers_Tower1(long our_shields, long our_swords, long their_shields, long their_swords);

public readonly record struct ClubwarCtx_Towers_Tower2(long our_shields, long our_swords, long their_shields, long their_swords);

public readonly record struct ClubwarCtx_Towers_Tower3(long our_shields, long our_swords, long their_shields, long their_swords);

public sealed record ClubraceCtx(string slot_id) : AnalyticsContext
{
    public static ClubraceCtx GetWith(string slot_id) => new(slot_id);
}

public sealed record PlinkoCtx(long board_id, long set_id) : AnalyticsContext(ofThisGame: true)
{
    public static PlinkoCtx GetWith(long board_id, long set_id) => new(board_id, set_id);
}

public sealed record SafeCtx(
    long coins_max_capacity, long coins_value, long tokens_max_capacity, long tokens_value, long coins_transaction = 0,
    long tokens_transaction = 0) : AnalyticsContext(ofThisGame: true)
{
    public static SafeCtx GetWith(
        long coins_max_capacity, long coins_value, long tokens_max_capacity, long tokens_value, long coins_transaction = 0,
        long tokens_transaction = 0) =>
        new(coins_max_capacity, coins_value, tokens_max_capacity, tokens_value, coins_transaction, tokens_transaction);
    public SafeCtx WithCoinsTransaction(long value) => this with { coins_transaction = value };
    public SafeCtx WithTokensTransaction(long value) => this with { tokens_transaction = value };
}

public sealed record CoinsFeverCtx(long extra_coins, string segment_id) : AnalyticsContext(ofThisGame: true)
{
    public static CoinsFeverCtx GetWith(long extra_coins, string segment_id) => new(extra_coins, segment_id);
}
