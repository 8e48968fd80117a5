namespace Harbinet.Analytics.Events;

public sealed record GameplayStartmatch() : AnalyticsEvent("gameplay", "start match")
{
    public static GameplayStartmatch Instance => new();
}

public sealed record GameplayContinuematch() : AnalyticsEvent("gameplay", "continue match")
{
    public static GameplayContinuematch Instance => new();
}

public sealed record GameplayEndmatch(GameplayEndmatch_Outcome outcome, long hay_booster_minutes = 0, double hay_booster_value = 0)
    : AnalyticsEvent("gameplay", "end match", ofThisGame: true)
{
    public static GameplayEndmatch GetWith(GameplayEndmatch_Outcome outcome, long hay_booster_minutes = 0, double hay_booster_value = 0) =>
        new(outcome, hay_booster_minutes, hay_booster_value);
    public GameplayEndmatch WithHayBoosterMinutes(long value) => this with { hay_booster_minutes = value };
    public GameplayEndmatch WithHayBoosterValue(double value) => this with { hay_booster_value = value };
}

public enum GameplayEndmatch_Outcome { won, lost, draw }

public sealed record GameplayLeavematch(string? reason = null) : AnalyticsEvent("gameplay", "leave match", "1-1-0")
{
    public static GameplayLeavematch Instance => new();
    public static GameplayLeavematch GetWith(string? reason = null) => new(reason);
    public GameplayLeavematch WithReason(string? value) => this with { reason = value };
}

public sealed record GameplayRematch(bool is_automatic = false) : AnalyticsEvent("gameplay", "rematch", "1-1-0")
{
    public static GameplayRematch Instance => new();
    public static GameplayRematch GetWith(bool is_automatic = false) => new(is_automatic);
    public GameplayRematch WithIsAutomatic(bool value) => this with { is_automatic = value };
}

public sealed record GameplayMatchmaking(
    string match_id, string matchmaking_match_code, GameplayMatchmaking_Status status, long waiting_time, string? reason = null)
    : AnalyticsEvent("gameplay", "matchmaking", "1-1-0", ofThisGame: true)
{
    public static GameplayMatchmaking GetWith(
        string match_id, string matchmaking_match_code, GameplayMatchmaking_Status status, long waiting_time, string? reason = null) =>
        new(match_id, matchmaking_match_code, status, waiting_time, reason);
    public GameplayMatchmaking WithReason(string? value) => this with { reason = value };
}

public enum GameplayMatchmaking_Status { succeeded, failed, cancelled }

public sealed record GameplayStartmatchmaking(string matchmaking_match_code)
    : AnalyticsEvent("gameplay", "start matchmaking", ofThisGame: true)
{
    public static GameplayStartmatchmaking GetWith(string matchmaking_match_code) => new(matchmaking_match_code);
}

public sealed record GameplayBlockmatchmaking(DateTime expiration_ts, long matchmakings_count, string user_id)
    : AnalyticsEvent("gameplay", "block matchmaking", ofThisGame: true)
{
    public static GameplayBlockmatchmaking GetWith(DateTime expiration_ts, long matchmakings_count, string user_id) =>
        new(expiration_ts, matchmakings_count, user_id);
}

public sealed record GameplayRecovermatch(long elapsed = 0) : AnalyticsEvent("gameplay", "recover match", "1-1-0")
{
    public static GameplayRecovermatch Instance => new();
    public static GameplayRecovermatch GetWith(long elapsed = 0) => new(elapsed);
    public GameplayRecovermatch WithElapsed(long value) => this with { elapsed = value };
}

public sealed record GameplayMigratematch(string match_id) : AnalyticsEvent("gameplay", "migrate match")
{
    public static GameplayMigratematch GetWith(string match_id) => new(match_id);
}

public sealed record GameplayContractchoice(
    string cards_details, long no_trumps_cards, long no_trumps_score, bool taken, long trumps_cards, long trumps_score)
    : AnalyticsEvent("gameplay", "contract choice", "1-1-0", ofThisGame: true)
{
    public static GameplayContractchoice GetWith(
        string cards_details, long no_trumps_cards, long no_trumps_score, bool taken, long trumps_cards, long trumps_score) =>
        new(cards_details, no_trumps_cards, no_trumps_score, taken, trumps_cards, trumps_score);
}

public sealed record GameplayContractoutcome(
    string cards_details, long no_trumps_cards, long no_trumps_score, long our_game_score, GameplayContractoutcome_Result result,
    bool taken, long their_game_score, long trumps_cards, long trumps_score)
    : AnalyticsEvent("gameplay", "contract outcome", "1-1-0", ofThisGame: true)
{
    public static GameplayContractoutcome GetWith(
        string cards_details, long no_trumps_cards, long no_trumps_score, long our_game_score, GameplayContractoutcome_Result result,
        bool taken, long their_game_score, long trumps_cards, long trumps_score) =>
        new(cards_details, no_trumps_cards, no_trumps_score, our_game_score, result, taken, their_game_score, trumps_cards, trumps_score);
}

