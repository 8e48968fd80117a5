using System.Text.Json.Nodes;
using Harbinet.Account;
using Harbinet.Ads;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

/// <summary>The real game on its way to the first screen.</summary>
public sealed class StartupTests
{
    const string Home = "HomePanel";

    [Fact]
    public void ASecondStartFindsThePlayerAndDownloadsNothingAgain()
    {
        using var rig = new GameRig(new() { Coins = 9007199254740993 });
        var player = rig.UserId;
        List<string> asked = [];
        rig.Line.Intercept = call => Note(call.Path);
        rig.Line.Copies = message => Note(message.Name) is null ? 1 : 0;
        rig.Relaunch();

        Assert.Equal((Home, player, 9007199254740993), (rig.Scene, rig.UserId, ServiceLocator.RuzuraDeze!.Coins));
        Assert.DoesNotContain("readConfigObjects", asked);
        Assert.All(asked.Where(static path => path.StartsWith("/packs")), static path => Assert.EndsWith("/manifest", path));
        Assert.True(ServiceLocator.SeasonBundle.IsServerBundle);
        Assert.Empty(rig.Errors);

        WebReply? Note(string what)
        {
            asked.Add(what);
            return null;
        }
    }

    /// <summary>Frame by frame through the whole loading, since each step waits for the server in a way of its own.</summary>
    [Fact]
    public void WheneverTheServerStopsThePlayerIsToldAndComesBack()
    {
        for (var (frames, wasLoaded) = (0, false); !wasLoaded; frames++)
        {
            using var rig = new GameRig(new() { Start = false, Size = (540, 960) });
            rig.Launch(wait: false);
            rig.Run(frames / 30.0, 1 / 30.0);
            wasLoaded = rig.IsLoaded;
            rig.Server.Stop();
            rig.RunUntil(() => rig.Shows("retry") || ConnectionLostComponent.IsShown, within: 20, frame: 0.1);
            rig.Server.Start();
            rig.Run(0.5);
            if (rig.Shows("retry"))
                rig.Click("retry");
            rig.RunUntil(() => rig.IsLoaded && !ConnectionLostComponent.IsShown, within: 10);
            Assert.Equal(Home, rig.Scene);
        }
    }

    [Fact]
    public void WhoeverFindsTheFriendsServerOffCanPlayAtHomeUntilTheNextStart()
    {
        const string Invitation = "zivazo://invite?referrer_id=a1";
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Key = "cards.example";
        rig.Server.Stop();
        Application.LaunchLink = Invitation;
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Find("alone").GetComponent<Button>()!.OnClick.Invoke();
        Assert.Equal(("cards.example", Invitation), (ChosenServer.Address, ReferralLinkChecker.Kept));

        // The restart does this in its first frames, and would start a home server.
        ChosenServer.Follow(new SorvelConnectionDatabase());
        Assert.Equal((null, ""), (ChosenServer.Address, ReferralLinkChecker.Kept));

        ChosenServer.Line = rig.Line;
        Assert.Equal(("cards.example", Invitation), (ChosenServer.Address, ReferralLinkChecker.Kept));
    }

