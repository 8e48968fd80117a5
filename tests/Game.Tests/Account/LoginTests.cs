using Harbinet.Account;
using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Analytics;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;
using Zivazo.StoreV2;

namespace Harbinet.Tests.Account;

public sealed class LoginTests
{
    const string Password = "a long passphrase";

    static string LoginFile => Path.Combine(Application.PersistentDataPath, "login");

    [Fact]
    public void ANewLoginKeepsThePlayerAndTheDeviceGoesOnAsAGuest()
    {
        using var rig = new GameRig(new() { Coins = 7777 });
        var player = rig.UserId;
        Link(rig, "milo");
        Assert.Equal((player, 7777, SocialNetwork.Facebook),
            (rig.UserId, ServiceLocator.RuzuraDeze!.Coins, ServiceLocator.RuzuraDeze!.SocialNetwork));
        rig.Relaunch();
        Assert.Equal(player, rig.UserId);

        SignOut(rig);
        var guest = rig.UserId;
        Assert.NotEqual(player, guest);
        Assert.False(File.Exists(LoginFile));
        Assert.Null(ServiceLocator.RuzuraDeze!.SocialNetwork);

        // The sheet asks again, for the login that the device knows, and that needs no further question.
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.RunUntil(() => rig.Shows("login-name"));
        Assert.False(rig.Shows("login-again"));
        rig.FillSheet("MILO", Password, isNew: false);
        rig.WaitForRestart();
        Assert.Equal(player, rig.UserId);
        SignOut(rig);
        Assert.Equal(guest, rig.UserId);
        Assert.DoesNotContain(rig.Logged, line => line.Contains(Password));
        Assert.Empty(rig.Errors);
    }

