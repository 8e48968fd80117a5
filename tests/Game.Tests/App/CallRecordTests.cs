using Harbinet.Competition;
using Harbinet.Foundation;
using Harbinet.Restaurant;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class CallRecordTests
{
    static readonly string Sender = $"{{\"appVersion\":\"{Engine.Application.Version}\",\"bundleID\":\"{Engine.Application.Identifier}\"";

    [Fact]
    public void ARequestWritesEveryFieldInItsOrderEvenUnset() => Assert.Equal(
        Sender + ""","name":"","description":"","logo":{"background":0,"shape":0,"symbol":0,"league":0},"minDivision":0,"isPublic":1}""",
        new Harbinet.Club.Club_CreateEventDataInput { IsPublic = 1 }.Json);

    [Fact]
    public void AnErrorWithANumberForAnIdIsReadInBothShapes()
    {
        var answer = new RpcAnswer("""{"error":{"id":12,"message":"No such recipe"},"foodPalace":{}}""")
            .Read<FP_ChangeRecipeEventDataOutput>();

        Assert.Equal((12, "12", false), (answer.FoodPalaceError!.Id, answer.Error!.id, answer.Error.isFatal));
        Assert.NotNull(answer.FoodPalace);
    }

    [Fact]
    public void AJoinsAnswerTravelsBackWithItsFieldsAndWithoutItsDictionary()
    {
        var joined = new RpcAnswer("""{"segment_id":"s","extra":1}""").Read<HorseRace_JoinEventDataOutput>();

        var segment = (Dictionary<string, object?>)RecordJson.ParseMap(new XR_RegisterRaceEventDataInput(joined).Json)["segment"]!;

        Assert.Equal((8, "s", 1L), (segment.Count, segment["segment_id"], joined["extra"]));
    }

    [Theory]
    [InlineData("running", "Mainteined", State.Running, LeagueChange.Mainteined)]
    [InlineData("6", "promoted", State.Concluded, LeagueChange.Promoted)]
    [InlineData("", "Maintained", State.Disabled, LeagueChange.Relegated)]
    public void AChampionshipsNamesAreReadInAnyCase(string state, string change, State read, LeagueChange readChange)
    {
        var answer = RecordJson.Convert<UserGrades_ContinueDataOutput>(new { state, leagueChange = change });
        Assert.Equal((read, readChange), (answer.State, answer.LeagueChange));
    }
}
