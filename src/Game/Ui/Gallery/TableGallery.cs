using Harbinet.Engine;
using Harbinet.Ui.Kit;
using ZivazoV2;

namespace Harbinet.Ui.Gallery;

/// <summary>The card table in the middle of a trick.</summary>
[Scene("Gallery.Table")]
sealed class TableGallery : ScreenScene
{
    protected override Element Content() => TableView.Build(table => table.SceneObject.AddComponent<Example>());

    sealed class Example : Component
    {
        protected override void OnStart()
        {
            var table = GetComponent<TableView>()!;
            table.Cards.ResetCards(true);
            (PlayerID, string, string)[] players = [(PlayerID.Bottom, "Nour", "bob"), (PlayerID.Left, "Ines", "bun"), (PlayerID.Top, "Milo", "curls"), (PlayerID.Right, "Tomas", "cap")];
            foreach (var (player, name, picture) in players)
            {
                table.Seat(player).PlayerName = name;
                table.Seat(player).ShowPicture(Sprites.Get("portraits/" + picture));
            }

            table.Score.Start(501, 82, 64);
            table.Score.ShowContract("suits/hearts", "TRUMP");
            table.Seat(PlayerID.Right).ShowTaker("suits/hearts");
            table.Seat(PlayerID.Bottom).ShowDealer(true);
            table.Cards.Deal(PlayerID.Bottom, [31, 24, 4, 2, 21, 19, 14, 9]);
            table.Cards.Deal(PlayerID.Left, [.. Enumerable.Repeat(-1, 8)]);
            table.Cards.Deal(PlayerID.Top, [.. Enumerable.Repeat(-1, 8)]);
            table.Cards.Deal(PlayerID.Right, [.. Enumerable.Repeat(-1, 8)]);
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
        }
    }
}
