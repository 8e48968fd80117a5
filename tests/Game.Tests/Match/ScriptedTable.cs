using Harbinet.Engine;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using R3;
using Zivazo;
using Zivazo.ChatPacks;
using ZivazoV2;
using static Zivazo.TagMultiplierExtensions;

namespace Harbinet.Tests.Match;

/// <summary>
/// A table without a picture and the person in front of it. Answers come some time after the question, like those of a
/// real table, and every card is shown a moment after it was played.
/// </summary>
sealed class ScriptedTable : Component, IMarshall
{
    readonly List<(double At, Action Answer)> waiting = [];
    Random random = new(1);

    public event Action<PlayerID, int>? CardPlayed;

    /// <summary>How long the player thinks, in seconds; without it the player never answers.</summary>
    public Func<Random, double>? ThinkTime { get; set; } = random => random.NextDouble() * 3;

    /// <summary>The player clicks everything twice.</summary>
    public bool ClicksTwice { get; set; }

    /// <summary>The answer comes while the question is still being asked.</summary>
    public bool AnswersAtOnce { get; set; }

    public List<string> Calls { get; } = [];
    public EndMatchPanelArgs? EndMatchArgs { get; private set; }
    public (int Ours, int Theirs) StartingTotals { get; private set; }
    public List<(EndGamePointsData Ours, EndGamePointsData Theirs)> Deals { get; } = [];
    public (int Ours, int Theirs) DealScore { get; private set; }
    public (int Ours, int Theirs) TrickScore { get; private set; }
    public Action? ComeBack { get; private set; }
    public Action? LeaveButton { get; private set; }
    public Action<ChatElement>? SendChat { get; private set; }
    public Game? Game { get; private set; }
    public List<int> TurnLengths { get; } = [];
    public string[] Names { get; private set; } = [];

    /// <summary>The cards that the player wanted to play.</summary>
    public List<int> Chosen { get; } = [];

    public void Seed(int seed) => random = new(seed);

    protected override void OnUpdate()
    {
        // Answers ask new questions, so the list changes while it is walked.
        foreach (var due in waiting.FindAll(entry => entry.At <= Time.Now))
        {
            waiting.Remove(due);
            due.Answer();
        }
    }

    void Later(double seconds, Action action) => waiting.Add((Time.Now + seconds, action));

    void Decide(Action answer)
    {
        if (ThinkTime is not { } think)
            return;
        var seconds = think(random);
        if (AnswersAtOnce)
            answer();
        else
            Later(seconds, answer);
        if (ClicksTwice)
            Later(seconds, answer);
    }

    void Note(string call) => Calls.Add(call);

    public void Init(
        Action leave, Action<ChatElement> sendChat, Action sortCards, Action<SuitType> sortCardsByTrump, Action sortCardsAllTrump,
        Action sortCardsNoTrump, bool chatEnabled, Action<string>? sendFreeText, int freeTextLength, Game game, int myIndex,
        int chatDelaySeconds, int ftueMatchAmount, int ftueDisplayDuration, TableMultiplier? tableMultiplier,
        Observable<InventoryService.InventoryUpdate>? startMatchInventoryUpdate)
    {
        (LeaveButton, SendChat, Game) = (leave, sendChat, game);
        waiting.Clear();
    }

    public void FirstContractProposalZivazo(PlayerID player, int shownCard, Action<bool> answer)
    {
        if (player == PlayerID.Bottom)
            Decide(() => answer(random.Next(3) > 0));
    }

    public void SecondContractProposalZivazo(PlayerID player, int shownCard, Action<bool, SuitType> answer)
    {
        if (player == PlayerID.Bottom)
            Decide(() => answer(random.Next(3) > 0, (SuitType)random.Next(4)));
    }

    public void FirstContractProposalCoinche(
        PlayerID player, Contract? contract, bool isMyContract, Action<bool, CoincheContractData> answer)
    {
        if (player != PlayerID.Bottom)
            return;
        var value = contract is null ? TargetScoreZivazoCoinche.A80 : TargetScoreZivazoCoinche.A160;
        var mayCoinche = contract is { Taken: true, ReDouble: false } && !isMyContract;
        Decide(() => answer(random.Next(3) > 0, new((ContractSuit)random.Next(6), value, Coinche: mayCoinche && random.Next(2) == 0)));
    }

    public void PlayerCardsStatus(List<int> playableTrumps, List<int> unplayableCards, List<int> playableCards, Action<int> cardChosen)
    {
        if (playableCards.Count == 0)
            return;
        Decide(() =>
        {
            Chosen.Add(playableCards[random.Next(playableCards.Count)]);
            cardChosen(Chosen[^1]);
        });
    }

