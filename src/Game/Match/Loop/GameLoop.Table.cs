using System.Collections;
using Harbinet.Emoji;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo.ChatPacks;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>
/// What becomes of each change of the game once it is applied: the record of the deal, the counts, and what the table is
/// told. The table shows it in its own time; nothing here waits for it.
/// </summary>
public partial class GameLoop : IGameStateChangeVisitor<object?>, IGameStateChangeVisitorZivazo<object?>, IChatElementVisitor
{
    /// <summary>The id of the chat element that came last.</summary>
    int lastChatMessage;

    public virtual void Visit(ContractChange change, object? state)
    {
        LogChange(change);
        var contract = change.contract!;
        if (GetMarshallID(contract.Subscriber) is not { } player)
            return;
        if (marshall is not null)
            ShowContract(marshall, player, contract);
        SendContractAnalytic(player, contract, contract.Taken);
    }

    public virtual void Visit(DeclarationsChange change, object? state)
    {
        LogChange(change);
        foreach (var declaration in change.declarations)
            if (GetMarshallID(declaration.Declarator) is { } player)
                marshall?.ShowDeclaration(player, new([.. declaration.Cards.Select(card => card.Id)]));
        if (change.declarations.Exists(declaration => declaration.Declarator == room.MyIndex))
            Marshall_UnlockPlayerCards();
    }

    public virtual void Visit(DeclarationsProposalChange change, object? state)
    {
        LogChange(change);
        DebugLog("WARN DeclarationsProposalChange should be called anymore!");
    }

    public virtual void Visit(GamePhaseChange change, object? state)
    {
        LogChange(change);
        _turnCounter = 0;
        ShowPhase(change.nextPhase);
        ShowChatState(gameTimeouts.IsChatEnabledOnGamePhase(change.nextPhase));
    }

    public virtual void Visit(SuitChange change, object? state)
    {
        LogChange(change);
        marshall?.SuitChange(change.currentSuit);
    }

    public virtual void Visit(TricksStateChange change, object? state)
    {
        LogChange(change);
        if (change.trick.winnerPlayerId == room.MyIndex)
            matchConfig.matchStatistics.wonTricks++;
        CollectTrick(change.trick);
        ShowChatState(gameTimeouts.IsChatEnabledOnTrick(CardsInHand - MyHand.Count));
    }

    public virtual void Visit(RezivazoStateChange change, object? state)
    {
        var tellsHands = game.GameState.gamePhase != GamePhase.Play && change.playerID != room.MyIndex;
        LogChange(change, tellsHands);
        if (!tellsHands)
            DebugLog($"RezivazoStateChange phase: {game.GameState.gamePhase}");
        if (GetMarshallID(change.playerID) is not { } player)
            EngineLog.Error("Error: no player id found for zivazo and rezivazo");
        else if (game.GameState.gamePhase != GamePhase.Play)
            return;
        else if (change.isZivazoCard)
            marshall?.ShowZivazo(player);
        else
            marshall?.ShowRezivazo(player, GetPlayerTeam(change.playerID) == GetMyTeamIndex());
    }

    public virtual void Visit(CardStateChange change, object? state)
    {
        LogChange(change, TellsHands(change));
        ShowCards(change);
    }

    public virtual void Visit(CoincheTurnStateChange change, object? state)
    {
        // Before the first card it tells what the next player may declare. A line that is missing for those alone would tell it too.
        LogChange(change, tellsHands: game.GameState.gameTricks.Count == 0 && change.nextPlayer != room.MyIndex);
        ChangeTurn(change.nextPlayer, change.declarations);
    }

    public virtual void Visit(TurnStateChange change, object? state)
    {
        LogChange(change);
        ChangeTurn(change.nextPlayer, null);
    }

    /// <summary>Even if the turn can't be shown, somebody has to play it.</summary>
    void ChangeTurn(int nextPlayer, List<Declaration>? declarations)
    {
        _turn.Declarations = declarations;
        ExceptionHandler.Guard(() => ShowTurn(nextPlayer, declarations));
        TurnStateChange(nextPlayer);
    }

    public virtual void Visit(NewEmojiChatElement chat)
    {
        lastChatMessage = chat.Id;
        DebugLog($"Emoji Chat received: {chat}");
    }

    void ShowPhase(GamePhase phase)
    {
        switch (phase)
        {
            case GamePhase.Shuffle:
                marshall?.ShufflePhaseStarted();
                if (game.GameState.contract is { } contract)
                    DebugLog(contract.ToString());
                else
                {
                    TellHands();
                    ShowNobodyTook();
                }

                break;
            case GamePhase.FirstTurnForContractProposal:
                Marshall_SortCards();
                marshall?.FirstContractPhaseStarted();
                break;
            case GamePhase.SecondTurnForContractProposal:
                marshall?.SecondContractPhaseStarted();
                break;
            case GamePhase.Play:
                StartRoutine(StartPlay());
                break;
            case GamePhase.Finished:
                marshall?.FinishedPhaseStarted();
                break;
        }
    }

    IEnumerator StartPlay()
    {
        marshall?.PlayPhaseStarted();
        yield return null;
        Marshall_SortCards();
        var mayDeclare = false;
        if (game.GameState.gameMode == GameMode.Coinche)
        {
            var declarations = new DeclarationManager()
                .GetPossibleDeclarations(game.GameState.GetCards(MyHand), room.MyIndex, skipNines: false)
                .ConvertAll(declaration => declaration.Cards.ConvertAll(card => card.Id));
            marshall?.PlayerDeclarationsInHand(declarations);
            mayDeclare = declarations.Count > 0;
        }

        // Whoever may declare gets the cards with the answer.
        if (game.GameState.currentPlayerId == room.MyIndex && !mayDeclare)
            Marshall_UnlockPlayerCards();
    }

    void ShowChatState(ChatChange? chat)
    {
        if (chat is not null)
            marshall?.EnableChatButton(chat.IsEnabled, false, chat.DisabledLocalizationKey);
    }
}
