using Harbinet.Server.Store;

namespace Harbinet.Server.Tables;

/// <summary>A table's chest is a free purchasable, to be had once when the table's points are complete. Both game modes share it.</summary>
sealed class TableChests : Feature
{
    protected internal override void SetUp(Setup setup)
    {
        var catalogue = Server.Feature<TableCatalogue>();
        foreach (var chest in catalogue.File.chests)
        {
            var points = catalogue.Tables.FirstOrDefault(table => table.unlockReward == chest.id)?.unlockPoints
                ?? throw Catalogue.Fault(TablesFile.Name, chest.id, "no table with unlock points has this chest");
            setup.Feature<Shop>().Add(new PurchasableEntry
            {
                id = chest.id,
                tags = ["OpenApp"],
                rewards = chest.rewards,
                limit = 1,
                properties = new()
                {
                    ["unlockPoints"] = points.max - points.min,
                    ["forVictory"] = catalogue.File.unlockPointsForVictory,
                    ["otherwise"] = catalogue.File.unlockPointsOtherwise,
                },
                IsUnlocked = player => player.Data.Number(UnlockPoints.Key) >= points.max,
            });
        }
    }
}
