using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>The record of a deal: who plays, and every change of the game.</summary>
public interface IGameLoopLog
{
    bool IsZivazo { get; set; }
    void SetMyTeamID(int teamID);
    void SetPlayerData(int playerID, PlayerInfo? playerInfo);
    void TricksStateChange(TricksStateChange change, object? state);
    void RezivazoStateChange(RezivazoStateChange change, object? state);
    void EndMatch(EndMatch change, object? state);
    void CardStateChange(CardStateChange change, object? state);
    void CoincheTurnStateChange(CoincheTurnStateChange change, GameState? state);
    void EndGame(EndGame change, object? state);
    void TurnStateChange(TurnStateChange change, GameState? state);
    void SuitChange(SuitChange change, object? state);
    void GamePhaseChange(GamePhaseChange change, object? state);
    void ContractChange(ContractChange change, GameState? state);
    string? Card(int cardId);
    void Info(string playerId, string action, string additionalData);
    void Info(string message);
}

/// <summary>Keeps no record.</summary>
public sealed class GameLoopNullLog : IGameLoopLog
{
    public bool IsZivazo { get; set; }

    public void SetMyTeamID(int teamID) { }
    public void SetPlayerData(int playerID, PlayerInfo? playerInfo) { }
    public void TricksStateChange(TricksStateChange change, object? state) { }
    public void RezivazoStateChange(RezivazoStateChange change, object? state) { }
    public void EndMatch(EndMatch change, object? state) { }
    public void CardStateChange(CardStateChange change, object? state) { }
    public void CoincheTurnStateChange(CoincheTurnStateChange change, GameState? state) { }
    public void EndGame(EndGame change, object? state) { }
    public void TurnStateChange(TurnStateChange change, GameState? state) { }
    public void SuitChange(SuitChange change, object? state) { }
    public void GamePhaseChange(GamePhaseChange change, object? state) { }
    public void ContractChange(ContractChange change, GameState? state) { }
    public string? Card(int cardId) => null;
    public void Info(string playerId, string action, string additionalData) { }
    public void Info(string message) { }
}
