using Harbinet.Events;
using Harbinet.MiniGames;
using Harbinet.Server.Home;
using Harbinet.Server.Store;

namespace Harbinet.Server.MiniGames;

/// <summary>
/// Red or black is drawn by the game itself, so a result is only a claim. It needs a game that was paid for, and all that an account
/// wins stays below what an honest one could win in its games, but for once <see cref="Trust"/>.
/// </summary>
sealed class RedOrBlack : Feature
{
    const int MostGuesses = 10;
    const long Trust = 20_000;

    /// <summary>What a game's tokens are worth, in coins. The price stands in store.json.</summary>
    const long WorthOfGame = 240;

    BlackOrRedPrizeMap rules = null!;

    /// <summary>By right guesses.</summary>
    long[] ladder = null!;

    protected internal override void SetUp(Setup setup)
    {
        setup.Check(() =>
        {
            rules = Server.Feature<RemoteConfiguration>().Read<BlackOrRedPrizeMap>("blackOrRedPointPrizeMap.default");
            ladder = [.. rules.map.OfType<BlackOrRedPointPrize>().OrderBy(static step => step.points).Select(CoinsOf)];
            if (ladder.Length != MostGuesses + 1)
                throw Catalogue.Fault(
                    "configuration/mini-games", "blackOrRedPointPrizeMap.default.map", $"it needs {MostGuesses + 1} steps");
        });
        setup.On<Purchased>(Begin);
    }

    /// <summary>A game that is still open is given up, unpaid.</summary>
    void Begin(Purchased sale)
    {
        if (sale.Purchasable.id != rules.borStartMatchPurchasableId)
            return;
        if (sale.Amount != 1)
            throw new Refusal("oneGameAtATime");
        var games = sale.Player.Record<Games>();
        (games.gradeOfOpenGame, games.started) = (sale.Player.Grade(), games.started + 1);
    }

    [Call("BlackOrRed_Result")]
    ResultBlackOrRedEventDataOutput End(Caller player, ResultBlackOrRedEventDataInput request)
    {
        var games = player.Record<Games>();
        if (request.Successes is < 0 or > MostGuesses)
            throw new Refusal("impossibleResult");
        if (games.gradeOfOpenGame is not { } grade)
            throw new Refusal("noGameIsOpen");
        var prize = ladder[request.Successes] * BlackOrRedPrizeMap.MultiplierFor(rules.divisionMultipliers, grade);
        var paid = Math.Min(prize, Trust + WorthOfGame * games.started - games.won);
        (games.gradeOfOpenGame, games.won) = (null, games.won + paid);
        player.Wallet.Add(Goods.Coins, paid, because: $"redOrBlack:{request.Successes}");
        Server.Feature<FirstSteps>().Count(player, MiniGamePlays.Step);
        return new() { NewDivision = player.Grade() };
    }

    long CoinsOf(BlackOrRedPointPrize step) =>
        Server.Feature<RemoteConfiguration>().Read<PrizeContent>($"prizes.{step.prize}").prizes is [{ id: Goods.Coins } coins, ..]
            ? coins.amount
            : throw Catalogue.Fault("prizes", step.prize, "red or black pays coins");

    sealed record PrizeContent(RewardAmount[] prizes);

    sealed class Games
    {
        /// <summary>None while no game is open.</summary>
        public int? gradeOfOpenGame;
        public long started;
        public long won;
    }
}
