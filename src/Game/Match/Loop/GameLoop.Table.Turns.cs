using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>What the table shows of the turns: whose it is, the bids, the contract, the scores and the clocks.</summary>
public partial class GameLoop
{
    bool IsPlaying => IsBidding(game.GameState.gamePhase) || game.GameState.gamePhase == GamePhase.Play;

    void ShowTurn(int nextPlayer, List<Declaration>? declarations)
    {
        if (marshall is null || GetMarshallID(nextPlayer) is not { } player)
            return;
        marshall.SetActivePlayer(player);
        _isUserTurn = player == PlayerID.Bottom;
        switch (game.GameState.gamePhase)
        {
            case GamePhase.FirstTurnForContractProposal:
                ShowFirstProposal(marshall, player);
                break;
            case GamePhase.SecondTurnForContractProposal:
                ShowSecondProposal(marshall, player);
                break;
            case GamePhase.Play when _isUserTurn && declarations is { Count: > 0 } && _autoPlayDataModel.IsAutoPlayActive:
                DeclareAll();
                break;
            case GamePhase.Play when _isUserTurn && declarations is not null:
                marshall.ShowDeclarationProposal(
                    player,
                    declarations.ConvertAll(declaration => new CoincheDeclarationsData(
                        declaration.Cards.ConvertAll(card => card.Id), declaration.DeclarationType)),
                    shownDeclarationsCallback);
                break;
            case GamePhase.Play when _isUserTurn:
                Marshall_UnlockPlayerCards();
                break;
        }
    }

    void ShowFirstProposal(IMarshall table, PlayerID player)
    {
        if (game.GameState.gameMode == GameMode.Coinche)
        {
            var contract = game.GameState.contract;
            var isMyContract = contract is not null && GetPlayerTeam(contract.Subscriber) == GetMyTeamIndex();
            table.FirstContractProposalCoinche(player, contract, isMyContract, CoincheFirstContractProposalCallback);
        }
        else if (ShownCard >= 0)
            table.FirstContractProposalZivazo(player, ShownCard, ZivazoFirstContractCallback);
    }

    void ShowSecondProposal(IMarshall table, PlayerID player)
    {
        if (game.GameState.gameMode == GameMode.Coinche)
            EngineLog.Error("Second Contract Proposal Coinche");
        else if (ShownCard >= 0)
            table.SecondContractProposalZivazo(player, ShownCard, ZivazoSecondContractCallback);
    }

    void ShowContract(IMarshall table, PlayerID player, Contract contract)
    {
        if (game.GameState.gameMode == GameMode.Zivazo)
        {
            if (contract.Taken)
                table.ZivazoContractTaken(player, contract.Trump);
            else
                table.ZivazoContractNotTaken(player);
        }
        else if (contract.Taken)
            table.CoincheContractTaken(
                player,
                contract.Trump,
                contract.TargetScore,
                isCoincheDeclared: contract.Double,
                isCapot: contract.TargetScore == (int)TargetScoreZivazoCoinche.Capot,
                isGeneral: contract.TargetScore == (int)TargetScoreZivazoCoinche.General,
                contract.AllTrump,
                contract.NoTrump,
                contract.Double,
                contract.ReDouble);
        else
            table.CoincheContractNotTaken(player);
    }

    /// <summary>The points of the tricks so far.</summary>
    void Marshall_UpdateScore()
    {
        int ours = 0, theirs = 0;
        foreach (var trick in game.GameState.gameTricks)
            if (GetPlayerTeam(trick.winnerPlayerId) == GetMyTeamIndex())
                ours += trick.Score;
            else
                theirs += trick.Score;
        marshall?.UpdateScore(ours, theirs);
    }

    void UpdateStartingTotalScore() => marshall?.StartingTotalScore(
        matchConfig.matchType,
        matchState.MatchTargetScore,
        matchState.GetTotalScore(GetMyTeamIndex()) ?? 0,
        matchState.GetTotalScore(GetOtherTeamIndex()) ?? 0);

    void Room_TurnChanged(object? sender, SingleEventArgs<int> seconds)
    {
        if (IsDone)
            return;
        if (!IsPlaying)
            marshall?.SetupTimer(seconds, seconds);
        else if (GetCurrentMarshallID() is { } player)
            marshall?.SetupPlayerTimer(player, seconds, seconds);
    }

    void Room_TimerChanged(object? sender, SingleEventArgs<int> secondsLeft)
    {
        if (IsDone)
            return;
        ShowTime(secondsLeft);
        PlayForWhoeverHasGone();
        ShowComputers();
    }

    void ShowTime(int secondsLeft)
    {
        if (!IsPlaying)
        {
            DebugLog($"[END TIMER LOOP] {matchEnded} {secondsLeft}");
            marshall?.SetCurrentTimerValue(secondsLeft);
        }
        else if (GetCurrentMarshallID() is { } player)
            marshall?.SetPlayerCurrentTimerValue(player, secondsLeft);
    }
}
