using Zivazo;

namespace Harbinet.Tests.App;

public sealed class CallRecordTests
{
    static readonly string Sender = $"{{\"appVersion\":\"{Engine.Application.Version}\",\"bundleID\":\"{Engine.Application.Identifier}\"";

    [Fact]
    public void ADictionaryRequestEscapesItsTexts() => Assert.Equal(
        Sender + ""","a":1,"b":true,"c":["x","say \"y\"\n"],"d":{"e":1.5},"f":[]}""",
        new GenericRunTimeDataGetter2EventDataInput
        {
            ["a"] = 1,
            ["b"] = true,
            ["c"] = new[] { "x", "say \"y\"\n" },
            ["d"] = new Dictionary<string, object?> { ["e"] = 1.5f },
            ["f"] = new List<string>(),
        }.Json);
}
