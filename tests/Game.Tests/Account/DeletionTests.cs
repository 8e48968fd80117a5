using Harbinet.Account;
using Harbinet.AccountDeletion;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Localization;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

public sealed class DeletionTests
{
    /// <summary>Up to the press on "Delete".</summary>
    static void RequestDeletion(GameRig rig)
    {
        rig.Open(AccountDeletionController.SceneName);
        rig.RunUntil(() => rig.Shows("continue"));
        foreach (var button in (string[])["continue", "Other", "answer", "delete"])
        {
            rig.Tap(button);
            rig.Run(0.3);
        }
    }

    static void AskForDeletion(GameRig rig)
    {
        RequestDeletion(rig);
        rig.RunUntil(() => !rig.IsLoaded && rig.Shows("keep"));
    }

    static string SignInWithCode(GameRig rig)
    {
        var coded = rig.Server.NewRobot().Id;
        rig.Server.Run(core => core.Player(coded).Data.Set("matchTutorialDone", true));
        ServiceLocator.SocialManager.Login(SocialNetwork.HarbinetID, rig.Server.Command("account-code", coded).Split('\n')[0]);
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == coded);
        return coded;
    }

    /// <summary>Its row is the last on the account's page, where the tabs could hide it.</summary>
    [Fact]
    public void TheRequestIsWithinReachInANearlySquareWindow()
    {
        using var rig = new GameRig(new() { Size = (1000, 830) });
        rig.Open(SettingsPanelSceneController.SceneName, new NewSettingsTabSection(2));
        rig.Tap("AccountDeletion_Row");
        rig.WaitFor(AccountDeletionController.SceneName);
    }

    /// <summary>Otherwise an empty popup would open, and close by itself.</summary>
    [Fact]
    public void WhereDeletionsAreSwitchedOffThePlayerCanWriteInstead()
    {
        using var rig = new GameRig(new()
        {
            Server = static server =>
                server.Catalogue.Edit("configuration/account", static file => file["accountDeletion.default"]!["featureEnabled"] = false),
        });
        rig.Open(SettingsPanelSceneController.SceneName, new NewSettingsTabSection(2));
        rig.Tap("AccountDeletion_Row");
        rig.RunUntil(() => rig.Shows("ask for deletion"), within: 5);
    }

    [Fact]
    public void WhileTheRequestIsUnderWayNobodyTurnsBack()
    {
        using var rig = new GameRig();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        RequestDeletion(rig);
        Assert.False(rig.CanClick(rig.Find("keep")));
        Assert.False(rig.CanClick(rig.Find("close")));
        rig.Press(Key.Escape);

        Assert.Equal(AccountDeletionController.SceneName, rig.Scene);
        rig.RunUntil(() => !rig.IsLoaded && rig.Shows("keep"));
    }

    [Fact]
    public void TheBlockerHoldsUntilTheDeletionIsCalledOffAndTriesAgainAfterAFailure()
    {
        using var rig = new GameRig();
        var player = rig.UserId;
        AskForDeletion(rig);
        rig.Run(70, 0.1);
        Assert.False(rig.IsLoaded);
        Assert.DoesNotContain(rig.Active<Transform>(), static it => it.Name == "retry");

        var isRefused = true;
        rig.Server.Run(core => core.Events.Add<Calling>(call =>
        {
            if (isRefused && call.Name == AccountDeletionCall.Cancel)
                throw new CallFailed("Not now.");
        }, 0));
        rig.Click("keep");
        rig.Run(2, 0.1);
        Assert.True(rig.Shows("keep"));
        isRefused = false;
        rig.Click("keep");
        rig.WaitUntilLoaded();

        Assert.Equal(player, rig.UserId);
        rig.Relaunch(() => rig.Server.Advance(TimeSpan.FromDays(8)));
        Assert.Equal(player, rig.UserId);
    }

    [Fact]
    public void AnAccountThatACodeLedToLeavesTheDeviceToItsGuest()
    {
        using var rig = new GameRig();
        var guest = rig.UserId;
        SignInWithCode(rig);
        AskForDeletion(rig);
        rig.Run(1);

        // Whoever can't be signed out doesn't get past the blocker either.
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Click("guest");
        rig.RunUntil(() => rig.IsLoaded || rig.Shows("retry"));
        Assert.False(rig.IsLoaded);
        rig.Line.IsDown = false;
        rig.Tap("guest");
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == guest);
    }

    /// <summary>Nothing else leads there, so the game mustn't forget the code when the computer's clock is put forward.</summary>
    [Fact]
    public void ACodeIsKeptForAsLongAsItsAccountIsThere()
    {
        using var rig = new GameRig();
        var coded = SignInWithCode(rig);
        AskForDeletion(rig);
        Time.DeviceClock = new Microsoft.Extensions.Time.Testing.FakeTimeProvider(rig.Server.Clock.GetUtcNow().AddDays(8));
        var since = Time.RealtimeSinceStartup;
        rig.RunUntil(() => !rig.Shows("keep"));
        // By a clock that stays wrong, each start ends so: there must be time to press a button.
        var wait = Time.RealtimeSinceStartup - since;
        Assert.True(wait > 20, $"After {wait} seconds the question was gone.");
        rig.RunUntil(() => rig.IsLoaded || rig.Shows("keep"));
        Assert.Equal(coded, rig.UserId);
    }

    /// <summary>
    /// When the time is up here, the account is still there. The game mustn't keep its login, and ask for it once the account is gone.
    /// </summary>
    [Fact]
    public void AClockThatIsAFewSecondsAheadLeavesNoLoginBehind()
    {
        using var rig = new GameRig();
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", "a long passphrase", isNew: true);
        rig.WaitFor(UserLogoutPopupUI.SceneName);
        rig.Click("confirm");
        rig.WaitForRestart();
        var gone = rig.UserId;
        AskForDeletion(rig);
        rig.Skip(TimeSpan.FromDays(7) - TimeSpan.FromSeconds(5));
        Time.DeviceClock = new Microsoft.Extensions.Time.Testing.FakeTimeProvider(rig.Server.Clock.GetUtcNow().AddSeconds(5));
        rig.RunUntil(() => rig.IsLoaded || rig.Shows("login-name"));
        Assert.True(rig.IsLoaded);
        Assert.NotEqual(gone, rig.UserId);
    }

    /// <summary>A login without a player leads nowhere from here, so it isn't taken up again unasked.</summary>
    [Fact]
    public void TheBlockerAsksForALoginUntilOneHasAPlayer()
    {
        using var rig = new GameRig();
        AskForDeletion(rig);
        rig.Run(1);
        for (var attempt = 1; attempt <= 2; attempt++)
        {
            rig.Click("other login");
            rig.FillSheet($"milo{attempt}", "a long passphrase", isNew: true);
            rig.Tap("back");
            rig.Run(1);
        }

        rig.Click("keep");
        rig.WaitUntilLoaded();
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void APhraseHasItsOwnTextWhereTheTablesLackItsKey()
    {
        using var rig = new GameRig();
        LocalizationValue[] own = [new(Locale.FR, "Adieu, {0}"), new(Locale.EN, "Farewell, {0}")];
        Assert.Equal("Farewell, Milo", new Localization.Phrase("no_such_key", own).ToString("Milo"));
        Assert.Equal("Back", new Localization.Phrase("AccountDeletion_Back", own).ToString());
        Assert.Equal("", new Localization.Phrase("no_such_key", own[..1]).ToString("Milo"));
    }

    [Fact]
    public void WhenTheTimeIsUpTheDeviceStartsAsANewGuest()
    {
        using var rig = new GameRig();
        var gone = rig.UserId;
        AskForDeletion(rig);
        rig.Skip(TimeSpan.FromDays(7));
        rig.WaitUntilLoaded();

        Assert.NotEqual(gone, rig.UserId);
        Assert.Null(rig.Server.Run(core => core.FindPlayer(gone)));
        Assert.InRange(ServiceLocator.RuzuraDeze!.OpenCount, 0, 2);
    }
}
