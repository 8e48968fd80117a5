using Harbinet.Foundation;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>Writes one line for each change of the game and names the players by their user ids.</summary>
public sealed class GameLoopLog : IGameLoopLog
{
    readonly ILogger Log = LogManager.GetLogger<GameLoop>();

    readonly Dictionary<int, PlayerInfo?> players = [];
    int myTeamID;
    int otherTeamID;

    public bool IsZivazo { get; set; }

    public void SetMyTeamID(int teamID)
    {
        myTeamID = teamID;
        otherTeamID = (teamID + 1) % 2;
    }

    /// <summary>The first player of a seat stays.</summary>
    public void SetPlayerData(int playerID, PlayerInfo? playerInfo) => players.TryAdd(playerID, playerInfo);

    public void TricksStateChange(TricksStateChange change, object? state)
    {
        var discards = change.trick.Discards.Select(discard => $"[PlayerID: {Name(discard.PlayerID)}, Card: {Card(discard.card!.Id)}]");
        Info(Name(change.trick.winnerPlayerId), "TricksStateChange",
            $"Discards: {string.Join(", ", discards)}, Score: {change.trick.Score}");
    }

    public void RezivazoStateChange(RezivazoStateChange change, object? state) =>
        Info(Name(change.playerID), "RezivazoStateChange", change.isZivazoCard ? "Zivazo" : "Rezivazo");

    public void EndMatch(EndMatch change, object? state) =>
        Info($"EndMatch; Winner: {change.teamWinnerId} MyTeam: {myTeamID}, MyScore: {Sum(change, myTeamID)}, OtherScore: {Sum(change, otherTeamID)}");

    static int Sum(EndMatch change, int team) => change.scores.Sum(score => score.TotalScores[team]);

    public void CardStateChange(CardStateChange change, object? state) =>
        Info($"CardStateChange; From: {(ZoneId)change.fromZone}, To: {(ZoneId)change.toZone}, Cards: {string.Join(", ", change.affectedCards.Select(Card))}");

    public void CoincheTurnStateChange(CoincheTurnStateChange change, GameState? state)
    {
        if (state is null || change.declarations is null)
            return;
        var declarations = change.declarations.Select(declaration =>
            $"[Player: {Name(declaration.Declarator)}, Cards: {{{string.Concat(declaration.Cards.Select(card => " " + Card(card.Id)))}}}]");
        Info(Name(change.nextPlayer), "CoincheTurnStateChange",
            $"Phase: {state.gamePhase},  Declarations: {string.Join(", ", declarations)}");
    }

    public void EndGame(EndGame change, object? state) =>
        Info($"EndGame; MyScore: {change.score!.TotalScores[myTeamID]}, , OtherScore: {change.score.TotalScores[otherTeamID]}");

    public void TurnStateChange(TurnStateChange change, GameState? state)
    {
        if (state is not null)
            Info(Name(change.nextPlayer), "TurnStateChange", $"Phase: {state.gamePhase}");
    }

    public void SuitChange(SuitChange change, object? state) => Info($"SuitChange; Suit: {change.currentSuit}");

    public void GamePhaseChange(GamePhaseChange change, object? state) => Info($"GamePhaseChange; {change.nextPhase}");

    public void ContractChange(ContractChange change, GameState? state)
    {
        var contract = change.contract!;
        if (!contract.Taken)
            Info(Name(contract.Subscriber), "ContractChange", "Pass");
        else if (IsZivazo)
            Info(Name(contract.Subscriber), "ContractChange", $"Take; Trump Card: {Card(contract.CardId)}");
        else if (change.PlayerId is { } player)
            Info(Name(player), "ContractChange", CoincheContract(contract));
        else
            Info(Name(contract.Subscriber), "ContractChange", $"{CoincheContract(contract)}; Target: {contract.TargetScore}");
    }

    static string CoincheContract(Contract contract) => $"{(contract.Double ? "Coinche" : "Take")}; Contract: {ContractName(contract)}";

    static string ContractName(Contract contract) => contract switch
    {
        { Trump: not SuitType.Undefined } => contract.Trump.ToString(),
        { NoTrump: true } => "NoTrump",
        { AllTrump: true } => "AllTrump",
        { ReDouble: true } => "SurCoinche",
        _ => "",
    };

    public string Card(int cardId)
    {
        var card = GameUtils.GetCardById(cardId);
        return $"{card.PrintableRank} {card.Suit}";
    }

    public void Info(string playerId, string action, string additionalData) => Info($"{playerId}; {action}; {additionalData}");

    public void Info(string message) => Log.Info(message);

    string Name(int? playerId) => playerId is not { } id ? "-" : players.GetValueOrDefault(id)?.id ?? "?";
}