    public void ShowDeclarationProposal(
        PlayerID player, List<CoincheDeclarationsData> declarations, Action<List<CoincheDeclarationsData>> answer) =>
        Decide(() => answer(random.Next(4) == 0 ? [] : declarations));

    public void PlayCard(PlayerID player, int card, bool fromServer) => Later(0.4, () => CardPlayed?.Invoke(player, card));

    public void CompletedEndGame(
        int ourScore, int theirScore, bool isContractMade, bool isOurCapot, bool isTheirCapot, bool isZivazo, EndGamePointsData ourPoints,
        EndGamePointsData theirPoints, Action answer)
    {
        Note(nameof(CompletedEndGame));
        Deals.Add((ourPoints, theirPoints));
        DealScore = (ourScore, theirScore);
        // The panel closes by itself for a player who is away.
        Later(2, answer);
        Later(2, answer);
    }

    public void NoContractEndGame(Action answer)
    {
        Note(nameof(NoContractEndGame));
        Later(1, answer);
        Later(1.1, answer);
    }

    public void EndMatch(EndMatchPanelArgs args)
    {
        Note(nameof(EndMatch));
        EndMatchArgs = args;
    }

    public void PlayerIsInactive(Action answer)
    {
        Note(nameof(PlayerIsInactive));
        ComeBack = answer;
    }

    public void StartingTotalScore(MatchType matchType, int targetScore, int ourScore, int theirScore) =>
        StartingTotals = (ourScore, theirScore);

    public void UpdateScore(int ourScore, int theirScore) => TrickScore = (ourScore, theirScore);

    public void SetupPlayerTimer(PlayerID player, int maximum, int current) => TurnLengths.Add(maximum);

    public void Dixeder(PlayerID player) => Note(nameof(Dixeder));

    public void ReceiveChat(PlayerID player, int elementId) => Note($"{player} says {elementId}");

    public void CoincheContractNotTaken(PlayerID player) => Note($"{player} passes");

    public void InitPlayers(
        string[] ids, string[] names, int[] levels, long coins, long coinsAfterCost, long tokens, long tokensAfterCost, float turnCountdown,
        Action<PlayerID> playerTimeout, Action<PlayerID> profileTapped, string[] monthlyPassEndDates, string[] extraPassEndDates,
        string[] avatarIds) =>
        Names = names;

    // What only shows something.
    public void SetPlayerPicture(PlayerID player, IRankingGraphic? rank, Texture? picture) { }
    public void ShowComputer(PlayerID player, bool isPlaying) { }
    public void SetRaceVanityHat(List<PlayerID> players, Element? hat) { }
    public void ShufflePhaseStarted() { }
    public void FirstContractPhaseStarted() { }
    public void SecondContractPhaseStarted() { }
    public void PlayPhaseStarted() { }
    public void FinishedPhaseStarted() { }
    public void SetActivePlayer(PlayerID player) { }
    public void DealCardsFromDeck(PlayerID player, int[] cards) { }
    public void ShowCardSelection(int card) { }
    public void CollectFromTable(PlayerID winner, Dictionary<PlayerID, int> cards) { }
    public void PlayerSortedCards(Dictionary<int, int> positions, bool instant) { }
    public void SuitChange(SuitType suit) { }
    public void ZivazoContractTaken(PlayerID player, SuitType trump) { }
    public void ZivazoContractNotTaken(PlayerID player) { }
    public void CoincheContractTaken(
        PlayerID player, SuitType trump, int targetScore, bool isCoincheDeclared, bool isCapot, bool isGeneral,
        bool isAllTrump, bool isNoTrump, bool isDouble, bool isReDouble)
    { }
    public void PlayerDeclarationsInHand(List<List<int>> declarations) { }
    public void ShowDeclaration(PlayerID player, CoincheDeclarationsData declaration) { }
    public void ShowZivazo(PlayerID player) { }
    public void ShowRezivazo(PlayerID player, bool isMyTeam) { }
    public void SetEndMatchParamsUpdate(EndMatchPanelArgsUpdate update) { }
    public void SetupTimer(int maximum, int current) { }
    public void SetCurrentTimerValue(int seconds) { }
    public void SetPlayerCurrentTimerValue(PlayerID player, int seconds) { }
    public void ConnectionStatus(bool isConnected, bool isOnlineRoom) { }
    public void ShowOtherProfile(
        Texture? picture, string name, bool isFriend, bool isRequestPending, bool isMuted, Action addFriend,
        Action removeFriend, Action report, Action mute, Action unmute, RuzuraDeze profile)
    { }
    public void SetOtherProfileButtons(bool isFriend, bool isRequestPending, bool isMuted) { }
    public void EnableChatButton(bool isEnabled, bool forceOpen, string? disabledMessageKey) { }
    public void ReceiveChat(PlayerID player, string text) { }
}
