using Harbinet.Engine;
using Harbinet.Support;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace Harbinet.Tests.Match;

public sealed class TableCatalogueTests
{
    static GameTableCollection Tables => ServiceLocator.GameTableCollection;

    [Fact]
    public void EveryTableOnOfferHasANameAPlaceAndAClothAndTheNineHaveTheirOwn()
    {
        using var rig = new GameRig();
        var now = ServiceLocator.NowProvider.UtcNow;

        Assert.All(Tables.Tables.Concat(Tables.GetChooseTableList(now)).Select(table => table.Look()), look =>
        {
            Assert.NotEmpty(look.Title);
            Assert.All([look.Picture, look.ClothPicture("portrait"), look.ClothPicture("landscape")], picture =>
                Assert.NotNull(Sprites.Find(picture)));
        });
        var nine = Tables.GetMaterialTables(now).Where(table => !table.HasTypeFeature(TableTypeFeature.Expert)).ToArray();
        Assert.Equal((9, 9), (nine.DistinctBy(table => table.Look().Place).Count(), nine.DistinctBy(table => table.Look().Cloth).Count()));
        Assert.DoesNotContain(Tables.GetVisible(), table => table.ShortCode is "TUT" or "AF1" or "ZIV_WOO");
        Assert.Equal("COINCHE_3", Tables.GetMaxUnlockedTable(69, GameMode.Coinche)!.ShortCode);
    }

    [Fact]
    public void OnlyTheWeightiestReasonLocksATable()
    {
        using var rig = new GameRig();
        string[] codes = ["ZIVAZO_1", "EXPERT_ZIVAZO", "TIMED_ELITE_ZIVAZO"];
        Assert.Equal([TableStateFeature.Unlocked, TableStateFeature.PointLocked, TableStateFeature.TimeLocked], codes.Select(StateOf));

        rig.OnServer(player => player.Server.Feature<Server.Support.Bans>().Begin(player, BanType.PlayWithFriend, time: null));
        rig.RunUntil(() => ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend));

        Assert.Equal([TableStateFeature.Unlocked, TableStateFeature.BanLocked, TableStateFeature.BanLocked], codes.Select(StateOf));
        Assert.DoesNotContain(Tables.GetChooseTableList(ServiceLocator.NowProvider.UtcNow), table => table is GameTimeTable);

        static TableStateFeature StateOf(string code) => Enum.GetValues<TableStateFeature>().Single(Tables.Get(code)!.HasStateFeature);
    }

    [Theory]
    [InlineData(10.5f, 0, "^<nobr>10 ")]
    [InlineData(10.5f, 2, "^<nobr>8-12 ")]
    [InlineData(0, 0, "^$")]
    public void DrawnTokensAreShownAsTheirRange(float average, float variation, string shown)
    {
        var tokens = new TableRewardAmount
        {
            id = "currency.tokens", @params = new() { extractionParams = new() { average = average, variation = variation } },
        };

        var text = new GameTable(new() { exitTransaction = new() { rewards = [tokens] } }).GetJackpotText(false, false, 0);

        Assert.Matches(shown, text);
    }

    [Fact]
    public void AChestOpensOnceAndOnlyWhenItIsFull()
    {
        using var rig = new GameRig(new() { Coins = 1000, Player = player => player.Data.Set("tableUnlockPoints", 29) });
        var table = Tables.Get("COINCHE_2")!;
        Assert.Equal((26, 27, false), (table.Chest!.CurrentScore, table.Chest.TargetScore, table.HasRedeemableChest()));
        Assert.True(Redeem().IsFaulted);

        rig.OnServer(player => player.Data.Set("tableUnlockPoints", 30));
        rig.RunUntil(table.HasRedeemableChest);

        Assert.True(Redeem().IsCompletedSuccessfully);
        Assert.True(Redeem().IsFaulted);
        Assert.Equal((3000, false), (ServiceLocator.RuzuraDeze!.Coins, Tables.Get("ZIVAZO_2")!.ShouldShowChest()));

        Task Redeem()
        {
            var redeeming = table.Redeem();
            rig.RunUntil(() => redeeming.IsCompleted);
            return redeeming;
        }
    }
}
