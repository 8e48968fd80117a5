using System.Collections;
using Harbinet.Analytics.Events;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using R3;
using Zivazo.ChatPacks;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>
/// The card table as the game loop drives it. What is told in a call is queued and shown when its turn comes; only the
/// clocks are set at once, since a late clock would be wrong.
/// </summary>
public sealed partial class Marshall : Component, IMarshall
{
    TableView table = null!;
    ActionQueue queue = null!;
    Balloons balloons = null!;
    Announcer announcer = null!;
    Game? game;
    int myIndex;
    Action? sortCards;
    bool isMatchOver = true;
    double turningSince;

    public event Action<PlayerID, int>? CardPlayed;

    /// <summary>The players sit down.</summary>
    public event Action? MatchBegun;

    public TableView Table => table;

    protected override void OnWakeUp()
    {
        table = GetComponent<TableView>()!;
        queue = SceneObject.GetOrAdd<ActionQueue>();
        balloons = SceneObject.AddComponent<Balloons>(it => it.Table = table);
        announcer = SceneObject.AddComponent<Announcer>(it => it.Table = table);
        table.SortPressed += () =>
        {
            sortCards?.Invoke();
            table.Cards.Ripple();
            table.Notice.Say(
                "icons/cards", (table.Contract is null ? "table_sorted" : "table_sorted_for_contract").GetLocalization(), 2.5f);
        };
        table.Hand.Refused += ExplainRefusal;
        table.MenuPressed += () => pause.Open();
        table.ChatPressed += () => chat.Toggle();
        table.SeatPressed += player => profileTapped?.Invoke(player);
        CreatePanels();
    }

    protected override void OnEnable()
    {
        OrientationManager.OrientationChanged += BeginTurning;
        OrientationManager.OrientationChangedOneFrameAgo += ReportTurning;
        EventSystem.BackPressed += GoBack;
        Application.AskBeforeQuitting += AskBeforeQuitting;
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChanged -= BeginTurning;
        OrientationManager.OrientationChangedOneFrameAgo -= ReportTurning;
        EventSystem.BackPressed -= GoBack;
        Application.AskBeforeQuitting -= AskBeforeQuitting;
    }

    void BeginTurning(object? sender, OrientationChangedEventArgs e) => turningSince = Time.RealtimeSinceStartup;

    /// <summary>How long the table takes to lie down or stand up, in milliseconds.</summary>
    void ReportTurning(object? sender, OrientationChangedEventArgs e) => ServiceLocator.Analytics.SendEvent(
        LogBenchmark.GetWith(
            "orientation_change", Math.Round((Time.RealtimeSinceStartup - turningSince) * 1000), MatchSceneController.SceneName));

    protected override void OnStart() => MusicController.Instance.PlayMatchMusic();

    public void Init(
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
        Observable<InventoryService.InventoryUpdate>? startMatchInventoryUpdate)
    {
        // A new deal of the same match comes with a loop of its own: nothing of the former one may still be answered.
        queue.Clear();
        CloseQuestions();
        dealEnd.Close();
        matchEnd.Close();
        balloons.HushAll();
        this.game = game;
        this.myIndex = myIndex;
        this.sortCards = sortCards;
        SetUpGuide(ftueMatchAmount, ftueDisplayDuration);
        bidding.LocalPlayer = myIndex;
        bidding.Considered = suit => (suit switch
        {
            ContractSuit.AllTrump => sortCardsAllTrump,
            ContractSuit.NoTrump => sortCardsNoTrump,
            _ => () => sortCardsByTrump((SuitType)suit),
        })();
        bidding.IsLegal = move => game.Validate(move) == ActionValidity.Ok;
        declarations.ScoreOf = declaration =>
            ScoreCalculatorFactory.GetScoreCalculator(game.GameState.gameMode).GetDeclarationScore(game.GameState, declaration);
        pause.Setup(leave, game.GameState.gameMode, isLesson: guide is Lesson);
        if (isMatchOver)
            BeginMatch(startMatchInventoryUpdate);
        chat.Setup(sendChat, chatDelaySeconds);
        chat.SetEnabled(chatEnabled, null);
        table.Cards.ResetCards(setActive: true);
        table.ShowContract(null);
        table.LastTrick.Clear();
        foreach (var player in Seats)
        {
            table.Seat(player).ShowTaker(null);
            table.Seat(player).ShowDealer(false);
            table.Seat(player).ShowTurn(false);
        }

        table.Seat(DealerOf(game)).ShowDealer(true);
    }

    void BeginMatch(Observable<InventoryService.InventoryUpdate>? payment)
    {
        isMatchOver = false;
        table.Purse.Watch(payment);
        MatchBegun?.Invoke();
        table.Score.Clear();
        autoPlay.BeginMatch(AutoPlayDataModel.Shared);
        Play(SoundId.gameStart);
        var seconds = table.Enter();
        queue.Add(nameof(BeginMatch), () => Wait(seconds));
    }

    static readonly PlayerID[] Seats = [PlayerID.Bottom, PlayerID.Left, PlayerID.Top, PlayerID.Right];

    PlayerID SeatOf(int logicalPlayer) => (PlayerID)((logicalPlayer - myIndex + 4) % 4);

    int LogicalPlayer(PlayerID seat) => ((int)seat + myIndex) % 4;

    /// <summary>The one who deals sits before the one who begins.</summary>
    PlayerID DealerOf(Game game) => SeatOf((game.GameState.startingPlayerId + 3) % 4);

    static bool IsOurs(PlayerID player) => player is PlayerID.Bottom or PlayerID.Top;

    static IEnumerator Wait(double seconds)
    {
        yield return new WaitForSeconds(seconds);
    }
}
