using Harbinet.Foundation;
using Harbinet.Foundation.DictionaryExtensions;

namespace Harbinet.Tests;

public class DictionaryReadingTests
{
    enum Suit { Hearts, Diamonds, Clubs }

    static readonly Dictionary<string, object?> Record = new()
    {
        ["long"] = 7L,
        ["text"] = "7",
        ["word"] = "Clubs",
        ["huge"] = long.MaxValue,
        ["fraction"] = 1.5,
        ["list"] = new List<int>(),
        ["nothing"] = null,
        ["two"] = 2,
    };

    [Theory]
    [InlineData("long", 7)]
    [InlineData("text", 7)]
    [InlineData("word", null)]
    [InlineData("huge", null)]
    [InlineData("list", null)]
    [InlineData("nothing", null)]
    [InlineData("missing", null)]
    public void NumbersAreConvertedOrAbsent(string key, int? expected)
    {
        var field = -1;
        Assert.Equal(expected.HasValue, Record.TryRead(key, ref field));
        Assert.Equal(expected ?? -1, field);
        Assert.Equal(expected, Record.ReadStruct<int>(key));
    }

    [Fact]
    public void EnumerationsAreReadByNumberOnly()
    {
        var suit = Suit.Hearts;
        Assert.True(Record.TryRead("two", ref suit));
        Assert.Equal(Suit.Clubs, suit);
        Assert.False(Record.TryRead("word", ref suit));
        Assert.Equal(Suit.Clubs, Record.ReadEnum<Suit>("two"));
        Assert.Null(Record.ReadEnum<Suit>("fraction"));
        Assert.Throws<ArgumentException>(() => Record.ReadEnum<int>("missing"));
    }

    [Fact]
    public void AKeyWithoutAValueIsNotAMissingKey()
    {
        string? text = "before";
        Assert.False(Record.TryRead("missing", ref text, writeNull: true));
        Assert.Equal("before", text);
        Assert.True(Record.TryRead("nothing", ref text, writeNull: true));
        Assert.Null(text);
        Assert.False(new Dictionary<string, object?>(Record).WriteDefault("nothing", 5));
        Assert.Equal("7", Record.Read<string>("long"));
    }

    [Fact]
    public void AParsedAnswerIsSuchARecord()
    {
        const string json = """{"coins":9007199254740993,"odds":0.5,"name":"Ada","vip":true,"none":null,"tables":[{"stake":500}]}""";
        var answer = JsonText.FromJson<Dictionary<string, object?>>(json)!;
        Assert.Equal(
            (9007199254740993, 0.5f, "Ada", true),
            (answer.ReadStruct<long>("coins"), answer.ReadStruct<float>("odds"),
                answer.Read<string>("name"), answer.ReadStruct<bool>("vip")));
        var table = Assert.IsType<Dictionary<string, object?>>(answer.Read<List<object?>>("tables")!.Single());
        Assert.Equal(500, table.ReadStruct<int>("stake"));
        Assert.Equal(json, JsonText.ToJson(answer));
    }

    [Fact]
    public void GetMakesAndKeepsWhatIsMissing()
    {
        var lists = new Dictionary<string, List<int>>();
        Assert.Null(lists.GetValueOrDefault("a"));
        lists.Get("a").Add(1);
        lists.Get("a", () => throw new InvalidOperationException("made twice")).Add(2);
        Assert.Equal([1, 2], lists["a"]);
        Assert.Equal([3], lists.GetValueOrDefault("b", () => [3]));
        Assert.Single(lists);
    }
}
