using Harbinet.Server.Prizes;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Competition;

/// <summary>What the designer writes in tournaments.json.</summary>
/// <param name="pack">Their look.</param>
/// <param name="tables">By game mode.</param>
/// <param name="weekends">Taken in turn, each with the names of its levels.</param>
/// <param name="cups">Taken in turn by the weekends that have one to win.</param>
sealed record TournamentsFile(
    string pack, Dictionary<string, string> tables, Dictionary<string, TournamentsFile.Level> levels, string[][] weekends, string[] cups)
{
    public const string Name = "tournaments";

    public string[] LevelsOf(Edition edition) => weekends[edition.Number % weekends.Length];

    public bool IsTable(TableConfig table) => tables.ContainsValue(table.shortCode);

    /// <summary>The cup of an edition whose levels don't draw theirs.</summary>
    public string CupOf(Edition edition)
    {
        var (rounds, weekend) = Math.DivRem(edition.Number, weekends.Length);
        return cups[(rounds * weekends.Count(HasCup) + weekends.Take(weekend).Count(HasCup)) % cups.Length];
    }

    public void Check(GameServer server)
    {
        foreach (var table in tables.Values)
            if (server.Feature<TableCatalogue>().Find(table) is null)
                throw Catalogue.Fault(Name, table, "there is no such table");
        foreach (var (name, level) in levels)
            if (((string[])[level.reward, level.cumulativePrize, .. level.drawsCup ? [level.newDraw] : Array.Empty<string>()])
                .FirstOrDefault(prize => !server.Feature<PrizeBook>().Has(prize)) is { } missing)
                throw Catalogue.Fault(Name, name, $"there is no prize \"{missing}\"");
            else if (level.teams is not (8 or 16))
                throw Catalogue.Fault(Name, name, "only brackets of 8 and 16 teams can be drawn");
        if (weekends is [] || weekends.SelectMany(static names => names).Any(name => !levels.ContainsKey(name)) || cups.Length < 2)
            throw Catalogue.Fault(Name, "weekends", "there are weekends, each with known levels, and two cups at least");
    }

    bool HasCup(string[] names) => names.Any(name => !levels[name].drawsCup);

    /// <param name="drawsCup">The winner draws one of all cups, and may pay for <paramref name="newDraw"/>.</param>
    public sealed record Level(
        int stars, int teams, string titleKey, string reward, string cumulativePrize, bool drawsCup = false, string newDraw = "");
}
