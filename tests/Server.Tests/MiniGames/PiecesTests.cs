namespace Harbinet.Tests.MiniGames;

public sealed class PiecesTests
{
    [Theory]
    [InlineData(8, 1, 9, 0)]
    [InlineData(9, 1, 0, 1)]
    [InlineData(8, 3, 1, 1)]
    [InlineData(4, 26, 0, 3)]
    public void TenPiecesMakeAWholeAndTheRestStays(long held, long given, long left, long made)
    {
        using var server = new LocalServer();
        var robot = server.NewRobot();

        var (rewards, balances) = server.Run(core =>
        {
            var wallet = core.Player(robot.Id).Wallet;
            wallet.Add("partial.plinkoPlay", held, "test");
            var got = wallet.Grant([Amounts.Reward("currency.partial.plinkoPlay", given)], "test");
            return (got, (wallet.Balance("partial.plinkoPlay"), wallet.Balance("plinkoPlay")));
        });

        Assert.Equal((left, made), balances);
        Assert.Equal((given, made), (rewards[0].amount, rewards.Skip(1).Sum(reward => reward.amount)));
    }
}
