using Harbinet.Restaurant;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Restaurant;

/// <summary>
/// A table that names a set of ingredients promises some of them for a victory. They are drawn before the match, so
/// that both sides show the same.
/// </summary>
sealed class IngredientDrops : Feature
{
    public const string Reward = "match.ingredients";

    /// <summary>How much likelier an ingredient is that the player's kitchens use, or a high table would leave them idle.</summary>
    const float WantedFactor = 4;

    protected internal override void SetUp(Setup setup)
    {
        // It always gives way to real ingredients, or to nothing, before a match is admitted.
        setup.Reward(Reward, (_, _, _) => [], id => id == Reward);
        setup.On<MatchAdmission>(Promise);
    }

    void Promise(MatchAdmission admission)
    {
        if (admission.Win.Find(reward => reward.id == Reward) is not { } placeholder)
            return;
        admission.Win.Remove(placeholder);
        var set = Array.Find(admission.Table.Jackpot, reward => reward.id == Reward)!.@params!.configName!;
        var pantry = Server.Feature<Pantry>();
        if (Server.Feature<Tower>().IsOpenFor(admission.Player) && !pantry.IsFull(admission.Player))
            admission.Win.AddRange(Draw(Server.Feature<PalaceCatalogue>().Drops[set], pantry.Wanted(admission.Player))
                .Select(drop => Amounts.Reward(drop.Id, drop.Count * placeholder.amount)));
    }

    IEnumerable<(string Id, int Count)> Draw(FPTableIngredientsConfig set, string[] wanted)
    {
        for (var left = Server.Chance.Next(set.minDrop, set.maxDrop + 1); left > 0;)
        {
            var drop = Server.Chance.Pick(
                set.ingredients, ingredient => ingredient.weight * (wanted.Contains(ingredient.id) ? WantedFactor : 1));
            var count = Math.Min(left, Server.Chance.Next(drop.minQty, drop.maxQty + 1));
            left -= count;
            yield return (drop.id, count);
        }
    }
}
