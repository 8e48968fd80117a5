namespace Harbinet.Server.Prizes;

/// <summary>One entry of prizes.json: what is sure, and what is drawn on top.</summary>
sealed class PrizeRule
{
    public RewardAmount[] always = [];

    /// <summary>One lot is drawn from each of these lists.</summary>
    public Lot[][] draws = [];

    /// <summary>What the coins are multiplied by at each grade; the last one holds from there on.</summary>
    public double[] coinsByGrade = [1];

    /// <summary>Never shown beforehand. What is shown holds for the day, so a lucky chest could be had over and over.</summary>
    public bool isSecret;

    public IEnumerable<RewardAmount> Possible => always.Concat(draws.SelectMany(lots => lots).Where(lot => !lot.IsBlank));

    /// <summary>What can be in it, before its coins grow with the grade.</summary>
    public PrizePart[] Parts =>
    [
        .. Possible.Select(static reward => reward.id).Distinct().Select(id =>
        {
            var sure = always.Where(reward => reward.id == id).Sum(static reward => reward.amount);
            return new PrizePart
            {
                id = id,
                amount =
                    sure + draws.Sum(lots => lots.Select(lot => lot.id == id && lot.feature == "" ? lot.amount : 0).DefaultIfEmpty().Min()),
                most = sure + draws.Sum(lots => lots.Where(lot => lot.id == id).Select(static lot => lot.amount).DefaultIfEmpty().Max()),
            };
        }),
    ];

    public double FactorAt(int grade) => coinsByGrade.Nearest(grade);

    /// <param name="hasFeature">Whether the player has the feature of that switch.</param>
    /// <returns>Each id once, in the order of first appearance.</returns>
    public RewardAmount[] Draw(int grade, Random chance, Func<string, bool> hasFeature)
    {
        var factor = FactorAt(grade);
        return
        [
            .. always
                .Concat(draws.Select(lots => chance.Pick(lots, static lot => lot.weight))
                    .Where(lot => !lot.IsBlank && (lot.feature == "" || hasFeature(lot.feature))))
                .GroupBy(reward => (reward.id, reward.properties), reward => reward.amount)
                .Select(same => Amounts.Reward(
                    same.Key.id, same.Key.id == Goods.Coins ? (long)Math.Round(same.Sum() * factor) : same.Sum(), same.Key.properties)),
        ];
    }

    public sealed class Lot : RewardAmount
    {
        public int weight;

        /// <summary>The switch without which it is a blank.</summary>
        public string feature = "";

        /// <summary>A lot without an id gives nothing.</summary>
        public bool IsBlank => id.Length == 0;
    }
}
