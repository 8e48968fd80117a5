using Harbinet.Competition;
using Harbinet.DataModel.Implementation;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Players;
using Harbinet.Sorvel;
using Zivazo;

namespace Harbinet.Tests.Players;

public sealed class PlayerRecordTests
{
    [Theory]
    [InlineData("abc def", "ABC D.")]
    [InlineData("ab cd ef gh", "AB CD E.")]
    [InlineData("abc ", "ABC .")]
    [InlineData("abcdefghijklmnopqrstuvwxy", "ABCDEFGHIJKLMNOPQRST.")]
    [InlineData("zoé 😀x", "ZOÉ 😀.")]
    [InlineData("Işık", "IŞIK")]
    [InlineData("abcdefghijklmnopqrs😀😀", "ABCDEFGHIJKLMNOPQRS😀.")]
    [InlineData(null, "")]
    public void NamesAreShownInCapitalsAndCutAtWholeCharacters(string? name, string shown) =>
        Assert.Equal(shown, RuzuraDeze.FormatUserName(name));

    [Theory]
    [InlineData("""{"club":"c1","club.id":"7"}""", true, """{"club":{"_baseValue":"c1","id":"7"}}""")]
    [InlineData("""{"club.id":"7","club":"c1"}""", true, """{"club":{"id":"7","_baseValue":"c1"}}""")]
    [InlineData("""{"acct.name":"Zo\u00E9 \"Z\"","user.club.id":7,"alone":1}""", false, """{"name":"Zoé \"Z\"","club":{"id":7}}""")]
    public void DottedKeysUnfold(string flat, bool includeFirstLevel, string nested) =>
        Assert.Equal(nested, SorvelJsonUtility.ToNestedJson(flat, includeFirstLevel));

    [Fact]
    public void AReadChangesWhatItNamesAndTellsOfRanksThatMoved()
    {
        var user = new RuzuraDeze();
        Assert.Equal(-1, user.Division);
        RecordJson.ReadInto("""{"division":3,"tokens":7,"fri":["a"],"stat":{"total":{"matchesPlayed":8,"matchesWon":3}}}""", user);
        var (changes, reads) = (new List<(int, int, int)>(), 0);
        user.divisionHasChanged += (now, before, direction) => changes.Add((now, before, direction));
        user.gradeHasChanged += (_, _, _) => Assert.Fail("The grade has stayed.");
        user.OnUserDeserialized += (_, _) => reads++;

        foreach (var json in (string[])["""{"division":2,"stat.total.capots":-5}""", """{"division":"2","shortEventWinStreak":"4"}"""])
            SorvelJsonUtility.FromJsonOverwrite(json, user, includeFirstLevel: true);
        RecordJson.ReadInto(
            """{"friD":[{"operation":"add","value":"b"},{"operation":"remove","value":"a"},{"operation":"move","value":"c"}]}""", user);
        RecordJson.ReadInto("{}", user);

        Assert.Equal([(2, 3, -1)], changes);
        Assert.Equal(["b"], user.Friends);
        Assert.Equal((4, 0, 7, 4, 0), (reads, user.Grade, user.Tokens, user.CoinsEventWinStreak, user.Statistics.Total.Capots));
        Assert.Equal((8, 37.5f), (user.GetStatByID("Total", "MatchesPlayed"), user.GetStatByID("Total", "MatchWonPercentage")));
    }

    [Theory]
    [InlineData("2027-07-01T12:00:00.0000000Z", "2027-07-01 12:00")]
    [InlineData("2027-07-01T14:00:00.0000000+02:00", "2027-07-01 12:00")]
    [InlineData("2023-05-07", "2023-05-07 00:00")]
    [InlineData(" ", "2000-01-01 00:00")]
    [InlineData("soon", "0001-01-01 00:00")]
    public void DatesAreReadInUniversalTime(string text, string date) =>
        Assert.Equal(date, RuzuraDeze.ConvertDateToString(RuzuraDeze.ParseStringToDate(text), "yyyy-MM-dd HH:mm"));

    [Fact]
    public void AProfileSurvivesSocialIdsThatAreNoJson()
    {
        using var errors = new LoggedErrors();
        RuzuraDeze Profile(string social) =>
            new RuzuraDeze().FillFromUserData("u",
                SearchUserData.Unfold(RecordJson.Write(new Dictionary<string, object> { ["user.social"] = social, ["user.coins"] = 5 })));

        var linked = Profile("""{"FBL":"l","AP":"a"}""");
        var broken = Profile("{");

        Assert.Equal(
            (SocialNetwork.FacebookLimited, SocialNetwork.SignInWithApple), (linked.SocialNetwork, linked.SocialNetworks!.SocialNetwork));
        Assert.Equal((null, 5, 1), (broken.SocialNetwork, broken.Coins, broken.Division));
        Assert.Single(errors.Texts);
    }

    [Fact]
    public void GuestsHaveTheSameInventedFiguresEverywhere()
    {
        var guest = new RuzuraDeze { UserId = "bot-3", Username = "abc", Grade = 3 };

        Assert.Equal(new ProfileFigures(52.919998f, 134, false, 56, 4, 34), ProfileFigures.OfOwnProfile(guest, StatsPeriod.Total));
        Assert.Equal((134, 271),
            (ProfileFigures.OfOtherProfile(guest, StatsPeriod.Monthly).Played,
                ProfileFigures.OfOtherProfile(guest, StatsPeriod.Total).Played));
    }

    [Fact]
    public void GradesAreClampedAndAGapIsAnError()
    {
        using var stage = new HeadlessStage(540, 960);
        ServiceLocator.MainConfig.userGrades =
            [new()
            {
                ConfigName = "default",
                leaguesPerEdition = [new() { leagues = [new() { id = 0 }, new() { id = 1 }, new() { id = 3 }] }]
            }];
        var grades = ServiceLocator.IRankingsConfig;

        Assert.Equal((0, 3), (grades.GetRank(-3).ID, grades.GetRank(9).ID));
        Assert.StartsWith("Cannot find divisionId: 2", Assert.Throws<ArgumentException>(() => grades.GetRank(2)).Message);
        Assert.Equal<Enum>(
            [GradeMaterial.Novice, GradeMaterial.Epic, GradeMaterial.Beginner],
            [grades.ConvertRankToMaterial(0), grades.ConvertRankToMaterial(12), grades.GetRankingGraphics(9).Rank]);
    }

    [Fact]
    public void AchievementsListTheNextStepOfEachStatisticBeforeTheCompletedOnes()
    {
        var user = new RuzuraDeze { Statistics = { Total = { MatchesPlayed = 12, Capots = 7 } } };
        user.Achievements.list =
        [
            Step("matches.100", "MatchesPlayed"), Step("matches.10", "MatchesPlayed"), Step("matches.50", "MatchesPlayed"),
            Step("capot.8", "Capots"), Step("theme.1", "BuyTheme"), Step("never.0", "MatchesWon"),
        ];

        Assert.Equal(["capot.8", "matches.50", "never.0", "matches.10"], MyProfileUI.OrderedAchievements(user).Select(static it => it.ID));

        static ZivazoAchievement Step(string id, string statistic) =>
            new() { id = id, statTime = "Total", statisticKey = statistic, threshold = int.Parse(id.Split('.')[1]) };
    }
}
