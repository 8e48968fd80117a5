using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using R3;
using Zivazo.ChatPacks;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>What the local player decides at the table: bids, declarations, cards, the order of the hand, and chat.</summary>
public partial class GameLoop
{
    List<IChatDeserializer> chatDeserializers = [];

    ChatSerializer ChatSerializer => setup.chatSerializer ??= new();

    bool _chatEnabled => setup.chatEnabled;

    Observable<InventoryService.InventoryUpdate>? _startMatchInventoryUpdate => setup.startMatchInventoryUpdate;

    void Marshall_Init(IMarshall table) => table.Init(
        AbandonGameCallback,
        SendChat,
        AskCardsReorder,
        AskCardsReorderByTrump,
        AskCardsReorderAllTrump,
        AskCardsReorderNoTrump,
        _chatEnabled,
        sendFreeText: null,
        freeTextLength: 0,
        game,
        room.MyIndex,
        gameTimeouts.ChatDelaySeconds,
        gameTimeouts.FTUEMatchAmount,
        gameTimeouts.FTUEDisplayDuration,
        setup.tableMultiplier,
        _startMatchInventoryUpdate);

    bool IsMyTurn()
    {
        if (game.GameState.currentPlayerId == room.MyIndex)
            return true;
        DebugLog("Action called for an external user");
        return false;
    }

    void ZivazoFirstContractCallback(bool passed)
    {
        if (!IsMyTurn() || ShownCard < 0)
            return;
        ResetInactivity("ZivazoFirstContractCallback");
        SendZivazoBid(passed, SuitOfShownCard);
    }

    void ZivazoSecondContractCallback(bool passed, SuitType trump)
    {
        if (IsMyTurn())
            SendZivazoBid(passed, passed ? SuitOfShownCard : trump);
    }

    void SendZivazoBid(bool passed, SuitType trump) =>
        SendAction(new ContractProposalZivazo { isPassed = passed, Subscriber = room.MyIndex, Trump = trump, CardId = ShownCard });

    void CoincheFirstContractProposalCallback(bool passed, CoincheContractData contract)
    {
        if (!IsMyTurn())
            return;
        ResetInactivity("CoincheFirstContractProposalCallback");
        SendAction(CoincheBid(passed, contract));
        // The own pass shows at once; the others' come with their moves.
        if (passed)
            marshall?.CoincheContractNotTaken(PlayerID.Bottom);
    }

    void CoincheSecondContractProposalCallback(bool passed, CoincheContractData contract)
    {
        if (!IsMyTurn())
            return;
        ResetInactivity("CoincheSecondContractProposalCallback");
        SendAction(CoincheBid(passed, contract));
    }

    /// <summary>One move serves for coinche and surcoinche.</summary>
    GameAction CoincheBid(bool passed, CoincheContractData contract) => (passed, contract.Coinche || contract.Surcoinche) switch
    {
        (true, _) => new JePasseContractCoinche { PlayerId = room.MyIndex },
        (_, true) => new JeCoincheContractCoinche { PlayerId = room.MyIndex },
        _ => new JePrendsContractCoinche { PlayerId = room.MyIndex, Value = contract.targetScore, Trump = contract.suit },
    };

    /// <summary>The cards are offered when the declaration comes back, or at once when there is none.</summary>
    void shownDeclarationsCallback(List<CoincheDeclarationsData> chosen)
    {
        if (chosen.Count == 0)
        {
            DebugLog("Empty declarations - do nothing");
            if (!_turn.IsDeclared)
                _turn.Declarations = null;
            Marshall_UnlockPlayerCards();
            return;
        }

        DebugLog($"Creating Declaration {chosen.Count}");
        var declaration = new MakeDeclaration
        {
            declarations =
                chosen.ConvertAll(data => new Declaration(game.GameState.GetCards(data.cards), data.declarationType, room.MyIndex)),
        };
        SendAction(declaration);
        // A refused one won't come back, and the player still has a card to play.
        if (game.Validate(declaration) != ActionValidity.Ok)
            Marshall_UnlockPlayerCards();
    }

    void PlayChosenCard(int card)
    {
        // The reports know it by the name of the method that offers the cards.
        ResetInactivity("Marshall_UnlockPlayerCards");
        SendAction(new PlayCard { SelectedCard = card, PlayerId = room.MyIndex });
    }

    void AskCardsReorder()
    {
        DebugLog("Ask Cards Reorder");
        Marshall_SortCards();
    }

    void AskCardsReorderByTrump(SuitType trump)
    {
        DebugLog($"Ask Cards Reorder By {trump}");
        SortCards(ProvisionalContract(trump), instant: true);
    }

    void AskCardsReorderAllTrump()
    {
        DebugLog("Ask Cards Reorder All Trumps");
        SortCards(game.GameState.contract ?? ProvisionalContract(SuitType.Undefined, allTrump: true), instant: true);
    }

    void AskCardsReorderNoTrump()
    {
        DebugLog("Ask Cards Reorder By No Trump");
        SortCards(ProvisionalContract(SuitType.Undefined, noTrump: true), instant: true);
    }

    /// <summary>Writes down where the sorter puts each card.</summary>
    public static void DebugSortedCards(List<int> cards, Dictionary<int, int> positions)
    {
        DebugLog("Cards in hand:");
        foreach (var card in cards)
            DebugLog(Describe(card));
        DebugLog("Sorted cards: ");
        foreach (var (card, position) in positions)
            DebugLog($"{Describe(card)} Position: {position}");

        static string Describe(int id) => $"{GameUtils.GetCardById(id).PrintableRank} {Card.SuitOf(id)}";
    }

    /// <summary>Chat is not worth holding back: without a connection it is dropped.</summary>
    void SendChat(ChatElement chat)
    {
        if (!isConnected)
        {
            EngineLog.Warning("Blocking SendChat while not connected");
            return;
        }

        if (ServiceLocator.BanSystemDataModel.RefusesChat())
            return;
        room.SendChat(null, ChatSerializer.Serialize(chat)).Catch(ExceptionHandler.HandleException);
        if (mainConfig.emoji.FindById(chat.Id) is { } emoji)
            Analytics.SendEvent(ProvocationSendemoji.GetWith($"{chat.Id}", emoji.type, emoji.pack), MatchFeature);
    }

    void Room_ChatReceived(object? sender, SingleEventArgs<ZivazoChatMove> chat)
    {
        if (Deserialize(chat) is not { } element || mainConfig.emoji.FindById(element.Id) is null)
            return;
        element.Accept(this);
        Marshall_ReceiveChat(chat.Value.SenderID, lastChatMessage);
    }

    ChatElement? Deserialize(ZivazoChatMove chat)
    {
        foreach (var reader in chatDeserializers)
            if (reader.Deserialize(chat) is { } element)
                return element;
        return null;
    }

    void Marshall_ReceiveChat(int playerId, int elementId)
    {
        if (SeatToHear(playerId) is { } player)
            marshall?.ReceiveChat(player, elementId);
    }

    public void Marshall_ReceiveChat(int playerId, string text)
    {
        if (SeatToHear(playerId) is { } player)
            marshall?.ReceiveChat(player, text);
    }

    /// <summary>Where the player sits, unless nobody wants to hear them.</summary>
    PlayerID? SeatToHear(int playerId) =>
        MuteSetting.IsMute || GetMarshallID(playerId) is not { } player || MuteSetting.HasMutedPlayer(GetPlayerInfo(playerId).id)
            ? null
            : player;
}
