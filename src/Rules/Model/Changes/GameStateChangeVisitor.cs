using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Applies state changes to a <see cref="GameState"/>: the only way in which one changes.</summary>
public sealed class GameStateChangeVisitor : IGameStateChangeVisitor<GameState>, IGameStateChangeVisitorZivazo<GameState>
{
    public void Visit(CardStateChange change, GameState state)
    {
        if (change.fromZone == CardStateChange.AllPlayersTable)
        {
            GatherLastTrick(state);
            return;
        }
        // Both zones are looked up first: a wrong id must not lose cards half-way.
        var from = state.GetZoneById((ZoneId)change.fromZone);
        var to = state.GetZoneById((ZoneId)change.toZone);
        from.RemoveCards(change.affectedCards);
        to.AddCards(change.affectedCards);
    }

    static void GatherLastTrick(GameState state)
    {
        if (state.gameTricks.Count == 0)
            throw new InvalidOperationException("There is no trick to gather from the table");
        var table = state.GetZoneById(ZoneId.Trick);
        foreach (var discard in state.gameTricks[^1].Discards)
        {
            ReadOnlySpan<int> card = [discard.card!.Id];
            state.players[discard.PlayerID].Game.RemoveCards(card);
            table.AddCards(card);
        }
    }

    public void Visit(TurnStateChange change, GameState state) => PassTurn(state, change.previousPlayer, change.nextPlayer);

    public void Visit(CoincheTurnStateChange change, GameState state) => PassTurn(state, change.previousPlayer, change.nextPlayer);

    static void PassTurn(GameState state, int previousPlayer, int nextPlayer)
    {
        state.currentPlayerId = nextPlayer;
        if (state.gamePhase != GamePhase.Play || !state.ClosesRound(previousPlayer))
            return;
        state.startingPlayerId = nextPlayer;
        state.CurrentSuit = null;
    }

    public void Visit(EndGame change, GameState state) => state.gamePhase = GamePhase.Shuffle;

    public void Visit(ContractChange change, GameState state)
    {
        if (change.contract is { Taken: true })
            state.contract = change.contract;
    }

    public void Visit(DeclarationsChange change, GameState state)
    {
        if (state.setOfDeclarations is null)
            state.setOfDeclarations = new(change.declarations, change.winningTeamId);
        else
            state.setOfDeclarations.AddDeclarations(change.declarations, change.winningTeamId);
    }

    public void Visit(DeclarationsProposalChange change, GameState state) { }

    public void Visit(GamePhaseChange change, GameState state) => state.gamePhase = change.nextPhase;

    public void Visit(SuitChange change, GameState state) => state.CurrentSuit = change.currentSuit;

    public void Visit(TricksStateChange change, GameState state)
    {
        state.lastTrickTeamid = change.trick.winnerPlayerId % 2;
        state.gameTricks.Add(change.trick);
    }

    public void Visit(RezivazoStateChange change, GameState state)
    {
        var contract = state.contract
            ?? throw new InvalidOperationException("King and Queen of trump can't show before there is a contract");
        var player = state.players.Find(player => player.Id == change.playerID)
            ?? throw new InvalidOperationException($"No player has the seat {change.playerID}");
        var team = state.teams[player.TeamId];
        if (!contract.AllTrump)
        {
            team.gotRezivazo = true;
            return;
        }
        // In all trump every suit has its pair: a pair counts once its second card shows.
        if (!change.isRezivazoCard)
            return;
        team.gotRezivazo = true;
        team.countRezivazo++;
    }

    public void Visit(EndMatch change, GameState state) { }

    public void Visit(PreEndGame change, GameState state) { }
}