    [Fact]
    public void AHomeServerThatDoesNotAnswerIsNoLostConnectionAndCannotBeLeft()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Server.Stop();
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"));
        Assert.False(rig.Shows("alone"));
        Assert.Equal("loading_error_explained".GetLocalization(), rig.TextOf("title"));
    }

    /// <summary>The line itself holds, so nothing else begins anew.</summary>
    [Theory]
    [InlineData("Ban_GetData")]
    [InlineData(PresenceOps.Follow)]
    public void AStartAsksAgainWhatWasNotAnswered(string question)
    {
        using var rig = new GameRig(new() { Start = false });
        var isLost = false;
        rig.Line.Copies = message => !isLost && (isLost = message.Kind == EnvelopeKind.Answer && message.Name == question) ? 0 : 1;
        rig.Launch();
        Assert.True(isLost);
    }

    [Fact]
    public void AStartGoesOnWithoutTheVideoTickets()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Copies = static message => message.Name == SkipTicketCall.GetData ? 0 : 1;
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.IsLoaded, within: 15);
    }

    static bool IsLoading() => SceneManager.FindComponent<StartLoadingOperation>() is not null;

    [Fact]
    public void TheHomeServersOwnWordsReachThePlayerWhoIsShownTheLogForWantOfASupport()
    {
        const string reason = "The disk is full.";
        using var rig = new GameRig(new() { Start = false });
        rig.Launch(wait: false);
        rig.RunUntil(IsLoading);
        var root = SceneManager.FindComponent<StartLoadingOperation>()!;
        rig.Line.IsDown = true;
        root.onErrorEvent.Invoke(new(null, new ServerUnreachableException(reason) { IsExplained = true }));
        rig.Run(1);
        Assert.Equal(reason, rig.TextOf("description"));
        rig.Click("contact");
        Assert.Contains(Application.PersistentDataPath, rig.TextOf("description"));
        Assert.Empty(rig.Opened);
    }

    [Fact]
    public void TheServersSupportCanBeWrittenToWhileItIsDown()
    {
        using var rig = new GameRig(new() { Server = static server => server.Settings.links.supportMail = "help@cards.example" });
        rig.Relaunch(() => rig.Server.Stop(), wait: false);
        rig.RunUntil(() => rig.Shows("contact"), frame: 0.1);
        rig.Tap("contact");
        Assert.Matches(@"^mailto:help@cards\.example\?subject=[^&]*no%20UserId[^&]*&body=[^&]+$", Assert.Single(rig.Opened).AbsoluteUri);

        // Without a mail program the player needs the address.
        Application.Browser = static _ => throw new System.ComponentModel.Win32Exception();
        rig.Click("contact");
        rig.Run(0.5);
        Assert.Contains("help@cards.example", SceneManager.FindComponent<ToastV2>()!.GetComponentInChildren<TextLabel>()!.Text);
    }

    [Theory]
    [InlineData("version")]
    [InlineData("popups")]
    public void MaintenanceHoldsTheGameUntilItsTimeIsOver(string source)
    {
        var end = LocalServer.DefaultStart.AddSeconds(40).ToString("O");
        using var rig = Unstarted(source, json =>
        {
            if (source == "version")
                json["maintenance"] = JsonNode.Parse(
                    $$"""{ "isActive": true, "descriptionKey": "maintenance_description", "hasTimer": true, "endDate": "{{end}}" }""");
            else
                json["Maintenance_PreOpenApp"] = JsonNode.Parse(
                    $$"""[{ "name": "m", "text": "Soon", "endDate": "{{end}}", "active": { "from": "2020-01-01", "to": "{{end}}" } }]""");
        });
        rig.WaitFor("MaintenancePopup");
        rig.Back();
        rig.Run(30, 0.2);
        Assert.Equal("MaintenancePopup", rig.Scene);
        rig.WaitFor(Home, within: 15);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoeverFindsTheFriendsServerInMaintenanceCanPlayAtHome()
    {
        using var rig = Unstarted("version", static json => json["maintenance"]!["isActive"] = true);
        rig.Line.Key = "cards.example";
        rig.WaitFor("MaintenancePopup");
        Assert.True(rig.Shows("alone"));
    }

    [Fact]
    public void AWarningOverTheLoadingScreenOutlastsIt()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Launch(wait: false);
        rig.RunUntil(IsLoading);
        ServiceLocator.NavigationSystem.EnqueueNavigation("WarningPopup",
            new WarningPopupDataContext { descriptionKey = "connection_stolen_description" });
        rig.WaitUntilLoaded();
        rig.Run(1);
        Assert.Equal("WarningPopup", rig.Scene);
        Assert.True(rig.Shows("beside"));
    }

    [Theory]
    [InlineData("required", "https://cards.example/new", false)]
    [InlineData("required", "", false)]
    [InlineData("recommended", "https://cards.example/new", true)]
    [InlineData("recommended", "", true)]
    public void AnUpdateLeadsToTheServersPageIfItHasOneAndCanBePutOffUnlessRequired(string kind, string page, bool mayGoOn)
    {
        using var rig = Unstarted("version", json => json[kind]!["version"] = "99.0", page);
        rig.Run(40, 0.1);
        if (rig.Shows("update-app"))
            rig.Click("update-app");
        Assert.Equal(page, rig.Opened.SingleOrDefault()?.AbsoluteUri ?? "");
        Assert.Equal(page == "", rig.TextOf("description").Contains("whoever runs", StringComparison.OrdinalIgnoreCase));
        Assert.Equal((false, mayGoOn), (rig.IsLoaded, rig.Shows("continue")));
        if (mayGoOn)
        {
            rig.Click("continue");
            rig.WaitFor(Home);
        }

        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("French", "", "French")]
    [InlineData("German", "", "English")]
    [InlineData("English", "French", "French")]
    [InlineData("French", "Klingon", "French")]
    public void TheLanguageIsTheAccountsThenTheDevicesThenTheDefault(string device, string account, string expected)
    {
        using var rig = new GameRig(new() { Language = device, Player = player => player.Data.Set("language", account) });
        Assert.Equal(expected, PhraseLocalization.CurrentLanguage);
        rig.Relaunch(() => rig.Server.Stop(), wait: false);
        rig.Run(0.1);
        Assert.Equal(expected, PhraseLocalization.CurrentLanguage);
    }

    [Fact]
    public void ADeviceWhoseLanguageHasNoTextsIsAddressedInOneLanguage()
    {
        using var rig = new GameRig(new() { Language = "German", Start = false });
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.IsLoaded, eachFrame: static () => Assert.NotEqual("French", PhraseLocalization.CurrentLanguage));
    }

    [Fact]
    public void PlayerDataIsSentAgainOnlyAfterAFailure()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Intercept = static call =>
            call.Text.Contains("timezone", StringComparison.OrdinalIgnoreCase) ? WebReply.Failure(CallFailure.BadRequest, "No") : null;
        rig.Launch();
        rig.Line.Intercept = null;
        rig.Relaunch();
        rig.Relaunch();
        Assert.Equal(2, rig.Logged.Count(static line => line.StartsWith("[CLOUD MESSAGES] Sending")));
    }

    static GameRig Unstarted(string file, Action<JsonNode> edit, string downloadPage = "")
    {
        var rig = new GameRig(new()
        {
            Start = false,
            Server = server =>
            {
                server.Catalogue.Edit(file, edit);
                server.Settings.links.downloadPage = downloadPage;
            },
        });
        rig.Launch(wait: false);
        return rig;
    }
}
