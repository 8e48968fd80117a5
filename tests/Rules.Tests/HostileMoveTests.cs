using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>
/// Feeds damaged moves to running games: each is refused by the reader, refused by the validator, or a legal
/// move that the game can carry out. Nothing crashes, hangs or fills the memory.
/// </summary>
public class HostileMoveTests
{
    const int MessagesPerMode = 60_000;
    const int MostBytesAllocated = 512 * 1024;

    static readonly ZivazoSerializer serializer = new();

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void ADamagedMoveIsRefusedOrPlayed(GameMode mode)
    {
        var random = new Random(5);
        var player = new RandomTable(5);
        var seed = 0;
        var game = RandomTable.Deal(mode, seed);
        int unread = 0, refused = 0, played = 0;
        for (var i = 0; i < MessagesPerMode; i++)
        {
            if (RandomTable.IsOver(game))
                game = RandomTable.Deal(mode, ++seed);
            var next = player.NextMove(game);
            var bytes = random.Next(8) == 0 ? Noise(random) : Damage(serializer.ToBytes(next), random);

            if (Read(bytes) is not { } move)
                unread++;
            else if (game.Validate(move) != ActionValidity.Ok)
                refused++;
            else
            {
                played++;
                game.Process(move);
                Assert.Equal(32, game.GameState.zones.Distinct().Sum(zone => zone.cardList.Count));
            }
            // Without this a game could wait for long for its one legal move.
            if (i % 16 == 0 && !RandomTable.IsOver(game))
                game.Process(player.NextMove(game));
        }
        Assert.True(unread > 1000 && refused > 1000 && played > 1000, $"{unread} unread, {refused} refused, {played} played");
    }

    static GameAction? Read(byte[] bytes)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        try
        {
            return serializer.FromBytes<GameAction>(bytes);
        }
        catch (WireFormatException)
        {
            return null;
        }
        finally
        {
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, MostBytesAllocated);
        }
    }

    static byte[] Noise(Random random)
    {
        var bytes = new byte[random.Next(64)];
        random.NextBytes(bytes);
        return bytes;
    }

    static byte[] Damage(byte[] bytes, Random random)
    {
        for (var times = random.Next(1, 3); times > 0; times--)
        {
            var at = random.Next(bytes.Length);
            bytes = random.Next(12) switch
            {
                0 => bytes[..at],
                1 => [.. bytes[..at], (byte)random.Next(256), .. bytes[at..]],
                2 => [.. bytes, .. bytes[at..]],
                3 => [.. bytes[..at], (byte)random.Next(256), .. bytes[(at + 1)..]],
                // Most of all small changes to the last value: they give moves that read well and are wrong.
                _ => [.. bytes[..^1], (byte)(bytes[^1] ^ 1 << random.Next(5))],
            };
            if (bytes.Length == 0)
                break;
        }
        return bytes;
    }

    [Fact]
    public void ALongMessageOfEmptyDeclarationsStaysSmall()
    {
        // As many empty declarations as fit: two bytes each.
        var body = Enumerable.Repeat<byte[]>([0x0A, 0], (ZivazoSerializer.LongestMessage - 8) / 2).SelectMany(pair => pair).ToArray();
        byte[] bytes = [0x1A, (byte)(body.Length | 0x80), (byte)(body.Length >> 7), .. body];
        var before = GC.GetAllocatedBytesForCurrentThread();
        var move = serializer.FromBytes<GameAction>(bytes);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 8_000_000);
        Assert.Equal(ActionValidity.DeclarationError, Deal.InTrick(GameMode.Coinche, "Spades", "", "7H").Validate(move));
    }
}
