using Harbinet.Server.Tables;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>The table and the four hands of the developers' test match.</summary>
sealed class DebugMatch : Feature
{
    const string File = "debug-match";
    const int Cards = 32;

    DebugMatch_GetEventDataOutput match = null!;

    protected internal override void SetUp(Setup setup)
    {
        match = Server.Catalogue.Read<DebugMatch_GetEventDataOutput>(File);
        setup.Check(() =>
        {
            if (Server.Feature<TableCatalogue>().Find(match.TableShortCode) is null)
                throw Catalogue.Fault(File, "tableShortCode", $"there is no table '{match.TableShortCode}'");
            if (match.CardPreset is not { IsValid: true } hands
                || hands.Cards.Distinct().Count(static card => card is >= 0 and < Cards) < Cards)
                throw Catalogue.Fault(File, "cardPreset", $"the four hands are {Cards} different cards, eight each");
        });
    }

    [Call("DebugMatch_Get", DevelopersOnly = true)]
    DebugMatch_GetEventDataOutput Get(Caller developer)
    {
        developer.NoteAdmin("DebugMatch_Get");
        return match;
    }
}
