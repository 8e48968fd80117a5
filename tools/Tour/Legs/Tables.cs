using Harbinet.Server.Store;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The chooser's cards, as a player meets them who has just filled the first table's chest.</summary>
sealed class Chooser : Leg
{
    public override RigOptions Start => new() { Coins = 12_450, Player = static player => player.Data.Set("tableUnlockPoints", 12) };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.FindTable("ZIVAZO_1").See("chest-ready").Tap("table-chest").EmptyTheChest().Tap("Continue");
        you.Reach("ChooseTableBundlePanel").See("next-table", after: 4);
        you.Tap("ZIVAZO_2").Reach("ChooseMultiplierPopup").See("stakes").Back();
        you.Tap("table-chest").See("chest-contents", after: 0.8).Wait(6);
        you.FindTable("ZIVAZO_3").See("locked");
        you.FindTable("TIMED_ELITE_ZIVAZO").See("evening-table");
        you.FindTable("VIDEO_ZIVAZO").See("video-table");
        you.FindTable("TIMED_BOT_ZIVAZO").See("practice-table");
        you.Back().Tap("switch-mode").FindTable("COINCHE_2").See("coinche");
    }
}

/// <summary>The tables of a player who has opened them all.</summary>
sealed class HighTables : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 1_250_000,
        Player = static player =>
        {
            player.Wallet.Add("tokens", 1200, "test");
            player.Data.Set("tableUnlockPoints", 1000);
            for (var table = 1; table <= 9; table++)
                player.Record<PurchaseCounts>().counts[$"tableChest{table}"] = new(bought: 1, ends: null, repeat: null);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.FindTable("ZIVAZO_9").See("ninth-table");
        you.FindTable("EXPERT_ZIVAZO").See("expert-table").Tap("EXPERT_ZIVAZO");
        you.Reach("ChooseMultiplierPopup").See("stakes").Tap("stake-High");
        you.Reach("WaitingRoomPanel").See("waiting-room", after: 1);
        rig.WaitForCards();
        you.See("table", after: 3);
    }
}

/// <summary>A match for a raised stake, whose end offers the three stakes again.</summary>
sealed class RaisedStake : Leg
{
    public override RigOptions Start => new() { Player = static player => player.Data.Set("tableUnlockPoints", 12) };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.FindTable("ZIVAZO_2").Tap("ZIVAZO_2", "stake-Low");
        rig.PlayToTheEnd();
        you.See("end-of-match", after: 3);
    }
}

/// <summary>The ladder, from no win to its grand prize.</summary>
sealed class SuperTable : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("super-table").Reach("SuperTableV2Panel").See("untouched", after: 3).Tap("gem-chest").See("grand-prize", after: 0.8).Back();
        Win(rig, 3);
        you.Tap("super-table").Reach("SuperTableV2Panel").See("step-reached", after: 6).Back();
        Win(rig, 8);
        you.Tap("super-table").Reach("SuperTableV2Panel").See("one-to-go", after: 15);
        for (var gift = 0; gift < 3; gift++)
            you.Tap("super-main").EmptyTheChest().Tap("Continue").Reach("SuperTableV2Panel").Wait(4);
        you.Back();
        Win(rig, 1);
        you.Tap("super-table").Reach("SuperTableWonPopup").See("chest", after: 3)
            .Tap("gem-chest").See("chest-opened", after: 4).Tap("continue");
    }

    static void Win(GameRig rig, int matches)
    {
        rig.OnServer(player =>
        {
            var table = player.Server.Feature<TableCatalogue>().Find("SUPER_ZIVAZO_1")!;
            for (var match = 0; match < matches; match++)
                player.Server.Raise(new MatchEnded(player, table, new(), new() { result = MatchResult.Won }, []));
        });
        ServiceLocator.SuperTableDataGetter.SetDataDirty();
    }
}

/// <summary>The chooser that opens when the catalogue doesn't ask for the one with chests.</summary>
sealed class PlainChooser : Leg
{
    public override RigOptions Start => new()
    {
        Server = static server =>
            server.Catalogue.Edit("configuration/home", static file => file.AsObject().Remove("sceneExperimentOverride.default")),
    };

    public override void Walk(Tourist you, GameRig rig) => you.Tap("play").Reach("ChooseTablePanel").See("chooser", after: 3);
}
