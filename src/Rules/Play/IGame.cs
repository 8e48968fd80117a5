namespace Harbinet.Rules;

/// <summary>What a table needs of any card game: the changes as they happen, and where a card lies.</summary>
public interface IGame
{
    event EventHandler<GameStateChangedEventArgs>? GameStateChange;

    bool IsCardVisible(int cardId, int playerId);
    int GetCardZoneId(int cardId);
    int GetCardZoneIndex(int cardId);
    int GetTeam(int playerId);
}
