namespace Harbinet.Analytics.Events;

/// <summary>The local player bid or passed.</summary>
public sealed record GameplayContractchoice(
    string cards_details, long no_trumps_cards, long no_trumps_score, bool taken, long trumps_cards,
    long trumps_score) : AnalyticsEvent
{
    public static GameplayContractchoice GetWith(
        string cards_details, long no_trumps_cards, long no_trumps_score, bool taken, long trumps_cards,
        long trumps_score) =>
        new(cards_details, no_trumps_cards, no_trumps_score, taken, trumps_cards, trumps_score);
}

/// <summary>What became of the deal on which the local player had the last word.</summary>
public sealed record GameplayContractoutcome(
    string cards_details, long no_trumps_cards, long no_trumps_score, long our_game_score, string result,
    bool taken, long their_game_score, long trumps_cards, long trumps_score) : AnalyticsEvent
{
    public static GameplayContractoutcome GetWith(
        string cards_details, long no_trumps_cards, long no_trumps_score, long our_game_score, string result,
        bool taken, long their_game_score, long trumps_cards, long trumps_score) =>
        new(
            cards_details, no_trumps_cards, no_trumps_score, our_game_score, result, taken, their_game_score, trumps_cards,
            trumps_score);
}

/// <summary>The score of a deal by its parts.</summary>
public sealed record GameplayEndgame(
    string contract, bool contract_solved, long contract_team, string game_mode, string match_id, long my_team,
    long our_capot_score, long our_cards_score, long our_contract_score, long our_declarations_score,
    long our_dix_de_der_score, long our_game_score, long our_match_score, long our_rezivazo_score, long seed,
    long target_score, long their_capot_score, long their_cards_score, long their_contract_score,
    long their_declarations_score, long their_dix_de_der_score, long their_game_score, long their_match_score,
    long their_rezivazo_score) : AnalyticsEvent
{
    public static GameplayEndgame GetWith(
        string contract, bool contract_solved, long contract_team, string game_mode, string match_id, long my_team,
        long our_capot_score, long our_cards_score, long our_contract_score, long our_declarations_score,
        long our_dix_de_der_score, long our_game_score, long our_match_score, long our_rezivazo_score, long seed,
        long target_score, long their_capot_score, long their_cards_score, long their_contract_score,
        long their_declarations_score, long their_dix_de_der_score, long their_game_score, long their_match_score,
        long their_rezivazo_score) =>
        new(
            contract, contract_solved, contract_team, game_mode, match_id, my_team, our_capot_score, our_cards_score,
            our_contract_score, our_declarations_score, our_dix_de_der_score, our_game_score, our_match_score,
            our_rezivazo_score, seed, target_score, their_capot_score, their_cards_score, their_contract_score,
            their_declarations_score, their_dix_de_der_score, their_game_score, their_match_score, their_rezivazo_score);
}

/// <summary>The next deal of a match begins.</summary>
public sealed record GameplayContinuematch : AnalyticsEvent
{
    public static GameplayContinuematch Instance { get; } = new();
}

/// <summary>A computer player took over a seat.</summary>
public sealed record GameplayAddbot(string user_id, string? reason = null) : AnalyticsEvent
{
    public static GameplayAddbot GetWith(string user_id, string? reason = null) =>
        new(user_id, reason);
}

/// <summary>A player is back in the seat.</summary>
public sealed record GameplayRemovebot(string user_id) : AnalyticsEvent
{
    public static GameplayRemovebot GetWith(string user_id) =>
        new(user_id);
}

public sealed record GameplayAcceptedmoves(long moves) : AnalyticsEvent
{
    public static GameplayAcceptedmoves GetWith(long moves) =>
        new(moves);
}

public sealed record GameplayRejectedmoves(long moves) : AnalyticsEvent
{
    public static GameplayRejectedmoves GetWith(long moves) =>
        new(moves);
}

public sealed record GameplayNomovesreceived(long waiting_time) : AnalyticsEvent
{
    public static GameplayNomovesreceived GetWith(long waiting_time) =>
        new(waiting_time);
}

public sealed record GameplayInvalidmove(string reason) : AnalyticsEvent
{
    public static GameplayInvalidmove GetWith(string reason) =>
        new(reason);
}

public sealed record GameplayStartautoplay : AnalyticsEvent
{
    public static GameplayStartautoplay Instance { get; } = new();
}

public sealed record GameplayStopautoplay(long moves_duration, long moves_played, string reason) : AnalyticsEvent
{
    public static GameplayStopautoplay GetWith(long moves_duration, long moves_played, string reason) =>
        new(moves_duration, moves_played, reason);
}

public sealed record GameplayAutoplayunavailable(string reason) : AnalyticsEvent
{
    public static GameplayAutoplayunavailable GetWith(string reason) =>
        new(reason);
}
