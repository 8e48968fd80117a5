using Harbinet.Server.Pass;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Race;

/// <summary>What other features can give for the race.</summary>
sealed class RaceRewards : Feature
{
    /// <summary>Points in the running race.</summary>
    const string Donation = "horseRace.donation";

    /// <summary>So much of the day's ingredient, for the pantry.</summary>
    const string Ingredient = "raceIngredient";

    /// <summary>Minutes in which victories at the monthly tables donate by themselves.</summary>
    const string Magnet = "horseRace.tableAutoDonationEndDate";

    const string MagnetEnd = "ingredientsAutoDonationEndDate";

    HorseRace Race => Server.Feature<HorseRace>();

    protected internal override void SetUp(Setup setup)
    {
        setup.UserData(MagnetEnd, "");
        setup.Reward(Donation, (player, reward, because) =>
        {
            if (!Race.MayFeed(player))
                return GiveIngredient(player, reward.amount, because);
            Race.Donate(player, reward.amount);
            return [reward];
        }, static id => id == Donation);
        setup.Reward(
            Ingredient, (player, reward, because) => GiveIngredient(player, reward.amount, because), static id => id == Ingredient);
        setup.Reward(Magnet, (player, reward, _) =>
        {
            var from = player.Data.Date(MagnetEnd) is { } end && end > player.Now ? end : player.Now;
            player.Data.Set(MagnetEnd, from.AddMinutes(reward.amount));
            return [reward];
        }, static id => id == Magnet);
        setup.On<MatchPayout>(AddDonations);
    }

    RewardAmount[] GiveIngredient(Caller player, long amount, string because) =>
        player.Wallet.Grant([Amounts.Reward(Race.Ingredient, amount)], because);

    /// <summary>Games tell a player who may not feed why nothing was donated.</summary>
    void AddDonations(MatchPayout payout)
    {
        if (payout.Result.result == MatchResult.Won && payout.Table.IsMonthly()
            && payout.Player.Data.Date(MagnetEnd) > payout.Player.Now && Race.MayFeed(payout.Player))
            payout.Prize.Add(Amounts.Reward(Donation, Race.File.magnet * Math.Max(1, (long)payout.Match.multiplier)));
    }
}
