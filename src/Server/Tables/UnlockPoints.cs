using Harbinet.Players;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>Finished matches fill a table's chest and open the next table. A table gives points only until that one is open.</summary>
sealed class UnlockPoints : Feature
{
    public const string Key = PlayerKeys.TableUnlockPoints;

    protected internal override void SetUp(Setup setup) => setup.On<MatchEnded>(Count);

    void Count(MatchEnded ended)
    {
        var (file, points) = (Server.Feature<TableCatalogue>().File, ended.Player.Data.Number(Key));
        if (ended.Result.result == MatchResult.Unfinished || ended.Table.unlockPoints is not { } range || points >= range.max)
            return;
        var gain = ended.Result.result == MatchResult.Won ? file.unlockPointsForVictory : file.unlockPointsOtherwise;
        ended.Player.Data.Set(Key, Math.Min(range.max, points + gain));
    }
}
