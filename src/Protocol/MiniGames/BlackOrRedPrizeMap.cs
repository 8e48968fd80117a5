using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.MiniGames;

/// <summary>The rules of red or black that a designer sets.</summary>
[ConfigType("blackOrRedPointPrizeMap")]
public sealed class BlackOrRedPrizeMap : ConfigObject
{
    /// <summary>The prize of each step: the first is that of a lost game, the others belong to one right guess each.</summary>
    public BlackOrRedPointPrize[] map = [];

    /// <summary>By the player's grade.</summary>
    public int[] divisionMultipliers = [];

    /// <summary>The chance of the next guess, by the right ones so far. Below 0 the cards that are left decide.</summary>
    public float[] winPercentage = [];

    /// <summary>Sells one game.</summary>
    public string borPurchasableId = "";

    /// <summary>Bought with the first guess of a game.</summary>
    public string borStartMatchPurchasableId = "";

    public static int MultiplierFor(int[] multipliers, int grade) => multipliers.Nearest(grade);
}

/// <param name="prize">The name of a prize whose first reward is coins.</param>
/// <param name="points">The step.</param>
public sealed record BlackOrRedPointPrize(string prize = "", int points = 0);
