using System.Numerics;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Tools;
using Harbinet.Ui;
using Zivazo;
using Zivazo.ChatPacks.UI.Balloon;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>The panels of the real card table, used with the pointer.</summary>
public sealed class TablePanelTests : IDisposable
{
    static readonly EndGamePointsData SomePoints = new(90, 20, 0, 0, 10, 200, 0);

    readonly HeadlessStage stage;
    readonly Marshall marshall;
    int answers;

    public TablePanelTests()
    {
        Log.Echo = false;
        stage = new HeadlessStage();
        BareServices.Run();
        marshall = SceneManager.Load("UIGame").FindComponent<Marshall>()!;
        stage.Run(0.2);
    }

    public void Dispose() => stage.Dispose();

    void Answer() => answers++;

    void EndDeal() => marshall.CompletedEndGame(120, 42, true, false, false, true, SomePoints, SomePoints, Answer);

    void EndMatch(bool canAfford = true, bool win = true) => marshall.EndMatch(new()
    {
        win = win, wonCoins = 100, canAffordRematch = canAfford,
        newGameAction = _ => Answer(), backAction = Answer,
    });

    /// <summary>How often the sound is asked for meanwhile.</summary>
    static int CountOf(SoundId sound, Action show)
    {
        var count = 0;
        FXController.Asked += Count;
        show();
        FXController.Asked -= Count;
        return count;

        void Count(SoundId asked, bool isHeard) => count += asked == sound ? 1 : 0;
    }

    void ClickTwice(string name)
    {
        stage.Click(name);
        // The second click of an impatient player lands where the panel is closing.
        PointerInput.Press();
        stage.Step();
        PointerInput.Release();
        stage.Step();
    }

    /// <param name="highest">In pixels above the hand.</param>
    [Theory]
    [InlineData(15, 15, 1)]
    [InlineData(300, 0, 0)]
    [InlineData(300, 300, 1)]
    public void ACardThatWasLiftedAndPutBackIsNotPlayed(float highest, float last, int played)
    {
        var table = marshall.Table;
        table.Cards.ResetCards(setActive: true);
        int[] dealt = [0, 3, 9];
        stage.Run(table.Cards.Deal(PlayerID.Bottom, dealt) + 1);
        table.Hand.Ask(dealt, _ => Answer());
        stage.Run(0.5);

        var from = HeadlessStage.ScreenPointOf(stage.Find("card-9"));
        MoveUp(0);
        PointerInput.Press();
        MoveUp(highest);
        MoveUp(last);
        PointerInput.Release();
        stage.Run(0.5);
        Assert.Equal(played, answers);
        if (played == 0)
            Assert.Equal(from.Y, HeadlessStage.ScreenPointOf(stage.Find("card-9")).Y, 1f);

        void MoveUp(float way)
        {
            PointerInput.Move(from.X / Screen.Density, (Screen.Height - from.Y - way) / Screen.Density);
            stage.Step();
        }
    }

    [Fact]
    public void CardsThatAreSortedWhileTheyTurnOverLieFlatWithTheirFacesUp()
    {
        var cards = marshall.Table.Cards;
        cards.ResetCards(setActive: true);
        int[] dealt = [0, 3, 9, 12, 18, 21, 27, 30];
        var seconds = cards.Deal(PlayerID.Bottom, dealt);
        stage.Run(seconds - 0.1);
        cards.Sort(dealt.Reverse().Select(static (id, i) => (id, i)).ToDictionary(), instant: false);
        stage.Run(1);
        Assert.All(cards.Hand, static card => Assert.Equal((true, 0), (card.IsOpen, card.Transform.LocalEulerAngles.Y)));
    }

