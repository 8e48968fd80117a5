using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2.Gallery;

/// <summary>The card table in the middle of a trick.</summary>
[Scene("Gallery.Table")]
sealed class TableGallery : ScreenScene
{
    protected override Element Content() => TableView.Build(table => table.SceneObject.AddComponent<Example>());

    public static void Seat(TableView table)
    {
        (PlayerID, string, string)[] players = [(PlayerID.Bottom, "Nour", "bob"), (PlayerID.Left, "Ines", "bun"),
            (PlayerID.Top, "Milo", "curls"), (PlayerID.Right, "Tomas", "cap")];
        foreach (var (player, name, picture) in players)
        {
            table.Seat(player).PlayerName = name;
            table.Seat(player).ShowPicture(Sprites.Get("portraits/" + picture));
        }

        table.Seat(PlayerID.Bottom).ShowDealer(true);
    }

    /// <summary>These cards to the local player and as many face-down ones to each of the others.</summary>
    public static void Deal(TableView table, params int[] hand)
    {
        table.Cards.Deal(PlayerID.Bottom, hand);
        foreach (var player in (PlayerID[])[PlayerID.Left, PlayerID.Top, PlayerID.Right])
            table.Cards.Deal(player, [.. hand.Select(static _ => -1)]);
    }

    sealed class Example : Component
    {
        protected override void OnStart()
        {
            var table = GetComponent<TableView>()!;
            table.Cards.ResetCards(true);
            Seat(table);
            table.Score.Start(501, 82, 64);
            table.ShowContract(new("Tomas", false, "suits/hearts", "110", Factor: 2));
            table.Seat(PlayerID.Right).ShowTaker("suits/hearts");
            table.Seat(PlayerID.Right).IsPlayedByComputer = table.Seat(PlayerID.Top).IsPlayedByComputer = true;
            table.Seat(PlayerID.Bottom).ShowDealer(true);
            Deal(table, 31, 24, 4, 2, 21, 19, 14, 9);
            StartRoutine(Play(table));
        }

        static System.Collections.IEnumerator Play(TableView table)
        {
            yield return new WaitForSeconds(1);
            table.Cards.Play(PlayerID.Left, 22);
            table.Cards.Play(PlayerID.Top, 23);
            table.Cards.Play(PlayerID.Right, 17);
            table.Cards.MarkWinning(PlayerID.Top);
            table.Hand.Ask([21, 19], _ => { });
            table.Seat(PlayerID.Bottom).ShowTurn(true);
            table.Seat(PlayerID.Bottom).SetUpTimer(20, 14);
            table.ShowYourTurn(true);
            table.Notice.Warn("table_seconds_left".GetLocalization(4), static () => true);
            table.LastTrick.Show(PlayerID.Right, new Dictionary<PlayerID, int>
            {
                [PlayerID.Bottom] = 16, [PlayerID.Left] = 11, [PlayerID.Top] = 13, [PlayerID.Right] = 15,
            });
        }
    }
}

/// <summary>The card table while the local player bids.</summary>
abstract class BiddingGallery : ScreenScene
{
    protected override Element Content() =>
        TableView.Build(table => table.SceneObject.AddComponent<Marshall>()).With<Example>(it => it.Ask = Ask);

    protected abstract void Ask(BiddingPanel panel);

    sealed class Example : Component
    {
        public Action<BiddingPanel>? Ask { get; set; }

        protected override void OnStart()
        {
            var table = GetComponent<TableView>()!;
            TableGallery.Seat(table);
            table.Cards.ResetCards(true);
            table.Score.Start(1000, 260, 340);
            table.ShowContract(new("Tomas", false, "suits/spades", "100"));
            TableGallery.Deal(table, 31, 24, 4, 2, 21, 19, 14, 9);
            var balloons = GetComponent<Balloons>()!;
            balloons.Say(PlayerID.Left, "table_pass".GetLocalization());
            balloons.Say(PlayerID.Top, "90", "suits/hearts");
            balloons.Say(PlayerID.Right, "100", "suits/spades", hot: true);
            table.Seat(PlayerID.Bottom).ShowTurn(true);
            table.Seat(PlayerID.Bottom).SetUpTimer(20, 16);
            Ask!(GetComponent<BiddingPanel>()!);
            MatchHints.Hint("hint_outbid")(table.Panels);
        }
    }
}

[Scene("Gallery.BiddingCoinche")]
sealed class CoincheBiddingGallery : BiddingGallery
{
    protected override void Ask(BiddingPanel panel)
    {
        panel.IsLegal = move => move is not JePrendsContractCoinche { Value: <= TargetScoreZivazoCoinche.A100 };
        panel.AskCoinche(new Contract { Taken = true, TargetScore = 100, Subscriber = 3 }, false, (_, _) => { });
    }
}

[Scene("Gallery.BiddingFirst")]
sealed class FirstBiddingGallery : BiddingGallery
{
    protected override void Ask(BiddingPanel panel)
    {
        panel.GetComponent<TableView>()!.Cards.TurnUp(12);
        panel.AskFirst(12, _ => { });
    }
}

[Scene("Gallery.BiddingSecond")]
sealed class SecondBiddingGallery : BiddingGallery
{
    protected override void Ask(BiddingPanel panel)
    {
        panel.GetComponent<TableView>()!.Cards.TurnUp(12);
        panel.AskSecond(12, (_, _) => { });
    }
}
