using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using R3;
using Zivazo.ChatPacks;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>
/// The card table as the game loop sees it. Every call only queues what is to be shown; nothing answers before the call
/// returns. An answer comes later, through the callback that was given with the call. Wherever two teams or two
/// scores are given, the local player's comes first.
/// </summary>
public interface IMarshall
{
    /// <summary>A card was shown played: its seat and its id. Raised when the card has arrived on the table.</summary>
    event Action<PlayerID, int>? CardPlayed;

    void Init(
        Action leave,
        Action<ChatElement> sendChat,
        Action sortCards,
        Action<SuitType> sortCardsByTrump,
        Action sortCardsAllTrump,
        Action sortCardsNoTrump,
        bool chatEnabled,
        Action<string>? sendFreeText,
        int freeTextLength,
        Game game,
        int myIndex,
        int chatDelaySeconds,
        int ftueMatchAmount,
        int ftueDisplayDuration,
        TableMultiplier? tableMultiplier,
        Observable<InventoryService.InventoryUpdate>? startMatchInventoryUpdate);

    /// <summary>Who sits where; every array has one entry for each seat, from the bottom seat on.</summary>
    void InitPlayers(
        string[] ids,
        string[] names,
        int[] levels,
        long coins,
        long coinsAfterCost,
        long tokens,
        long tokensAfterCost,
        float turnCountdown,
        Action<PlayerID> playerTimeout,
        Action<PlayerID> profileTapped,
        string[] monthlyPassEndDates,
        string[] extraPassEndDates,
        string[] avatarIds);

    void SetPlayerPicture(PlayerID player, IRankingGraphic? rank, Texture? picture);
    void ShowComputer(PlayerID player, bool isPlaying);
    void SetRaceVanityHat(List<PlayerID> players, Element? hat);

    // The scores.
    void StartingTotalScore(MatchType matchType, int targetScore, int ourScore, int theirScore);
    void UpdateScore(int ourScore, int theirScore);

    // The phases of a deal.
    void ShufflePhaseStarted();
    void FirstContractPhaseStarted();
    void SecondContractPhaseStarted();
    void PlayPhaseStarted();
    void FinishedPhaseStarted();
    void SetActivePlayer(PlayerID player);

    // Cards.
    void DealCardsFromDeck(PlayerID player, int[] cards);

    /// <summary>The card that is turned up for the classic bidding.</summary>
    void ShowCardSelection(int card);

    void PlayCard(PlayerID player, int card, bool fromServer);
    void CollectFromTable(PlayerID winner, Dictionary<PlayerID, int> cards);

    /// <summary>
    /// Which cards of the hand may be played, and whom to tell when the player chose one. It may come again while a
    /// former one still waits: the last one holds.
    /// </summary>
    void PlayerCardsStatus(List<int> playableTrumps, List<int> unplayableCards, List<int> playableCards, Action<int> cardChosen);

    /// <summary>Where each card of the hand stands, from the left.</summary>
    void PlayerSortedCards(Dictionary<int, int> positions, bool instant);

    void SuitChange(SuitType suit);

    // Bidding. A proposal for another seat than the bottom one only shows who is thinking.
    void FirstContractProposalZivazo(PlayerID player, int shownCard, Action<bool> answer);
    void SecondContractProposalZivazo(PlayerID player, int shownCard, Action<bool, SuitType> answer);
    void FirstContractProposalCoinche(PlayerID player, Contract? contract, bool isMyContract, Action<bool, CoincheContractData> answer);
    void ZivazoContractTaken(PlayerID player, SuitType trump);
    void ZivazoContractNotTaken(PlayerID player);

    void CoincheContractTaken(
        PlayerID player,
        SuitType trump,
        int targetScore,
        bool isCoincheDeclared,
        bool isCapot,
        bool isGeneral,
        bool isAllTrump,
        bool isNoTrump,
        bool isDouble,
        bool isReDouble);

    void CoincheContractNotTaken(PlayerID player);

    // Declarations. A shown declaration carries no type: its cards tell what it is.
    void PlayerDeclarationsInHand(List<List<int>> declarations);
    void ShowDeclarationProposal(PlayerID player, List<CoincheDeclarationsData> declarations, Action<List<CoincheDeclarationsData>> answer);
    void ShowDeclaration(PlayerID player, CoincheDeclarationsData declaration);
    void ShowZivazo(PlayerID player);
    void ShowRezivazo(PlayerID player, bool isMyTeam);

    // The end of a deal and of the match.
    /// <summary>The last trick's bonus. It comes after <see cref="CompletedEndGame"/> and belongs before it.</summary>
    void Dixeder(PlayerID player);

    /// <param name="answer">Called when the panel closes.</param>
    void CompletedEndGame(
        int ourScore,
        int theirScore,
        bool isContractMade,
        bool isOurCapot,
        bool isTheirCapot,
        bool isZivazo,
        EndGamePointsData ourPoints,
        EndGamePointsData theirPoints,
        Action answer);

    /// <param name="answer">Called when it has been shown that nobody took.</param>
    void NoContractEndGame(Action answer);

    void EndMatch(EndMatchPanelArgs args);
    void SetEndMatchParamsUpdate(EndMatchPanelArgsUpdate update);

    // Time. These are shown at once and never wait behind other things to show.
    void SetupTimer(int maximum, int current);
    void SetCurrentTimerValue(int seconds);
    void SetupPlayerTimer(PlayerID player, int maximum, int current);
    void SetPlayerCurrentTimerValue(PlayerID player, int seconds);

    /// <param name="answer">Called when the player taps to come back.</param>
    void PlayerIsInactive(Action answer);

    void ConnectionStatus(bool isConnected, bool isOnlineRoom);

    // Other players.
    void ShowOtherProfile(
        Texture? picture,
        string name,
        bool isFriend,
        bool isRequestPending,
        bool isMuted,
        Action addFriend,
        Action removeFriend,
        Action report,
        Action mute,
        Action unmute,
        RuzuraDeze profile);

    void SetOtherProfileButtons(bool isFriend, bool isRequestPending, bool isMuted);
    void EnableChatButton(bool isEnabled, bool forceOpen, string? disabledMessageKey);
    void ReceiveChat(PlayerID player, int elementId);
    void ReceiveChat(PlayerID player, string text);
}
