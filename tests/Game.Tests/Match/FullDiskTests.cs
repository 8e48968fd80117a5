/*
 * Plays against a server that stops saving, either because it is write-protected, because its
 * database may not grow, or because a trigger refuses the prize. The tests check that a result is
 * paid once when saving works again, that an unpaid one doesn't block the next match, and that the
 * player is told the reason. GameRig runs game and server together; Payments reads the prizes from
 * the ledger, and Differences has to stay empty at the end.
 */
using Harbinet.Engine;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Match;

/// <summary>The server's disk fills up while somebody plays.</summary>
public sealed class FullDiskTests
{
    const string Table = "ZIVAZO_1";
    const long Purse = 5000;

    public enum Meanwhile { StaysAtTheTable, LeavesTheTable, ClosesTheGame, PlaysAgain }

    [Theory]
    [InlineData(Meanwhile.StaysAtTheTable)]
    [InlineData(Meanwhile.LeavesTheTable)]
    [InlineData(Meanwhile.ClosesTheGame)]
    [InlineData(Meanwhile.PlaysAgain)]
    public void AResultThatCouldNotBeSavedIsPaidOnceThereIsRoom(Meanwhile meanwhile)
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (540, 960) });
        rig.SettleIn();
        rig.ChooseTable(Table);
        rig.WaitForCards();
        // Enough for a victory whatever the cards: a lost match would pay nothing.
        MatchRoad.LeadBy(310);
        // Saving has to work while the player sits down, so the trouble starts only when eight
        // moves have been played.
        rig.PlayUntil(() => SceneManager.FindComponent<MatchSceneController>()!.MatchConfig.movesCounter >= 8);
        rig.Server.Protect();
        rig.PlayToTheEnd();
        rig.Run(8);
        Assert.StartsWith("Not saved yet", SceneManager.FindObject("subtitle")!.GetComponent<TextLabel>()!.Text);
        Assert.Empty(Payments(rig));

        if (meanwhile == Meanwhile.LeavesTheTable)
            rig.PressAtTheTable("lobby");
        // When the game is closed, protection is lifted as part of the relaunch, so the result can
        // only be paid by the newly started game.
        if (meanwhile == Meanwhile.ClosesTheGame)
            rig.Relaunch(() => rig.Server.Protect(false));
        else
            rig.Server.Protect(false);
        if (meanwhile == Meanwhile.PlaysAgain)
        {
            rig.ChooseTable(Table);
            rig.WaitForCards();
        }

        // The first payment ends the wait; the 30 seconds after it give a repeated attempt time to
        // pay again, which Single would catch.
        rig.RunUntil(() => Payments(rig).Count > 0, within: 60);
        rig.Run(30);
        Assert.Single(Payments(rig));
        Assert.Empty(rig.Differences());
        // A stored result may leave its file behind, but the file must be blank once the prize is
        // paid.
        Assert.All(Directory.GetFiles(Application.PersistentDataPath, "result-*"),
            static file => Assert.Equal("", File.ReadAllText(file).Trim()));
    }

    [Fact]
    public void AResultThatTheServerAlwaysTripsOverKeepsNobodyFromTheNextMatch()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (540, 960) });
        rig.SettleIn();
        rig.ChooseTable(Table);
        rig.WaitForCards();
        MatchRoad.LeadBy(310);
        rig.PlayUntil(() => SceneManager.FindComponent<MatchSceneController>()!.MatchConfig.movesCounter >= 8);
        // Only prizes trip: ledger lines with another reason, or with a change of zero or less,
        // still go in, so the player can sit down again. The trigger is never dropped, hence no
        // payment at the end.
        rig.Server.Run(static core => core.Database).Query<long>(
            $"create trigger trips before insert on ledger when new.reason like 'match:%' and new.change > 0 begin select raise(abort, 'It trips.'); end");
        rig.PlayToTheEnd();
        rig.Run(8);
        rig.PressAtTheTable("lobby");
        rig.RunUntil(static () => SceneManager.FindComponent<MatchSceneController>() is null);
        rig.Settle();
        rig.Open("StoreV3Panel");
        rig.Run(120, 0.25);
        // Nothing that goes on behind the player's back leads elsewhere.
        Assert.Equal("StoreV3Panel", rig.Scene);
        rig.ChooseTable(Table);
        rig.WaitForCards();
        Assert.Empty(Payments(rig));
        Assert.Empty(rig.Differences());
        // Errors are expected here, as the prize keeps failing, so they are dropped before the rig
        // is disposed.
        rig.ForgetErrors();
    }

    /// <summary>The trouble has begun since the last visit.</summary>
    [Theory]
    [InlineData(true, "its disk is full")]
    [InlineData(false, "not allowed to write")]
    public void AGameThatCantStartSaysWhyTheServerCantSave(bool isFull, string reason)
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (540, 960) });
        var (database, player) = (rig.Server.Run(static core => core.Database), rig.UserId);
        // The start is expected to stop at the retry button, so the relaunch doesn't wait for it
        // to finish.
        rig.Relaunch(() =>
        {
            if (isFull)
                FillUp(database, player);
            else
                rig.Server.Protect();
        }, wait: false);
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Run(1);
        Assert.Contains(reason, SceneManager.FindComponent<Harbinet.App.AppLoadingErrorEventHandler>()!.description!.Text);
        // Both obstacles are removed whichever one was set, so the same lines serve both rows.
        rig.Server.Protect(false);
        database.Query<long>($"pragma max_page_count = 100000");
        rig.Click("retry");
        rig.RunUntil(() => !rig.Shows("retry"));
        rig.WaitUntilLoaded();
        Assert.Empty(rig.Differences());
    }

    [Fact]
    public void WhoCantSitDownHearsThatTheServersDiskIsFull()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (540, 960) });
        rig.SettleIn();
        using var toasts = new Shopping.Toasts();
        var database = rig.Server.Run(static core => core.Database);
        FillUp(database, rig.UserId);
        rig.ChooseTable(Table);
        // The text must match to the letter, including the curly apostrophe.
        rig.RunUntil(() => toasts.Shown.Contains("The server can’t save, because its disk is full."));
        database.Query<long>($"pragma max_page_count = 100000");
        rig.RunUntil(() => rig.Scene.StartsWith("ChooseTable", StringComparison.Ordinal));
        Assert.Empty(rig.Differences());
        rig.ChooseTable(Table);
        rig.WaitForCards();
        Assert.Empty(rig.Differences());
    }

    /// <summary>To the last free corner of the player's own pages.</summary>
    static void FillUp(Harbinet.Server.Database database, string player)
    {
        // SQLite doesn't lower this limit below the present size, so 1 means that the file can't
        // grow by another page.
        database.Query<long>($"pragma max_page_count = 1");
        // Halves the line from 4096 characters down to 1. The first failure at a size moves on to
        // the next, so ever smaller gaps are filled; the key holds size and line, so no two
        // collide.
        for (var size = 4096; size > 0; size /= 2)
        {
            try
            {
                for (var line = 0; line < 100; line++)
                    database.Query<long>($"insert into records values({player}, {$"filling {size} {line}"}, {new string('x', size)})");
            }
            catch (Microsoft.Data.Sqlite.SqliteException)
            {
                // A smaller line may still fit.
            }
        }
    }

    /// <summary>The ledger's lines of prizes.</summary>
    static List<long> Payments(GameRig rig) => rig.OnServer(player => player.Server.Database.Query<long>(
        $"select change from ledger where account = {player.Id} and currency = 'coins' and reason like 'match:%' and change > 0"));
}
