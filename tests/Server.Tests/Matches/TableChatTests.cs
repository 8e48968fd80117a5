/*
 * Seats two players at a live table and checks which chat payloads from the first reach the
 * second. Every check sends, calls Settle, then counts what the hearer holds; that count is
 * cumulative within a test.
 */
using Harbinet.Protocol.Matches;

namespace Harbinet.Tests.Matches;

public sealed class TableChatTests
{
    const int Owned = 200, ForSale = 211;

    static ISorvelData Said(string? text, params byte[] bytes) =>
        new SorvelData().SetString(1, text).SetString(2, Convert.ToBase64String(bytes));

    /// <summary>
    /// The number follows 2 and 0 as four bytes, so 200 gives 02 00 C8 00 00 00, which is
    /// "AgDIAAAA" in Base64.
    /// </summary>
    static ISorvelData Emoji(int number) => Said(null, [2, 0, .. BitConverter.GetBytes(number)]);

    [Fact]
    public void OnlyEmojiThatTheirSenderOwnsReachTheTable()
    {
        using var table = new LiveTable(humans: 2);
        var (sender, hearer) = (table.Players[0], table.Players[1]);
        // Besides unowned numbers, these cover text with and without an owned emoji, a byte too
        // many, a truncated number, invalid Base64 and an empty message.
        ISorvelData[] refused =
        [
            Emoji(ForSale), Emoji(199), Emoji(-1), Said("Hello!"), Said("Hello!", [2, 0, .. BitConverter.GetBytes(Owned)]),
            Said(null, [2, 0, .. BitConverter.GetBytes(Owned), 0]), Said(null, 2, 0, 200),
            new SorvelData().SetString(2, "no bytes"), new SorvelData(),
        ];
        Array.ForEach(refused, payload => sender.Send(OpCodes.Chat, payload));
        table.Settle();
        Assert.Empty(hearer.Messages(OpCodes.Chat));

        sender.Send(OpCodes.Chat, Emoji(Owned).SetString(3, "and something more"));
        table.Settle();
        var heard = new SorvelData(Assert.Single(hearer.Messages(OpCodes.Chat)).data);
        Assert.Equal((3, "AgDIAAAA"), (heard.RawData.Count, heard.GetString(2)));

        table.Server.Command("ban", sender.Robot.Id, "chat", "1h");
        sender.Send(OpCodes.Chat, Emoji(Owned));
        table.Settle();
        // Still the message from before the ban, so the banned send added none.
        Assert.Single(hearer.Messages(OpCodes.Chat));
    }

    [Fact]
    public void ASeatSendsFiveAtOnceAndThenOneEveryThreeSeconds()
    {
        using var table = new LiveTable(humans: 2);
        var hearer = table.Players[1];
        // Totals at 0, 2, 3 and 7 elapsed seconds: five at once, none by 2, one at 3, one more by
        // 7.
        Assert.Equal([5, 5, 6, 7], new[] { 0, 2, 1, 4 }.Select(seconds =>
        {
            table.Wait(seconds);
            for (var i = 0; i < 20; i++)
                table.Players[0].Send(OpCodes.Chat, Emoji(Owned));
            table.Settle();
            return hearer.Messages(OpCodes.Chat).Count;
        }));
    }
}
