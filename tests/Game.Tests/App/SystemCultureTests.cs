using System.Globalization;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Robots;
using Harbinet.Social;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

/// <summary>Systems that write capitals, years, decimals or minus signs in a way of their own.</summary>
public sealed class SystemCultureTests : IDisposable
{
    readonly (CultureInfo Thread, CultureInfo? All) before = (CultureInfo.CurrentCulture, CultureInfo.DefaultThreadCurrentCulture);

    public void Dispose() => (CultureInfo.CurrentCulture, CultureInfo.DefaultThreadCurrentCulture) = before;

    static RuzuraDeze Find(GameRig rig, string typed)
    {
        rig.Open("FriendsPanel");
        rig.Click("find");
        rig.Run(0.5);
        List<RuzuraDeze>? found = null;
        SceneManager.FindComponent<FindFriendController>()!.FindPlayers(typed, players => found = players, null);
        rig.RunUntil(() => found is not null, within: 5);
        return Assert.Single(found!);
    }

    [Theory]
    [InlineData("tr-TR")]
    [InlineData("th-TH")]
    [InlineData("ar-SA")]
    [InlineData("fa-IR")]
    public void NamesNumbersAndDatesMeanWhatTheyMeanElsewhere(string system)
    {
        CultureInfo.CurrentCulture = new(system);
        using var rig = new GameRig();
        var iris = rig.Server.NewRobot();
        iris.Call("UserName_ChangeUserName", new { name = "Iris Willis" });
        Assert.Equal("IRIS W.", RuzuraDeze.FormatUserName(Find(rig, " IRIS W.").Username));

        Assert.Equal(-5, int.Parse($"{-5}", CultureInfo.InvariantCulture));
        Assert.Equal("2027-03-10", $"{rig.Server.Now:yyyy-MM-dd}");
        Assert.Equal(new(2027, 3, 10), DateRange.ParseStringToDate("2027-03-10 00:00"));
        Assert.Empty(rig.Differences());
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("English", "Invité")]
    [InlineData("French", "GUEST")]
    public void AGuestIsFoundByTheNameThatAGameInAnotherLanguageShows(string language, string guestWord)
    {
        using var rig = new GameRig(new() { Language = language });
        var guest = rig.Server.NewRobot();
        Assert.Equal(guest.Id, Find(rig, guest.Data["name"].Replace("$GUEST$", guestWord)).UserId);
    }

    [Fact]
    public void NewsThatWereReadStayReadWhenTheSystemChangesItsLanguage()
    {
        using var rig = new GameRig();
        var news = ServiceLocator.NewsDataGetter.ValidNews[0];
        CultureInfo.CurrentCulture = new("en-US");
        news.Seen = true;
        CultureInfo.CurrentCulture = new("fr-FR");
        Assert.True(news.Seen);
        // As the game wrote it before, with the date of the system's language.
        news.Seen = false;
        Preferences.SetInt($"{news.id}-{news.Start}{rig.UserId}", 2);
        Assert.Equal((true, 2), (news.Seen, news.Views));
    }
}
