using System.Text;
using Harbinet.Account;
using Harbinet.Engine;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

public sealed class TermsTests
{
    static string Title => SceneManager.FindComponent<TermsAndConditionsPopup>()!.title.Text;

    static GameRig NewRig(string server = "home")
    {
        var rig = new GameRig(new() { MeetsWelcome = true, Start = false });
        rig.Line.Key = server;
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("accept"));
        return rig;
    }

    static long Count(GameRig rig, FormattableString query) => rig.Server.Run(core => core.Database.First<long>(query));

    [Fact]
    public void TheTermsAreAcceptedOnceAndNobodyExistsBefore()
    {
        using var rig = NewRig();
        // The words are there as soon as the button can be pressed.
        Assert.Equal("Welcome!", Title);
        rig.Run(60, 0.1);
        Assert.Equal((0, 0), (Count(rig, $"select count(*) from accounts"), Count(rig, $"select count(*) from events")));
        rig.Click("accept");
        rig.WaitUntilLoaded();
        rig.Relaunch();

        // A restored backup has lost the acceptance, and the texts are the same.
        rig.Relaunch(() => rig.Server.Run(core => core.Database.Execute($"delete from consents")));
        Assert.Equal(1, Count(rig, $"select count(*) from consents"));

        // A new version asks again.
        rig.Relaunch(() =>
        {
            rig.Server.Run(core => core.Database.Execute($"update consents set privacy = '0'"));
            new TermsAndConditions.PersistentSettings(LegalReader.NewSettings("").preferencesKey).Keep("#version-1", "#version-0");
        }, wait: false);
        rig.RunUntil(() => rig.Shows("accept"));
        rig.Run(1);
        Assert.Equal("New terms", Title);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ALanguageThatAServerAddsLeavesTermsAndSettings()
    {
        using var rig = NewRig();
        ServiceLocator.PhraseLocalization!.AddServersTexts([("home", [new() { language = "Breton", translation = "Degemer" }])]);
        rig.Click("accept");
        rig.WaitUntilLoaded();
        rig.Open("SettingsPanel");
        Assert.Empty(rig.Errors);
    }

    /// <summary>A page of megabytes would take minutes to set, and the player could only kill the game.</summary>
    [Theory]
    [InlineData(1_000, "the end")]
    [InlineData(1_000_000, null)]
    public void LongTermsAreReadToTheirEndAndEndlessOnesNotAtAll(int paragraphs, string? last)
    {
        using var rig = NewRig();
        var page = string.Concat(Enumerable.Repeat("<p>Whoever plays accepts this.</p>", paragraphs)) + "<p>the end</p>";
        WebRequest.OwnServer = (_, _) =>
            Task.FromResult(new WebRequest.Reply(200, Encoding.UTF8.GetBytes(page), new Dictionary<string, string>()));
        LegalReader.Open("/legal/terms");
        var texts = rig.Active<TextLabel>().ToHashSet();
        rig.RunUntil(() => rig.Active<TextLabel>().Any(label => !texts.Contains(label)));
        Assert.Equal(last ?? "legal_unreadable".GetLocalization(), rig.Active<TextLabel>().Last(label => !texts.Contains(label)).Text);
    }

    /// <summary>What the player has accepted is told to the server at the next start, unless the texts are others by then.</summary>
    [Fact]
    public void AnAcceptanceThatGotLostIsSentAgainWithoutAQuestion()
    {
        using var rig = NewRig();
        rig.Server.Stop();
        rig.Click("accept");
        rig.Run(8, 0.1);
        rig.Kill();
        rig.Server.Start();
        rig.Launch();
        Assert.Equal(1, Count(rig, $"select count(*) from consents"));
    }

    /// <summary>The check at the start may have gone without an answer.</summary>
    [Fact]
    public void BothDocumentsAreFoundWithoutAWordFromTheServer()
    {
        using var rig = new GameRig(new() { Start = false });
        foreach (var language in LegalReader.NewSettings("").translations)
        {
            var (terms, policy) = LegalReader.AddressesOr(language);
            var replies = Array.ConvertAll([terms, policy], address => rig.Server.Connect().Request(new("GET", address)));
            rig.Server.RunUntil(() => Array.TrueForAll(replies, static reply => reply.IsCompleted));
            Assert.All(replies, static reply => Assert.Equal(200, reply.Result.Status));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnotherPersonsServerLearnsNothingBeforeAndOnlyWhatIsAllowedAfterTheChoice(bool isAllowed)
    {
        using var rig = NewRig("cards.example.org");
        rig.Click("accept");
        rig.RunUntil(() => rig.Shows("save"));
        rig.Run(70, 0.1);
        Assert.Equal(0, Count(rig, $"select count(*) from events"));
        if (isAllowed)
            rig.Click("consent_statistics");
        rig.Click("save");
        rig.WaitUntilLoaded();
        rig.Run(5, 0.1);
        rig.Open("SettingsPanel");
        rig.Run(20, 0.1);
        Assert.Equal(isAllowed, Count(rig, $"select count(*) from events") > 0);

        rig.Relaunch();
        rig.Run(5, 0.1);
        Assert.False(SceneManager.FindObject("save") is not null && rig.Shows("save"));

        // An earlier game doesn't read what lies in the server's folder, and asks nothing again either.
        var kept = Path.Combine(ChosenServer.DataFolder, "preferences.jsonl");
        rig.Relaunch(() => File.Delete(kept));
        Assert.False(SceneManager.FindObject("save") is not null && rig.Shows("save"));
    }
}
