using System.Text.Json;
using Harbinet.Foundation;

namespace Harbinet.Tests;

public sealed class RecordJsonTests
{
    [Fact]
    public void BaseFieldsLeadAndUnsetOnesAreBlankOrLeftOut()
    {
        Assert.Equal(
            """{"version":"1","name":"","coins":0,"tags":[],"inner":{"on":false,"share":0.5},"n":7}""", RecordJson.Write(new Sample()));
        Assert.Equal("""{"version":"1","coins":0,"n":7}""", RecordJson.WriteSet(new Sample()));
    }

    [Fact]
    public void NamesTravelAsThemselves()
    {
        const string name = "Zoé 🎴 \"<b>\\\n";
        var json = RecordJson.WriteSet(new { name });
        Assert.Contains("Zoé 🎴", json);
        Assert.Equal(name, RecordJson.Read<Sample>(json).name);
    }

    [Fact]
    public void ReadingOverwritesOnlyWhatIsNamed()
    {
        var inner = new Inner { share = 2 };
        var sample = new Sample { name = "kept", inner = inner };
        RecordJson.ReadInto("""{"coins":"9007199254740993","version":12,"inner":{"on":1},"n":3.0,"name":null}""", sample);
        Assert.Equal(("12", "kept", 9007199254740993, true, 2f, 3),
            (sample.version, sample.name, sample.coins, inner.on, inner.share, sample.Seen));
    }

    [Fact]
    public void WhatWasPassedOverIsRemarkedWithItsPath()
    {
        var remarks = new List<JsonRemark>();
        RecordJson.Read<Sample[]>("""[{"coins":{},"tags":["a",[]],"inner":{"extra":1}}]""", remarks.Add);
        Assert.Equal([new("[0].coins", false), new("[0].tags[1]", false), new("[0].inner.extra", true)], remarks);
    }

    [Fact]
    public void PositionalRecordsAndCollectionsComeBack()
    {
        var sent = new Positional("a", [1, 2], new() { [3] = DayOfWeek.Friday }, new DateTime(2026, 3, 1, 2, 3, 4, DateTimeKind.Utc));
        Assert.Equivalent(sent, RecordJson.Read<Positional>(RecordJson.Write(sent)), strict: true);
        Assert.Equivalent(new Positional("", [], [], default), RecordJson.Read<Positional>("{}"), strict: true);
    }

    [Theory]
    [InlineData("")]
    [InlineData("[1]")]
    [InlineData("{\"name\":")]
    [InlineData("{\"name\":\"\\ud800\"}")]
    public void WhatIsNoRecordFails(string json) => Assert.ThrowsAny<JsonException>(() => RecordJson.Read<Sample>(json));

    /// <summary>Of the game's own program, which is set up so; other tests read no such lists.</summary>
    [Fact]
    public void AnEndlessListIsCutOff()
    {
        RecordJson.LongestList = 5000;
        var numbers = Enumerable.Range(0, 200_000);
        var list = RecordJson.Read<Sample>(RecordJson.Write(new { tags = numbers, name = "Ann" }));
        var map = RecordJson.Read<Dictionary<int, int>>(RecordJson.Write(numbers.ToDictionary(static it => it)));
        RecordJson.LongestList = int.MaxValue;
        Assert.Equal((5000, "4999", "Ann", 5000), (list.tags!.Count, list.tags[^1], list.name, map.Count));
    }

    class Versioned
    {
        public string version = "1";
    }

    sealed class Sample : Versioned, IAfterRead
    {
        public string? name;
        public long coins = 0;
        public List<string>? tags = null;
        public Inner? inner;
        [Stored("n")] readonly int hidden = 7;

        public int Seen { get; private set; }

        public void OnAfterRead() => Seen = hidden;
    }

    sealed class Inner
    {
        public bool on = false;
        public float share = 0.5f;
    }

    sealed record Positional(string id, HashSet<int> numbers, Dictionary<int, DayOfWeek> days, DateTime date, int count = 4);
}
