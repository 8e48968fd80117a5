using Harbinet.Home;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Home;

/// <summary>Tells the chooser which tables to centre. That outranks what the player can afford, so the lists are usually empty.</summary>
sealed class PromotedTables : Feature
{
    const string File = "promoted-tables";

    protected internal override void SetUp(Setup setup)
    {
        var promoted = Server.Catalogue.Read<TableCenteringNotification>(File);
        setup.Check(() =>
        {
            string[] codes = [.. promoted.Zivazo?.Standard ?? [], .. promoted.Coinche?.Standard ?? []];
            if (Array.Find(codes, code => Server.Feature<TableCatalogue>().Find(code) is null) is { } unknown)
                throw Catalogue.Fault(File, unknown, "there is no such table");
        });
        setup.On<AppOpened>(opened => opened.Player.Push(NotificationCodeId.TableCentering, promoted, afterAnswer: true));
    }
}
