using Harbinet.Club;
using Harbinet.Sorvel;
using Zivazo;

namespace Harbinet.Competition;

/// <summary>The rules of the clubs' weekly horse race.</summary>
[ConfigType("horseRace")]
public sealed class Serialization_HRConfig : ConfigObject
{
    /// <summary>The ingredient of the day changes at this hour, and counts its days from here.</summary>
    static readonly DateTime FirstDay = new(2023, 5, 31, 23, 0, 0, DateTimeKind.Utc);

    /// <summary>There is no race of another kind: these lie long ago.</summary>
    static readonly DateTime NeverDate = new DateTime(2000, 1, 1, 0, 0, 0, DateTimeKind.Local).ToUniversalTime();

    public LeagueConfig[] leagues = [];
    public bool matchVanityActive;

    /// <summary>What the race takes, one after the other for a day each.</summary>
    public string[] feedIngredients = [];

    /// <summary>In the form "O". There is no race until then.</summary>
    public string startClamp = "";

    /// <summary>A duration: whoever joined the club less than that before the race's end has no prize.</summary>
    public string minDurationForPrize = "";

    public HaySpecialIngredientProperties? haySpecialIngredientProperties;

    public bool IsPlayable => true;
    public bool IsVisible => true;

    public TimeSpan MinDurationForPrize => Duration.Parse(minDurationForPrize);

    public DateTime RaceEventStartDate => NeverDate;
    public DateTime RaceEventEndDate => NeverDate;

    public List<ClubVanityItems> VanityItems => [];
    public bool MatchVanityActive => matchVanityActive;
    public HaySpecialIngredientProperties? HaySpecialIngredientProperties => haySpecialIngredientProperties;

    public LeagueConfig? GetLeague(int id, bool isSpecialRace = false) => Array.Find(leagues, league => league.id == id);

    public int GetMaxLeague() => leagues.Length - 1;

    /// <summary>The ingredient that a day's donations count by; empty when the race takes none.</summary>
    public string IngredientAt(DateTime moment)
    {
        if (feedIngredients is [])
            return "";
        var day = (int)Math.Floor((moment - FirstDay).TotalDays) + 1;
        return feedIngredients[(day % feedIngredients.Length + feedIngredients.Length) % feedIngredients.Length];
    }

    public sealed class LeagueConfig
    {
        public int id;
        public string key = "";
        public string locKey = "";

        /// <summary>The clubs of one race.</summary>
        public int clubPerSlot;

        public int numPromotions;
        public int numRelegations;

        /// <summary>What a member must have given to share in the prize.</summary>
        public int minDonationForPrize;

        /// <summary>One for each rank, from the first.</summary>
        public string[] vgPrizes = [];

        public int[] stars = [];

        /// <summary>What those prizes hold.</summary>
        public Prize[] prizes = [];

        public int Id => id;
        public string LocKey => locKey;
        public int ClubPerSlot => clubPerSlot;
        public int NumPromotions => numPromotions;
        public int NumRelegations => numRelegations;
        public int MinDonationForPrize => minDonationForPrize;
        public string[] VGPrizes => vgPrizes;
        public int[] Stars => stars;

        public bool IsInPromotionGroup(int rank) => rank <= numPromotions;

        public bool IsInRelegationGroup(int rank) => rank > clubPerSlot - numRelegations;

        public bool HasWonPrize(int rank) => rank <= vgPrizes.Length;

        /// <summary>Empty for a rank without a prize.</summary>
        public string GetVGPrize(int rank) => vgPrizes.ElementAtOrDefault(rank - 1) ?? "";

        /// <summary>Nothing for a rank without a prize.</summary>
        public RewardAmount[] GetRewards(int rank) => prizes.ElementAtOrDefault(rank - 1)?.rewards ?? [];

        public int GetStars(int rank) => stars.ElementAtOrDefault(rank - 1);
    }

    public sealed class Prize
    {
        public RewardAmount[] rewards = [];
    }
}

/// <summary>What matches pay in hay while it counts.</summary>
public sealed class HaySpecialIngredientProperties
{
    /// <summary>For each token of a table's entry.</summary>
    public MatchOutcomesInfos matchRewardInfo = new();

    public float boosterMultiplier = 1;

    public int BoosterPercentage => (int)MathF.Round((boosterMultiplier - 1) * 100);

    /// <param name="factor">The factor of the match's outcome.</param>
    /// <param name="tokens">The table's entry at the plain stake.</param>
    public int AmountFor(float factor, long tokens, bool isBoosted = false)
    {
        var amount = (int)MathF.Round(factor * tokens);
        return isBoosted ? amount + amount * BoosterPercentage / 100 : amount;
    }
}
