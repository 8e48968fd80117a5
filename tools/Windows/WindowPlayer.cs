using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>
/// The person in front of one window. When a line comes on standard input they sit down at the table, meet a friend there, or
/// take the offer to rejoin, and play with the pointer. What they see goes to standard output, each line a word and a text.
/// </summary>
sealed class WindowPlayer(string table)
{
    /// <summary>Wild bids in Coinche may end the match in its first deal, before anything is killed.</summary>
    readonly TablePerson person = new(Environment.ProcessId) { LongestThought = 0.3, IsSkilled = table.StartsWith("COINCHE") };
    int reportedTurn;
    bool wasAsked;

    static bool CanNavigate =>
        ServiceLocator.HasInstance
        && ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true, IsUserNavigationOpen: true };

    public static void Begin(string table)
    {
        Log.MessageReceived += static message =>
        {
            if (message.Level is LogLevel.Error or LogLevel.Exception)
                Console.WriteLine($"error {message.Text.ReplaceLineEndings(" | ")}");
        };
        new WindowPlayer(table).Play().Forget();
    }

    async Task Play()
    {
        await Frames.Until(() => CanNavigate);
        Console.WriteLine($"ready {ServiceLocator.UserId}");
        await ((await Task.Run(Console.ReadLine))!.Split(' ') switch
        {
            ["rejoin"] => TakeTheOffer(),
            ["invite", var friend] => new FriendPlayer(friend).Invite(),
            ["accept", var friend] => new FriendPlayer(friend).Accept(),
            _ => SitDown(),
        });
        await Frames.Until(() => SceneManager.FindComponent<CardsOwner>() is { Hand.Count: > 0 });
        Console.WriteLine($"names {string.Join(", ", NamesBySeat())}");
        await Frames.Until(() =>
        {
            Look();
            person.Act();
            return SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true };
        });
        await Frames.RealDelay(4);
        Console.WriteLine($"scores {SceneManager.FindComponent<MatchSceneController>()!.MatchState.GetPrintableScores()}");
        Console.WriteLine($"coins {ServiceLocator.RuzuraDeze!.Coins}");
    }

    async Task SitDown()
    {
        MatchRoad.ShowModeOf(table);
        ServiceLocator.NavigationSystem.EnqueueNavigation("ChooseTablePanel", new ChooseTableSceneContext(table));
        await Frames.Until(() => SceneManager.ActiveScene.Find(table) is not null);
        await Frames.RealDelay(1);
        MatchRoad.PressCardOf(table);
        await Frames.Until(static () => SceneManager.ActiveScene.Name != "ChooseTablePanel");
        await Frames.RealDelay(1);
        SceneManager.FindObject("stake-NoMultiplier")?.GetComponent<Button>()!.OnClick.Invoke();
    }

    static async Task TakeTheOffer()
    {
        await Frames.Until(() => CanNavigate && SceneManager.ActiveScene.Name == MatchRejoinPopupSceneController.SceneName);
        SceneManager.FindComponent<MatchRejoinPopupSceneController>()!.AcceptMatchRejoin();
    }

    static IEnumerable<string> NamesBySeat() => Enumerable.Range(0, 4)
        .Select(seat => SceneManager.FindComponent<TableView>()!.Seat(GameLoop.Instance!.GetMarshallID(seat)!.Value).PlayerName);

    void Look()
    {
        if (GameLoop.Instance.OrNull() is not { Game.GameState: { gamePhase: GamePhase.Play } state } loop)
            return;
        var match = SceneManager.FindComponent<MatchSceneController>()!;
        var turn = match.MatchConfig.movesCounter;
        if (turn != reportedTurn)
        {
            reportedTurn = turn;
            var hands = string.Join('/', state.players.Select(player => string.Join(',', player.Hand.cardList.Order())));
            var cardsLeft = state.players.Sum(player => player.Hand.cardList.Count);
            Console.WriteLine($"turn {reportedTurn} {match.MatchState.scores.Count + 1} {cardsLeft} {hands}");
        }

        // A table that is catching up asks the questions of turns that are over.
        var view = SceneManager.FindComponent<TableView>()!;
        var seat = loop.GetPlayerIDFromMarshallID(PlayerID.Bottom);
        var held = state.players[seat].Hand.cardList;
        var isAsked = view.Hand.IsAsking && state.currentPlayerId == seat && view.Cards.Hand.Count == held.Count;
        if (isAsked && !wasAsked)
            Console.WriteLine(
                view.Cards.Hand.Select(card => card.Id).ToHashSet().SetEquals(held) ? "hand right" : "error The hand is wrong.");
        wasAsked = isAsked;
    }
}
