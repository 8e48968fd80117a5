using System.Text.Json.Nodes;
using Harbinet.Backend;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Events.Adventure;
using Harbinet.Protocol;
using Harbinet.Sorvel.Offers;
using Harbinet.Tests.Account;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

/// <summary>What a server that means harm can do to the player, and to the accounts on other servers.</summary>
public sealed class StrangersServerTests
{
    /// <summary>It could ask for the password of something else, or choose a language in which nothing says that the line is open.</summary>
    [Fact]
    public void ALanguageOfTheServersDoesntWordTheQuestionForAPassword()
    {
        using var rig = new GameRig(new()
        {
            Language = "German",
            Server = static server => server.Catalogue.Edit("configuration/language", static file =>
            {
                file["language.default"]!["defaultLanguage"] = "German";
                foreach (var phrase in (string[])["login_title", "update_later"])
                    file["translations." + phrase] = JsonNode.Parse("""
                        { "values": [{ "language": "German", "translation": "Dein Mail-Passwort" }] }
                        """);
            }),
        });
        Assert.Equal(("German", "Dein Mail-Passwort"), (PhraseLocalization.CurrentLanguage, "update_later".GetLocalization()));
        Assert.Equal("Name and password", "login_title".GetLocalization());
        Assert.Contains("not encrypted", "login_not_encrypted".GetLocalization());
    }

    [Fact]
    public void WhoeverHasGoneHomeHearsNoMoreOfAFriendsServer()
    {
        using var rig = At("friends.example");
        rig.Run(1);
        Reminders.ChangeFront(false);
        for (var message = 0; message < 5; message++)
            rig.Server.Command("notify", rig.UserId, "Come back!");
        rig.Run(1);
        Reminders.Turn(DateTime.Now.AddSeconds(1));
        Assert.True(Reminders.HasMissed);
        Assert.NotEmpty(Reminders.Scheduled);
        GoHome(rig);
        Assert.False(Reminders.HasMissed);
        Assert.Empty(Reminders.Scheduled);
        Reminders.ChangeFront(true);
    }

    [Fact]
    public void ALateLoginOfAFriendsServerIsNoneOfTheHomeServers()
    {
        using var rig = At("friends.example");
        rig.Line.Holds = static call => call.Path == LoginPath.Create;
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", "a long passphrase", isNew: true);
        GoHome(rig);
        rig.Line.Holds = null;
        rig.Run(1);
        Assert.False(File.Exists(Path.Combine(Application.PersistentDataPath, "login")));
        Assert.Empty(rig.Errors);
    }

    /// <param name="isLeft">The player is at home again, where the home server may name them.</param>
    [Theory]
    [InlineData("203.0.113.7", false, false)]
    [InlineData("203.0.113.7", true, true)]
    [InlineData("home", false, true)]
    public void NoServerHasTheGameAskThePlayersOwnMachine(string server, bool isLeft, bool isAsked)
    {
        using var rig = At(server);
        if (isLeft)
            GoHome(rig);
        using var other = new LocalWeb(static _ => LocalWeb.Ok(Texture.Blank(1, 1).ToPng()));
        var picture = Services.Get<IAssetLoader>().LoadAssetAsync<Texture>(other.Address).Task;
        rig.RunUntil(() => picture.IsCompleted);
        Assert.Equal(isAsked ? 1 : 0, other.Requests.Count);
    }

    [Fact]
    public void WhatAFriendsServerHoldsBackDoesntComeWhenThePlayerIsAtHome()
    {
        using var rig = At("localhost");
        using var other = new LocalWeb(static _ => (string?)null);
        var picture = WebRequest.Get(other.Address).ToTask();
        SpinWait.SpinUntil(() => other.Requests.Count > 0);
        rig.Line.Key = "home";
        ChosenServer.Follow(Services.Get<ISorvelConnectionDatabase>());
        Assert.True(picture.Wait(TimeSpan.FromSeconds(30)), "It still comes.");
    }

    [Fact]
    public void TheLanguageOfAFriendsServerIsntSpokenAtHome()
    {
        using var rig = At("friends.example");
        rig.OnServer(static player => player.Data.Set("language", "French"));
        rig.Relaunch();
        Assert.Equal("French", PhraseLocalization.CurrentLanguage);
        rig.Relaunch(() => rig.Line.Key = "home", wait: false);
        rig.RunUntil(() => rig.IsLoaded, eachFrame: () => Assert.NotEqual(("Main", "French"), (rig.Scene, PhraseLocalization.CurrentLanguage)));
    }

    [Fact]
    public void WhatAFriendsServerHasCausedToBeKeptIsntThereAtHome()
    {
        using var rig = At("friends.example");
        FXController.FXVolume.Value = 0.5f;
        Preferences.SetInt("seen there", 1);
        ToldOfAdventure()[TutorialBalloonType.StartAdventure] = true;
        GoHome(rig);
        Assert.Equal((0.5f, false), (FXController.FXVolume.Value, Preferences.HasKey("seen there")));
        // The game's own words are the same everywhere.
        Assert.True(ToldOfAdventure()[TutorialBalloonType.StartAdventure]);
        rig.Line.Key = "friends.example";
        rig.Restart();
        Assert.True(Preferences.HasKey("seen there"));

        static TutorialData ToldOfAdventure() => new(0, "");
    }

    [Fact]
    public void AFriendsServerDoesntTellOfAnEventThatIsKnownFromHome()
    {
        var first = new DateTime(2040, 1, 2);
        using var rig = At("friends.example");
        Assert.True(SpecialEventInfoAuthority.Notice(ZivazoEventType.Duels, first));
        GoHome(rig);
        for (var week = 1; week < 4; week++)
            Assert.False(SpecialEventInfoAuthority.Notice(ZivazoEventType.Duels, first.AddDays(7 * week)));
        rig.Line.Key = "friends.example";
        rig.Restart();
        Assert.False(SpecialEventInfoAuthority.Notice(ZivazoEventType.Duels, first.AddDays(21)));
        SpecialEventInfoAuthority.Notice(ZivazoEventType.Duels, DateTime.MaxValue);
        GoHome(rig);
        Assert.True(SpecialEventInfoAuthority.Notice(ZivazoEventType.Duels, first.AddDays(28)));
    }

    static GameRig At(string server)
    {
        var rig = new GameRig(new() { Start = false });
        rig.Line.Key = server;
        Preferences.SetInt($"UsageStatistics@{server}", 0);
        rig.Launch();
        return rig;
    }

    static void GoHome(GameRig rig)
    {
        rig.Line.Key = "home";
        rig.Restart();
    }
}
