using Harbinet.Server;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>From the table's choice to what follows a match. A deal or two decide it.</summary>
sealed class Table : Corner
{
    public override string[] Ways => ["play", "super-table"];

    public override string[] Screens => ["ChooseTable", "ChooseMultiplier", "SuperTable", "WaitingRoom", "Match", "DoubleWin", "Rate"];

    public override string[] Deeds => ["play", "stake-", "super-main", "rematch", "lobby"];

    public override RigOptions Arrange(RigOptions usual) => usual with
    {
        MeetsRating = true,
        Server = static server => server.Catalogue.Edit("tables", static file =>
        {
            foreach (var table in file["tables"]!.AsArray().Concat(file["timeTables"]!.AsArray().Select(static entry => entry!["table"])))
                table!["targetScore"] = 161;
        }),
    };

    public override void Endow(Caller player) => Give(player, Session.AnyOf([0, 20, 5000]), "coins", "tokens");
}