    /// <summary>On an encrypted line a start takes up the session of the last one, and never uses the login.</summary>
    [Fact]
    public void AfterALongHolidayNobodyNeedsTheirPassword()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Key = "https://cards.example:7350";
        rig.Launch(wait: false);
        rig.Tap("save");
        rig.WaitUntilLoaded();
        var player = rig.UserId;
        Link(rig, "milo");
        foreach (var days in (int[])[50, 50, 50, 50, 100])
            rig.Relaunch(() => rig.Server.Advance(TimeSpan.FromDays(days)));
        Assert.Equal(player, rig.UserId);
    }

    [Fact]
    public void APasswordThatEnterHasSentInVainStaysMarked()
    {
        using var rig = new GameRig();
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.RunUntil(() => rig.Shows("login-name"));
        rig.Tap("Sign in");
        rig.Type("login-name", "milo");
        rig.Type("login-password", Password);
        rig.Press(Key.Enter);
        rig.Run(1);
        rig.Click("login-name");
        var field = rig.Find("login-password").GetComponentInChildren<InputField>()!;
        Assert.Same(Sprites.Get("ui/field-wrong"), field.GetComponent<Image>()!.Sprite);

        // The answer takes the keyboard from nobody who has typed on meanwhile.
        var name = rig.Find("login-name").GetComponentInChildren<InputField>()!;
        rig.Find("login-submit").GetComponent<Button>()!.OnClick.Invoke();
        name.WriteOn();
        rig.Run(1);
        Keyboard.Type("n");
        rig.Run(0.1);
        Assert.Equal("milon", name.Text);

        rig.Line.IsDown = true;
        rig.Press(Key.Enter);
        rig.RunUntil(() => field.IsFocused, within: 5);
    }

    /// <summary>
    /// Each of the web requests of a link, and of the start that follows, loses its answer once and the game is killed there.
    /// </summary>
    [Fact]
    public void ALinkThatIsCutAnywhereLeadsToTheSamePlayer()
    {
        for (var cut = 0; ; cut++)
        {
            using var rig = new GameRig();
            var (player, seen, isCut) = (rig.UserId, 0, false);
            rig.Line.Intercept = call =>
            {
                if (isCut || seen++ < cut)
                    return null;
                // The server carries it out, and nobody hears of it.
                rig.Server.Core!.Serve(call, "", _ => { });
                isCut = true;
                return new WebReply(503, []);
            };
            ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
            rig.FillSheet("milo", Password, isNew: true);
            rig.RunUntil(() => isCut || rig.Scene == UserLogoutPopupUI.SceneName);
            if (!isCut)
            {
                rig.Settle();
                rig.Click("confirm");
                rig.RunUntil(() => isCut || !rig.IsLoaded);
            }

            if (!isCut)
                break;
            rig.Kill();
            rig.Line.Intercept = null;
            rig.Launch();
            Assert.Equal(player, rig.UserId);
        }
    }

    [Fact]
    public void AStartWithoutAServerCostsNobodyTheLogin()
    {
        using var rig = new GameRig();
        var player = rig.UserId;
        Link(rig, "milo");
        rig.Relaunch(() => rig.Line.IsDown = true, wait: false);
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Run(1);
        rig.Line.IsDown = false;
        rig.Click("retry");
        rig.RunUntil(() => !rig.Shows("retry"));
        rig.WaitUntilLoaded();
        Assert.Equal(player, rig.UserId);
    }

    /// <summary>Nobody may play with an account that the next start can't find again.</summary>
    [Fact]
    public void AProfileThatCantBeWrittenIsNamedUntilItCan()
    {
        using var rig = new GameRig(new() { Start = false });
        foreach (var file in (string[])["device-id", "device-secret.new"])
            File.CreateSymbolicLink(Path.Combine(Application.PersistentDataPath, file), "/no/such/folder");
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Run(1);
        Assert.Contains(
            Application.PersistentDataPath, SceneManager.FindComponent<Harbinet.App.AppLoadingErrorEventHandler>()!.description!.Text);
        File.Delete(Path.Combine(Application.PersistentDataPath, "device-secret.new"));
        rig.Click("retry");
        rig.RunUntil(() => !rig.Shows("retry"));
        rig.WaitUntilLoaded();
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Differences());
    }

    [Theory]
    [InlineData("")]
    [InlineData("9F3\0\u0007nothing of ours")]
    public void ADamagedSecretIsKeptAsideAndALoginBringsTheAccountBack(string damaged)
    {
        using var rig = new GameRig(new() { MeetsWelcome = true, IsNewPlayer = true, Start = false });
        var secret = Path.Combine(Application.PersistentDataPath, "device-secret");
        var lost = rig.Server.NewRobot(coins: 4321);
        rig.Server.Run(core => Belongings.Endow(core.Player(lost.Id)));
        lost.Call(AccountCall.Link, new Identity(Identity.Login, NewLogin(rig, "milo")));
        File.WriteAllText(secret, damaged);
        rig.Launch(wait: false);
        rig.Tap("accept");
        rig.RunUntil(() => rig.Scene == ConnectWithSocialSceneController.SceneName);
        rig.Settle();
        Assert.Contains("damaged", SceneManager.FindObject("description")!.GetComponent<TextLabel>()!.Text);
        Assert.Equal(damaged, File.ReadAllText(secret + ".damaged"));
        rig.Click("have login");
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == lost.Id);
        Assert.Empty(rig.Differences());
    }

    [Fact]
    public void WhoComesByAnotherAddressLearnsHowToFindTheAccountAgain()
    {
        using var rig = new GameRig(new() { MeetsWelcome = true, IsNewPlayer = true, Start = false });
        Assert.DoesNotContain("another address", WelcomeAt("192.168.50.20"));
        Assert.Contains("another address", WelcomeAt("192.168.50.23"));

        string WelcomeAt(string address)
        {
            rig.Line.Key = address;
            rig.Relaunch(wait: false);
            rig.RunUntil(() =>
            {
                // The server remembers who has accepted its terms.
                if (rig.Shows("accept"))
                    rig.Click("accept");
                return rig.Scene == ConnectWithSocialSceneController.SceneName;
            });
            rig.Settle();
            return SceneManager.Find(rig.Scene)!.Find("description")!.GetComponent<TextLabel>()!.Text;
        }
    }

    [Fact]
    public void ANewPlayerIsAskedOnceAndNothingLiesOverTheLesson()
    {
        using var rig = new GameRig(new() { IsNewPlayer = true, MeetsWelcome = true, Start = false });
        rig.Launch(wait: false);
        rig.Tap("accept");
        rig.RunUntil(() => rig.Scene == ConnectWithSocialSceneController.SceneName);
        rig.Settle();
        rig.Run(60, 0.25);
        rig.Click("have login");
        rig.Run(60, 0.25);
        rig.FillSheet("milo", Password, isNew: true);
        rig.RunUntil(() => rig.Scene == UserLogoutPopupUI.SceneName);
        rig.Settle();
        rig.Run(60, 0.25);
        Assert.False(rig.Shows("retry"));
        rig.Click("cancel");
        rig.RunUntil(() => rig.Scene == ConnectWithSocialSceneController.SceneName);
        rig.Settle();
        Assert.False(File.Exists(LoginFile));
        rig.Click("guest");
        rig.Tap("go on");
        rig.WaitUntilLoaded();
        rig.Run(2);
        Assert.Equal("TutorialChooser", rig.Scene);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(false, "TutorialChooser")]
    [InlineData(true, ConnectWithSocialSceneController.SceneName)]
    public void WhoPlaysAloneWhileTheFriendsServerIsOffIsAskedForALoginOnlyWhereAnAccountWasLost(bool isLost, string next)
    {
        using var rig = new GameRig(new() { IsNewPlayer = true, MeetsWelcome = true, Start = false });
        if (isLost)
            File.WriteAllText(Path.Combine(Application.PersistentDataPath, "device-secret"), "");
        ChosenServer.Leave();
        rig.Launch(wait: false);
        rig.Tap("accept");
        rig.RunUntil(() => rig.Scene == next);
    }

    /// <summary>The start asks for the login that the code has replaced, and a device without a player is then welcomed.</summary>
    [Fact]
    public void WhoHasACodeAtTheStartIsAskedForItAndForNothingElse()
    {
        using var rig = new GameRig(new() { MeetsWelcome = true, Start = false });
        rig.Launch(wait: false);
        rig.Tap("accept");
        rig.WaitUntilLoaded();
        Link(rig, "milo");
        var player = rig.UserId;
        var code = rig.Server.Command("account-code", player).Split('\n')[0];
        rig.Relaunch(wait: false);
        rig.Tap("login-code");
        rig.WaitFor(GooglePlusMigrationPopupController.SceneName);
        rig.Run(3);
        Assert.Equal(GooglePlusMigrationPopupController.SceneName, rig.Scene);
        Keyboard.Type(code[..12]);
        rig.Open("NewsPopup");
        rig.Back();
        rig.Run(3);
        Assert.Equal(GooglePlusMigrationPopupController.SceneName, rig.Scene);
        rig.Click("code");
        Keyboard.Type(code[12..]);
        rig.Press(Key.Enter);
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == player, within: 30);
    }

    [Fact]
    public void ACodeBringsAPlayerBackWhoThenMakesANewLogin()
    {
        using var rig = new GameRig();
        var lost = rig.Server.NewRobot(coins: 4321).Id;
        rig.OnServer(player => player.Server.Player(lost).Data.Set("matchTutorialDone", true));
        var code = rig.Server.Command("account-code", lost).Split('\n')[0];

        rig.Open(GooglePlusMigrationPopupController.SceneName);
        rig.Type("code", "WRONG");
        rig.Click("enter");
        rig.Run(3);
        Assert.Equal(GooglePlusMigrationPopupController.SceneName, rig.Scene);
        rig.Type("code", code.ToLowerInvariant());
        rig.Click("enter");
        rig.WaitForRestart();
        Assert.Equal(lost, rig.UserId);
        rig.Relaunch();
        Assert.Equal(lost, rig.UserId);
        Assert.DoesNotContain(rig.Logged, line => line.Contains(code, StringComparison.OrdinalIgnoreCase));

        Link(rig, "back.again");
        Assert.Equal((lost, SocialNetwork.Facebook), (rig.UserId, ServiceLocator.RuzuraDeze!.SocialNetwork));

        // A second device that remembers the code goes on as its own guest.
        DefaultAuthenticationProvider.LastAuthenticationData = new("HarbinetId", [code]);
        rig.Relaunch();
        Assert.NotEqual(lost, rig.UserId);
    }

    /// <summary>Nothing else leads there, and the code may have been thrown away.</summary>
    [Fact]
    public void WhoHasComeByACodeIsThereAgainWhenSomebodyElseHasSignedOut()
    {
        using var rig = new GameRig();
        var (coded, sister) = (rig.Server.NewRobot().Id, rig.Server.NewRobot());
        sister.Call(AccountCall.Link, new Identity(Identity.Login, NewLogin(rig, "milo")));
        rig.Open(GooglePlusMigrationPopupController.SceneName);
        rig.Type("code", rig.Server.Command("account-code", coded).Split('\n')[0]);
        rig.Click("enter");
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == coded);
        rig.Open("SettingsPanel");
        rig.Click("account_tab".GetLocalization());
        Assert.Equal("account_has_code".GetLocalization(), rig.Find("state").GetComponent<TextLabel>()!.Text);

        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == sister.Id);
        rig.Settle();
        SignOut(rig);
        Assert.Equal(coded, rig.UserId);

        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == sister.Id);
        // Her login has ended, so the start asks for it. She isn't there.
        rig.Relaunch(() => rig.Server.Command("account-code", sister.Id), wait: false);
        rig.RunUntil(() => rig.Shows("login-name"));
        SceneManager.FindComponent<LoginSheet>()!.Cancel();
        rig.WaitUntilLoaded();
        Assert.Equal(coded, rig.UserId);

        // Somebody else's code, which is typed twice, and which the next one ends.
        var brother = rig.Server.NewRobot().Id;
        var code = rig.Server.Command("account-code", brother).Split('\n')[0];
        for (var time = 0; time < 2; time++)
        {
            ServiceLocator.SocialManager.Login(SocialNetwork.HarbinetID, code);
            rig.WaitForRestart();
        }

        rig.Relaunch(() => rig.Server.Command("account-code", brother));
        Assert.Equal(coded, rig.UserId);
    }

    [Fact]
    public void EachPlayerOfAMachineIsToldThatTheSeasonsCouponsEnd()
    {
        using var rig = new GameRig(new() { Player = static player => player.Wallet.Add("seasonCoupons", 3, "test") });
        var sister = rig.Server.NewRobot(coins: 5000);
        sister.Call(AccountCall.Link, new Identity(Identity.Login, NewLogin(rig, "milo")));
        rig.Server.Run(core =>
        {
            var player = core.Player(sister.Id);
            player.Wallet.Add("seasonCoupons", 3, "test");
            player.Data.Set("matchTutorialDone", true);
            player.Data.Set(Server.Home.FirstSteps.Key, "[]");
            player.Record<Server.Store.PurchaseCounts>().counts["starterPack"] = new(bought: 1, ends: null, repeat: null);
        });
        var end = DateTime.Parse(rig.OnServer(static player => player.Data.Text("couponNextResetDate")).Trim('"'), null,
            System.Globalization.DateTimeStyles.RoundtripKind);
        rig.Relaunch(() => rig.Server.Advance(end.AddDays(-2) - rig.Server.Now));
        rig.WaitFor("SeasonEndingPopup");
        rig.Back();

        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => rig.IsLoaded && rig.UserId == sister.Id);
        rig.WaitFor("SeasonEndingPopup");
    }

    [Fact]
    public void WhatWasPaidForAndWhatIsStillToBeToldStayWithTheirPlayerThroughASwitch()
    {
        using var rig = new GameRig(new() { Coins = 1000 });
        Link(rig, "milo");
        var player = rig.UserId;
        var isRefused = true;
        rig.Server.Run(core => core.Events.Add<Calling>(call =>
        {
            if (isRefused && call.Name == "Purchasing_CompletePurchase")
                throw new CallFailed("Not now.");
        }, 0));
        rig.OpenStore(SectionType.COINS);
        rig.Click("buy coins1");
        rig.Tap("confirm");
        rig.Run(3);
        rig.Line.Intercept = static call => call.Path.EndsWith("/events", StringComparison.Ordinal) ? new WebReply(503, []) : null;
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith("from milo", "proof"));
        rig.Run(3);
        isRefused = false;

        SignOut(rig);
        rig.Line.Intercept = null;
        rig.Run(20, 0.1);
        Assert.Equal((0, 1000), (ServiceLocator.RuzuraDeze!.Coins, rig.Server.Run(core => core.Player(player).Wallet.Balance("coins"))));
        var told = Assert.Single(rig.Server.Run(static core =>
            core.Feature<EventCollector>().Lines().Where(static line => line.Contains("from milo")).ToArray()));
        Assert.Contains(player, told);
        Assert.DoesNotContain(rig.UserId, told);

        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: false);
        rig.WaitForRestart();
        rig.Run(5, 0.1);
        var coins = 1000 + rig.Server.Amount("store", "coins1", "coins");
        Assert.Equal((player, coins), (rig.UserId, rig.OnServer(static it => it.Wallet.Balance("coins"))));
    }

    [Fact]
    public void TheQuestionAboutALoginStillHoldsAfterAnotherPopupHasCoveredIt()
    {
        using var rig = new GameRig();
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: true);
        rig.WaitFor(UserLogoutPopupUI.SceneName);
        rig.Open("HomeOfferPopup", new global::Zivazo.StoreV2.HomeOfferSceneContext(
            Services.Get<Sorvel.Purchasing.ISorvelPurchasing>().GetContainerCached("welcomeOffer")));
        rig.Back();
        Assert.Equal(UserLogoutPopupUI.SceneName, rig.Scene);
        rig.Click("confirm");
        rig.RunUntil(() => !rig.IsLoaded, within: 10);
    }

    [Fact]
    public void ALoginThatCouldNotBeTakenIsGivenUpByCancel()
    {
        using var rig = new GameRig();
        rig.Server.Run(static core => core.Events.Add<Calling>(static call =>
        {
            if (call.Name == "Account_Link")
                throw new InvalidOperationException("broken");
        }, 0));
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: true);
        rig.WaitFor(UserLogoutPopupUI.SceneName);
        rig.Click("confirm");
        rig.Run(1);
        Assert.True(BlackOverlayLoadingComponent.IsHeld, "A press on cancel would come too late.");
        rig.RunUntil(static () => !BlackOverlayLoadingComponent.IsHeld);
        rig.Tap("cancel");
        rig.WaitFor("HomePanel");

        // The next one begins with an empty sheet.
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.RunUntil(() => rig.Shows("login-name"), within: 3);
    }

    /// <returns>The token that stands for the login.</returns>
    static string NewLogin(GameRig rig, string name)
    {
        var reply = rig.Server.Connect().Request(WebCall.Post(LoginPath.Create, RecordJson.Write(new LoginRequest(name, Password))));
        for (; !reply.IsCompleted; Thread.Sleep(5))
            rig.Server.Pump();
        return RecordJson.Read<LoginGrant>(reply.Result.Text).token;
    }

    static void Link(GameRig rig, string name)
    {
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet(name, Password, isNew: true);
        rig.WaitFor(UserLogoutPopupUI.SceneName);
        rig.Click("confirm");
        rig.WaitForRestart();
    }

    static void SignOut(GameRig rig)
    {
        rig.Open(UserLogoutPopupUI.SceneName, new ChangeUserPopupContext(ChangeUserPopupType.Logout, SocialNetwork.Facebook));
        rig.Click("confirm");
        Assert.False(rig.CanClick(rig.Find("cancel")));
        rig.WaitForRestart();
    }
}