    [Fact]
    public void EndOfDealIsAnsweredOnce()
    {
        EndDeal();
        stage.Run(1);
        ClickTwice("continue");
        stage.Run(20);
        Assert.Equal(1, answers);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EndOfDealGoesOnByItself(bool hasTimer)
    {
        EndDeal();
        if (hasTimer)
            marshall.SetupTimer(9, 9);
        stage.Run(5);
        Assert.Equal(0, answers);
        // The count-down to a rematch runs on the same clock; it must not hold the panel.
        marshall.SetCurrentTimerValue(19);
        stage.Run(hasTimer ? 5 : 2);
        Assert.Equal(1, answers);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void WhoeverGoesOnToTheNextDealIsThereAgain(bool presses, int expected)
    {
        var cameBack = 0;
        marshall.PlayerIsInactive(() => cameBack++);
        EndDeal();
        stage.Run(1);
        if (presses)
            stage.Click("continue");
        stage.Run(8);
        Assert.Equal((1, expected), (answers, cameBack));
    }

    [Fact]
    public void PointsAreSeenHoweverLateTheTableIs()
    {
        marshall.SetupTimer(6, 6);
        marshall.SetCurrentTimerValue(0);
        EndDeal();
        stage.Run(3);
        Assert.Equal(0, answers);
        stage.Run(2);
        Assert.Equal(1, answers);
    }

    [Theory]
    [InlineData("rematch", true, 1)]
    [InlineData("lobby", true, 1)]
    [InlineData("rematch", false, 0)]
    public void EndOfMatchIsAnsweredOnce(string button, bool canAfford, int expected)
    {
        EndMatch(canAfford);
        stage.Run(8);
        ClickTwice(button);
        stage.Run(1);
        Assert.Equal(expected, answers);
    }

    [Fact]
    public void EndOfMatchWaitsForTheDealsPoints()
    {
        EndDeal();
        EndMatch();
        stage.Run(2);
        Assert.DoesNotContain("match-end", Open());
        stage.Click("continue");
        stage.Run(1);
        Assert.Contains("match-end", Open());
    }

    [Theory]
    [InlineData(252, "table_capot")]
    [InlineData(502, "table_general")]
    public void WhoeverWinsEveryTrickHearsWhatTheSheetCallsIt(int points, string key)
    {
        marshall.CompletedEndGame(points, 0, true, true, false, false, new(points, 0, 0, 0, 0, 0, 0), default, Answer);
        stage.Run(0.5);
        Assert.Equal(key.GetLocalization(), stage.Find("announcement").GetComponentInChildren<TextLabel>()!.Text);
    }

    /// <summary>The fire has a share of a quarter in the multiplier.</summary>
    [Theory]
    [InlineData(true, 1.25f, false)]
    [InlineData(false, 1.25f, false)]
    [InlineData(false, 2.25f, true)]
    public void OnlyAVideoOrABoosterPutsItsSignOnTheCoins(bool isWon, float multiplier, bool isShown)
    {
        marshall.EndMatch(new()
        {
            win = isWon, tie = !isWon, wonCoins = 100, hasFireBonus = true, fireBonusPercentage = 25, coinMultiplier = multiplier,
        });
        stage.Run(1);
        Assert.Equal(isShown, stage.Find("coins-bonus").ActiveSelf);
    }

    [Fact]
    public void EnterGoesOnFromTheDealAndTakesTheRematch()
    {
        var done = new List<string>();
        marshall.CompletedEndGame(120, 42, true, false, false, true, SomePoints, SomePoints, () => done.Add("continue"));
        marshall.EndMatch(
            new() { canAffordRematch = true, newGameAction = _ => done.Add("rematch"), backAction = () => done.Add("leave") });
        foreach (var wait in (int[])[1, 8])
        {
            stage.Run(wait);
            Keyboard.Press(Key.Enter);
            Keyboard.Release(Key.Enter);
            stage.Step();
            Assert.Equal(wait == 1 ? ["continue"] : ["continue", "rematch"], done);
        }
    }

    [Fact]
    public void NothingLiesOverOrUnderTheEndOfTheMatch()
    {
        stage.Click("menu");
        stage.Run(1);
        stage.Click("leave");
        EndMatch();
        stage.Run(1);
        Assert.Equal(["match-end"], Open());
    }

    [Fact]
    public void OnlyTickedDeclarationsAreMade()
    {
        List<CoincheDeclarationsData> proposed = [new([4, 5, 6]), new([8, 9, 10])];
        var made = new List<List<CoincheDeclarationsData>>();
        marshall.ShowDeclarationProposal(PlayerID.Bottom, proposed, made.Add);
        stage.Run(0.5);
        stage.Click("declaration-0");
        ClickTwice("declare");
        stage.Run(0.5);
        Assert.Equal([proposed[1]], Assert.Single(made));
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void OnlyTheTakersRedouble(bool isCoinched, bool isOurs, bool expected)
    {
        marshall.FirstContractProposalCoinche(
            PlayerID.Bottom, new() { Taken = true, TargetScore = 100, Double = isCoinched }, isOurs, (_, _) => { });
        stage.Run(0.5);
        Assert.Equal(expected, stage.Find("coinche").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void EveryQuestionCallsThePlayer() => Assert.Equal(3, CountOf(SoundId.yourTurn, () =>
    {
        marshall.FirstContractProposalZivazo(PlayerID.Bottom, 7, static _ => { });
        stage.Run(0.5);
        marshall.ShowDeclarationProposal(PlayerID.Bottom, [new([4, 5, 6])], static _ => { });
        stage.Run(0.5);
        marshall.PlayerCardsStatus([], [], [7], static _ => { });
        stage.Run(0.5);
    }));

    [Fact]
    public void ATableThatCatchesUpCallsThePlayerOnlyToTheTurnThatIsTheirs() => Assert.Equal(1, CountOf(SoundId.yourTurn, () =>
    {
        for (var trick = 0; trick < 8; trick++)
        {
            marshall.PlayerCardsStatus([], [], [7], static _ => { });
            marshall.FinishedPhaseStarted();
            for (var others = 0; others < 5; others++)
                marshall.PlayPhaseStarted();
        }

        marshall.PlayerCardsStatus([], [], [7], static _ => { });
        stage.Run(8);
    }));

    /// <summary>A count that is hurried on leaves the sound to their flight. None fly here, since no balance changes.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void TokensSoundWithTheirCountUnlessThatIsHurriedOn(bool isHurried, int expected) =>
        Assert.Equal(expected, CountOf(SoundId.tokenSound, () =>
        {
            marshall.EndMatch(new() { win = true, wonTokens = 2 });
            stage.Run(1);
            if (isHurried)
            {
                Keyboard.Press(Key.Escape);
                Keyboard.Release(Key.Escape);
            }

            stage.Run(3);
        }));

    [Fact]
    public void NothingToDeclareIsAnsweredAfterTheCall()
    {
        marshall.ShowDeclarationProposal(PlayerID.Bottom, [], _ => Answer());
        Assert.Equal(0, answers);
        stage.Run(0.2);
        Assert.Equal(1, answers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatComesAfterAQuestionTakesItBack(bool isCardPlayed)
    {
        marshall.ShowDeclarationProposal(PlayerID.Bottom, [new([4, 5, 6])], _ => Answer());
        stage.Run(0.5);
        Assert.Contains("declarations", Open());
        if (isCardPlayed)
            marshall.PlayCard(PlayerID.Bottom, 7, fromServer: true);
        else
            marshall.FinishedPhaseStarted();
        stage.Run(0.5);
        Assert.DoesNotContain("declarations", Open());
        Assert.Equal(0, answers);
    }

    [Fact]
    public void AProfileThatComesAfterThePlayerHasLeftStaysAway()
    {
        SceneManager.Unload(marshall.SceneObject.Scene);
        stage.Run(0.5);
        marshall.ShowOtherProfile(
            null, "Ines", false, false, false, Answer, Answer, Answer, Answer, Answer, new RuzuraDeze { UserId = "ines" });
        Assert.False(Popup.IsAnyOpen);
    }

    [Fact]
    public void ChatWaitsBetweenMessagesAndCountsWhatComes()
    {
        var sent = new List<int>();
        var chat = marshall.GetComponent<ChatPanelManager>()!;
        chat.Setup(element => sent.Add(element.Id), delaySeconds: 5);
        chat.Receive(PlayerID.Left, 203);
        chat.Receive(PlayerID.Top, 204);
        Assert.Equal("2", stage.TextOf("Badge"));

        OpenChat();
        stage.Click("emoji-sun_200");
        OpenChat();
        stage.Click("emoji-sun_201");
        Assert.Equal([200], sent);
        stage.Run(5);
        stage.Click("emoji-sun_201");
        Assert.Equal([200, 201], sent);

        chat.SetEnabled(false, null);
        OpenChat();
        Assert.False(chat.IsOpen);

        void OpenChat()
        {
            stage.Click("chat");
            stage.Run(0.3);
        }
    }

    [Fact]
    public void TheWholeTableIsMutedAndHeardAgainAboveTheEmoji()
    {
        foreach (var isMuted in (bool[])[true, false])
        {
            stage.Click("chat");
            stage.Run(0.3);
            stage.Click("mute");
            Assert.Equal(isMuted, MuteSetting.IsMute);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverMutesTheTableOrAPlayerIsSparedTheEmojiThatWait(bool isWholeTable)
    {
        string[] nothing = ["", "", "", ""];
        marshall.InitPlayers(
            ["me", "left", "top", "right"], nothing, new int[4], 0, 0, 0, 0, 20, _ => Answer(), _ => Answer(), nothing, nothing, nothing);
        Array.ForEach([201, 202], emoji => marshall.GetComponent<ChatPanelManager>()!.Receive(PlayerID.Left, emoji));
        if (isWholeTable)
            MuteSetting.IsMute = true;
        else
            MuteSetting.MutePlayer("left");
        stage.Run(4);
        Assert.Equal(0, SceneManager.FindObject("chat-Left")!.Transform.LocalScale.X);
    }

    [Fact]
    public void QuickEmojiFollowEachOtherAndABidStaysToBeRead()
    {
        var (chat, balloons) = (marshall.GetComponent<ChatPanelManager>()!, marshall.GetComponent<Balloons>()!);
        balloons.Say(PlayerID.Left, "90", "suits/hearts");
        Array.ForEach([201, 202, 203], emoji => chat.Receive(PlayerID.Left, emoji));
        Assert.Equal("sun_201", ShownAfter(1));
        Assert.Equal("sun_202", ShownAfter(3));
        balloons.Say(PlayerID.Left, "110", "suits/hearts");
        Assert.Equal("bid", ShownAfter(1));
        Assert.Equal("sun_203", ShownAfter(2));
        Assert.Equal("bid", ShownAfter(3));

        string ShownAfter(double seconds)
        {
            stage.Run(seconds);
            var emoji = SceneManager.FindObject("chat-Left")!;
            var isBid = SceneManager.FindObject("balloon-Left") is not null;
            Assert.NotEqual(isBid, emoji.Transform.LocalScale.X > 0);
            return isBid ? "bid" : emoji.GetComponentInChildren<AnimatedEmojiChatBalloon>()!.Transform.Children[^1].Name;
        }
    }

    [Fact]
    public void EscapeOpensTheMenuAndClosesWhatIsOpenFromTheTop()
    {
        Escape();
        stage.Run(0.5);
        stage.Click("rules");
        stage.Run(0.5);
        Assert.Equal(["pause", "rules"], Open());
        Escape();
        stage.Run(0.5);
        Assert.Equal(["pause"], Open());
        Escape();
        stage.Run(0.5);
        Assert.Empty(Open());

        void Escape()
        {
            Keyboard.Press(Key.Escape);
            stage.Step();
            Keyboard.Release(Key.Escape);
            stage.Step();
        }
    }

    public static TheoryData<string> Panels() =>
        ["deal", "match", "declarations", "pause", "rules", "leave", "profile", "chat", "inactive"];

    [Theory]
    [MemberData(nameof(Panels))]
    public void OpenPanelsStayWholeWhenTheWindowChanges(string panel)
    {
        switch (panel)
        {
            case "deal":
                marshall.SetupTimer(60, 60);
                EndDeal();
                break;
            case "match":
                EndMatch();
                stage.Run(8);
                break;
            case "declarations":
                marshall.ShowDeclarationProposal(PlayerID.Bottom, [new([4, 5, 6]), new([8, 9, 10])], _ => Answer());
                break;
            case "pause" or "rules" or "leave":
                stage.Click("menu");
                stage.Run(0.5);
                if (panel != "pause")
                    stage.Click(panel);
                break;
            case "profile":
                marshall.ShowOtherProfile(
                    null, "Ines", false, false, false, Answer, Answer, Answer, Answer, Answer, new RuzuraDeze { UserId = "ines" });
                break;
            case "chat":
                stage.Click("chat");
                break;
            case "inactive":
                marshall.PlayerIsInactive(Answer);
                break;
        }

        foreach (var (width, height) in new[] { (1080, 1920), (1920, 1080), (1280, 720), (700, 900), (560, 1300), (1000, 1000) })
        {
            stage.Resize(width, height);
            stage.Run(0.5);
            var corners = new Vector2[4];
            foreach (var control in Layer().GetComponentsInChildren<Selectable>().Where(static control => control.Name != "scrim"))
            {
                control.RectTransform.GetWorldCorners(corners);
                Assert.All(corners, corner => Assert.True(
                    corner.X > -1 && corner.Y > -1 && corner.X < width + 1 && corner.Y < height + 1,
                    $"'{control.Name}' of {panel} leaves a window of {width} x {height}: {corner}"));
            }
        }

        Assert.Equal(0, answers);

        SceneObject Layer() => panel switch
        {
            "chat" => stage.Find("emoji"),
            "declarations" => stage.Find("declarations"),
            _ => stage.Find("popups"),
        };
    }

    [Theory]
    [InlineData(8, new[] { 9 }, 0, "Follow suit")]
    [InlineData(8, new[] { 20 }, 0, "Play a trump")]
    [InlineData(18, new[] { 20 }, 16, "Go higher")]
    [InlineData(8, new[] { 0, 20 }, 16, "Go higher")]
    public void ARefusedCardTellsWhatMustBePlayed(int led, int[] playable, int refused, string advice)
    {
        marshall.DealCardsFromDeck(PlayerID.Bottom, [.. playable, refused]);
        marshall.PlayCard(PlayerID.Right, led, fromServer: true);
        marshall.PlayerCardsStatus([], [refused], [.. playable], _ => Answer());
        stage.Run(2);
        var card = stage.Find($"card-{refused}");
        var turned = card.Transform.LocalEulerAngles;
        stage.Click(card);
        Assert.Equal((advice, 0), (stage.TextOf("your-turn"), answers));
        // It shakes its head anew, and comes back to its place all the same.
        stage.Click(card);
        stage.Run(3);
        Assert.Equal(("Your turn", turned), (stage.TextOf("your-turn"), card.Transform.LocalEulerAngles));
    }

    /// <summary>The panels that are open, from the lowest on.</summary>
    string[] Open() => [.. marshall.Table.Bids.Children.Concat(marshall.Table.Popups.Children).Select(static child => child.Name)];
}
