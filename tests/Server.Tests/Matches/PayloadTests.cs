using Harbinet.Protocol.Matches;

namespace Harbinet.Tests.Matches;

public class PayloadTests
{
    [Fact]
    public void CodesAreThoseThatTravel() => Assert.Equal<int>(
        [8, 12, 20, 27, 28, 32, 44, 50, 51, 52, 56, 259],
        [
            OpCodes.Move, OpCodes.Chat, OpCodes.Turn, OpCodes.TurnTimer, OpCodes.EndMatch, OpCodes.AskRematch, OpCodes.Pause, OpCodes.Ping,
            OpCodes.Pong, OpCodes.Leave, OpCodes.RestoreMoves, (OpCode)259,
        ]);

    [Fact]
    public void AMessageIdTravelsOnceItWasAskedFor()
    {
        var sent = new SorvelData().SetInt(1, 5).SetString(2, null).SetString(3, "a/\"b\"\n\\");
        Assert.Equal("""["",5,null,"a/\"b\"\n\\"]""", sent.ToString());
        var id = sent.UUID;
        var read = new SorvelData(sent.Serialize());
        Assert.Equal((id, 4, 5, "a/\"b\"n"), (read.UUID, read.RawData.Count, read.GetInt(1), read.GetString(3)));
    }

    [Theory]
    [InlineData("[]", null, "")]
    [InlineData("[ 7 ]", 7, "")]
    [InlineData("[9999999999]", 0, "")]
    [InlineData("[1.5]", 1.5, "")]
    [InlineData("""["0F8FAD5BD9CB469FA16570867728950E"]""", null, "0f8fad5b-d9cb-469f-a165-70867728950e")]
    public void ValuesAreReadByTheirForm(string text, object? first, string id)
    {
        var read = new SorvelData(text);
        Assert.Equal((first, id), (read.RawData.FirstOrDefault(), read.UUID));
    }

    [Fact]
    public void NestedPayloadsAndTheLastPosition()
    {
        var sent = new SorvelData().SetData(128, new SorvelData().SetFloat(0, 2));
        Assert.Equal(2, new SorvelData(sent.Serialize()).GetData(128).GetInt(0));
        Assert.Throws<ArgumentException>(() => sent.SetInt(129, 1));
        Assert.Throws<ArgumentException>(() => new SorvelData("{}"));
        Assert.Throws<ArgumentException>(() => new SorvelData("""[{"\uD800":1}]"""));
    }
}
