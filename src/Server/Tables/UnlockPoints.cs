using System.Globalization;
using Harbinet.Players;

namespace Harbinet.Server.Tables;

/// <summary>A player has come further. What opens between the two can be pushed now; switches that open have been already.</summary>
public sealed record UnlockPointsRisen(Caller Player, long Before, long After)
{
    /// <summary>Whether the player has just reached so many.</summary>
    public bool Reaches(long points) => Before < points && points <= After;
}

/// <summary>
/// Finished matches fill a table's chest and open the next table. A table gives points only until that one is open. Other features open
/// by the same points.
/// </summary>
public sealed class UnlockPoints : Feature
{
    public const string Key = PlayerKeys.TableUnlockPoints;

    /// <summary>Features are open to a developer who asks for it, whatever the points. Tables aren't.</summary>
    public static bool Reaches(Caller player, long points) =>
        points == 0 || player.Data.Number(Key) >= points || player.Record<EarlyOpening>().isOpen;

    /// <summary>What a match at this table will add; nothing once the next table is open.</summary>
    public TablePoints? Promise(Caller player, TableConfig table)
    {
        var (file, points) = (Server.Feature<TableCatalogue>().File, player.Data.Number(Key));
        return table.unlockPoints is not { } range || points >= range.max ? null : new()
        {
            collected = points - range.min,
            needed = range.max - range.min,
            forVictory = Math.Min(range.max - points, file.unlockPointsForVictory),
            otherwise = Math.Min(range.max - points, file.unlockPointsOtherwise),
        };
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.On<MatchEnded>(Count);
        setup.On<UserDataChanged>(change =>
        {
            _ = long.TryParse(change.Before, CultureInfo.InvariantCulture, out var before);
            if (change.Key == Key && change.Player.Data.Number(Key) is var after && after > before)
                Server.Raise(new UnlockPointsRisen(change.Player, before, after));
        });
    }

    [Call("Debug_OpenEventsInDev", DevelopersOnly = true)]
    void OpenAll(Caller player)
    {
        player.Record<EarlyOpening>().isOpen = true;
        player.NoteAdmin("Debug_OpenEventsInDev");
        Server.Raise(new UnlockPointsRisen(player, player.Data.Number(Key), long.MaxValue));
    }

    void Count(MatchEnded ended)
    {
        if (Promise(ended.Player, ended.Table)?.For(ended.Result.result) is > 0 and var gain)
            ended.Player.Data.Set(Key, ended.Player.Data.Number(Key) + gain);
    }

    sealed class EarlyOpening
    {
        public bool isOpen;
    }
}
