using System.Text.Json;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>Reports with what the local player bid, what became of it, and how each deal was scored.</summary>
public partial class GameLoop
{
    /// <summary>The local player's choice, while nobody has outbid it.</summary>
    ContractTakenArgs? contractTakenArgs;

    /// <summary>The bids of the current phase.</summary>
    int _turnCounter;

    // What the choice was made with; the outcome is reported with the same.
    string? _trumpSuit;
    string? _playerHand;
    string? _cardOnTable;
    bool? _isBot;
    int _targetScore;

    void SendContractAnalytic(PlayerID player, Contract contract, bool taken)
    {
        _turnCounter++;
        var isZivazo = game.GameState.gameMode == GameMode.Zivazo;
        if (player != PlayerID.Bottom)
        {
            if (isZivazo || taken)
                contractTakenArgs = null;
            return;
        }

        contractTakenArgs = new();
        if (isZivazo && contract.CardId >= 0)
            AddCardInfos(contractTakenArgs, GameUtils.GetCardById(contract.CardId), contract.Trump);
        foreach (var card in MyHand)
            AddCardInfos(contractTakenArgs, GameUtils.GetCardById(card), contract.Trump);
        Analytics.SendEvent(
            GameplayContractchoice.GetWith(
                CreateCardDetails(useCache: false, contract),
                contractTakenArgs.no_trumps_cards,
                contractTakenArgs.no_trumps_score,
                taken,
                contractTakenArgs.trumps_cards,
                contractTakenArgs.trumps_score),
            MatchFeature);
    }

    static void AddCardInfos(ContractTakenArgs choice, Card card, SuitType trump)
    {
        var isTrump = card.Suit == trump;
        var points = CardUtils.CardPoint(card.PrintableRank, isTrump);
        (isTrump ? choice.trumps : choice.no_trumps).Add(card.PrintableRank + card.Suit);
        if (isTrump)
        {
            choice.trumps_score += points;
            choice.trumps_cards++;
        }
        else
        {
            choice.no_trumps_score += points;
            choice.no_trumps_cards++;
        }
    }

    void SendContractOutcome(GameFinalScore score)
    {
        if (contractTakenArgs is not { } choice)
            return;
        int ours = score.TotalScores[GetMyTeamIndex()], theirs = score.TotalScores[GetOtherTeamIndex()];
        Analytics.SendEvent(
            GameplayContractoutcome.GetWith(
                CreateCardDetails(useCache: true, game.GameState.contract),
                choice.no_trumps_cards,
                choice.no_trumps_score,
                ours,
                ours < theirs ? GameplayContractoutcome_Result.lost : GameplayContractoutcome_Result.won,
                taken: true,
                theirs,
                choice.trumps_cards,
                choice.trumps_score),
            MatchFeature);
    }

    /// <summary>The situation of a bid as JSON.</summary>
    string CreateCardDetails(bool useCache, Contract? contract)
    {
        if (contract is null)
            return "";
        if (!useCache)
            (_trumpSuit, _playerHand, _cardOnTable, _isBot, _targetScore) = (null, null, null, null, 0);
        _trumpSuit ??= TrumpSign(contract);
        _playerHand ??= $"[{string.Join(", ", (game.GameState.CurrentPlayer?.Hand.cardList ?? []).Select(Print))}]";
        _isBot ??= inactivityCounter >= gameTimeouts.MissedTurnsForInactivity;
        var details = new Dictionary<string, object> { ["trump_suit"] = _trumpSuit, ["player_hand"] = _playerHand, ["is_bot"] = _isBot };
        if (game.GameState.gameMode == GameMode.Coinche)
            details["target_score"] = _targetScore = _targetScore != 0 ? _targetScore : contract.TargetScore;
        else
        {
            details["card_on_table"] = _cardOnTable ??= contract.CardId >= 0 ? Print(contract.CardId) : "";
            details["turn"] = _turnCounter;
        }

        return JsonSerializer.Serialize(details);
    }

    static string Print(int card) => GameUtils.GetCardById(card).PrintableValueAndSymbol();

    string TrumpSign(Contract contract)
    {
        if (game.GameState.gameMode == GameMode.Zivazo)
            return contract.Trump.SuitSymbol() ?? (contract.CardId >= 0 ? Card.SuitOf(contract.CardId).SuitSymbol() : null) ?? "";
        return (contract.NoTrump, contract.AllTrump) switch
        {
            (true, false) => "SA",
            (false, true) => "TA",
            _ => contract.Trump.SuitSymbol() ?? "",
        };
    }

    public virtual void Visit(PreEndGame change, object? state)
    {
        LogChange(change);
        var score = (GameFinalScore)change.score!;
        foreach (var team in (ReadOnlySpan<int>)[0, 1])
            DebugLog($"<color=red>Team{team} - cardsScore:{score.cardsScore[team]} declarationsScore{score.declarationsScore[team]} "
                + $"rezivazoScore:{score.rezivazoScore[team]} dixDeDer:{score.dixDeDerScore[team]} capotScore:{score.capotScore[team]} "
                + $"TargetScore:{score.contractScore[team]}</color>");
        SendEndOfGame(score);
    }

    void SendEndOfGame(GameFinalScore score)
    {
        var contract = game.GameState.contract is { Taken: true } taken ? taken : null;
        var contractTeam = contract is null ? -1 : GetPlayerTeam(contract.Subscriber);
        int ours = GetMyTeamIndex(), theirs = GetOtherTeamIndex();
        Analytics.SendEvent(
            GameplayEndgame.GetWith(
                contract: Describe(contract),
                contract_solved: contract is not null && contractTeam == score.WinnerTeam,
                contract_team: contractTeam,
                game_mode: game.GameState.gameMode.ToString().ToUpperInvariant(),
                match_id: matchConfig.matchId ?? "",
                my_team: ours,
                our_capot_score: score.capotScore[ours],
                our_cards_score: score.cardsScore[ours],
                our_contract_score: score.contractScore[ours],
                our_declarations_score: score.declarationsScore[ours],
                our_dix_de_der_score: score.dixDeDerScore[ours],
                our_game_score: score.TotalScores[ours],
                our_match_score: matchState.GetTotalScore(ours) ?? 0,
                our_rezivazo_score: score.rezivazoScore[ours],
                seed: game.GameState.seed,
                target_score: matchState.MatchTargetScore,
                their_capot_score: score.capotScore[theirs],
                their_cards_score: score.cardsScore[theirs],
                their_contract_score: score.contractScore[theirs],
                their_declarations_score: score.declarationsScore[theirs],
                their_dix_de_der_score: score.dixDeDerScore[theirs],
                their_game_score: score.TotalScores[theirs],
                their_match_score: matchState.GetTotalScore(theirs) ?? 0,
                their_rezivazo_score: score.rezivazoScore[theirs]),
            MatchFeature);
    }

    static string Describe(Contract? contract)
    {
        if (contract is null)
            return "not taken";
        var trump = contract switch
        {
            { NoTrump: true } => "NO TRUMP",
            { AllTrump: true } => "ALL TRUMP",
            { Trump: SuitType.Hearts } => "HEARTS",
            { Trump: SuitType.Diamonds } => "DIAMONDS",
            { Trump: SuitType.Clubs } => "CLUB",
            { Trump: SuitType.Spades } => "SPADES",
            _ => "-",
        };
        return $"Score: {contract.TargetScore} Trump: {trump} Card: {contract.CardId}"
            + (contract.Double ? " Coinche: YES" : "") + (contract.ReDouble ? " Surcoinche: YES" : "");
    }
}