public enum GameplayContractoutcome_Result { won, lost, none }

public sealed record GameplayEndgame(
    string contract, bool contract_solved, long contract_team, string game_mode, string match_id, long my_team, long our_capot_score,
    long our_cards_score, long our_contract_score, long our_declarations_score, long our_dix_de_der_score, long our_game_score,
    long our_match_score, long our_rezivazo_score, long seed, long target_score, long their_capot_score, long their_cards_score,
    long their_contract_score, long their_declarations_score, long their_dix_de_der_score, long their_game_score,
    long their_match_score, long their_rezivazo_score) : AnalyticsEvent("gameplay", "end game", ofThisGame: true)
{
    public static GameplayEndgame GetWith(
        string contract, bool contract_solved, long contract_team, string game_mode, string match_id, long my_team,
        long our_capot_score, long our_cards_score, long our_contract_score, long our_declarations_score, long our_dix_de_der_score,
        long our_game_score, long our_match_score, long our_rezivazo_score, long seed, long target_score, long their_capot_score,
        long their_cards_score, long their_contract_score, long their_declarations_score, long their_dix_de_der_score,
        long their_game_score, long their_match_score, long their_rezivazo_score) =>
        new(
            contract, contract_solved, contract_team, game_mode, match_id, my_team, our_capot_score, our_cards_score,
            our_contract_score, our_declarations_score, our_dix_de_der_score, our_game_score, our_match_score, our_rezivazo_score, seed,
            target_score, their_capot_score, their_cards_score, their_contract_score, their_declarations_score, their_dix_de_der_score,
            their_game_score, their_match_score, their_rezivazo_score);
}

public sealed record GameplayAddbot(string user_id, string? reason = null) : AnalyticsEvent("gameplay", "add bot")
{
    public static GameplayAddbot GetWith(string user_id, string? reason = null) => new(user_id, reason);
    public GameplayAddbot WithReason(string? value) => this with { reason = value };
}

public sealed record GameplayRemovebot(string user_id) : AnalyticsEvent("gameplay", "remove bot")
{
    public static GameplayRemovebot GetWith(string user_id) => new(user_id);
}

public sealed record GameplayAcceptedmoves(long moves) : AnalyticsEvent("gameplay", "accepted moves")
{
    public static GameplayAcceptedmoves GetWith(long moves) => new(moves);
}

public sealed record GameplayRejectedmoves(long moves) : AnalyticsEvent("gameplay", "rejected moves")
{
    public static GameplayRejectedmoves GetWith(long moves) => new(moves);
}

public sealed record GameplayNomovesreceived(long waiting_time) : AnalyticsEvent("gameplay", "no moves received")
{
    public static GameplayNomovesreceived GetWith(long waiting_time) => new(waiting_time);
}

public sealed record GameplayInvalidmove(string reason) : AnalyticsEvent("gameplay", "invalid move")
{
    public static GameplayInvalidmove GetWith(string reason) => new(reason);
}

public sealed record GameplayStartautoplay() : AnalyticsEvent("gameplay", "start autoplay")
{
    public static GameplayStartautoplay Instance => new();
}

public sealed record GameplayStopautoplay(long moves_duration, long moves_played, GameplayStopautoplay_Reason reason)
    : AnalyticsEvent("gameplay", "stop autoplay")
{
    public static GameplayStopautoplay GetWith(long moves_duration, long moves_played, GameplayStopautoplay_Reason reason) =>
        new(moves_duration, moves_played, reason);
}

public enum GameplayStopautoplay_Reason { screen, end_game, back_to_foreground }

public sealed record GameplayAutoplayunavailable() : AnalyticsEvent("gameplay", "autoplay unavailable")
{
    public static GameplayAutoplayunavailable Instance => new();
    protected override string FixedReason => "disabled";
}

public sealed record GameplayShowbotpopup(string element_id) : AnalyticsEvent("gameplay", "show bot popup", ofThisGame: true)
{
    public static GameplayShowbotpopup GetWith(string element_id) => new(element_id);
}

public sealed record GameplayKickedout() : AnalyticsEvent("gameplay", "kicked out")
{
    public static GameplayKickedout Instance => new();
    protected override string FixedReason => "inactive";
}

public sealed record GameplayUnlocktable(string table_id) : AnalyticsEvent("gameplay", "unlock table", ofThisGame: true)
{
    public static GameplayUnlocktable GetWith(string table_id) => new(table_id);
}
