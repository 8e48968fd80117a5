using Harbinet.Events;
using Harbinet.Foundation;

namespace Harbinet.Server.Pass;

/// <summary>The file "pass.json".</summary>
sealed class PassFile
{
    public const string Name = "pass";

    public MonthlyPassMatchPoints points = new();
    public int openAtFirst = 1;
    public Price gold = new("", 0), ultra = new("", 0), ultraAfterGold = new("", 0);
    public Dictionary<string, Worth> worth = [];
    public int[] emoji = [];
    public string[] avatars = [];
    public long ownedAlready = 1;
    public IngredientRange raceIngredient = new();
    public Step[] steps = [];

    public sealed record Price(string product, long tokensInstead);

    /// <param name="feature">The switch from which on it is of use.</param>
    public sealed record Worth([property: Stored("switch")] string feature, long coins);

    public sealed class Step
    {
        public int unlockPoints;
        public string chestType = "";

        /// <summary>
        /// Beside the rewards of the goods: "ingredient", "medal.gold", "emoji" and "avatar", which are chosen for each player.
        /// </summary>
        public Line[] free = [], gold = [], ultra = [];
    }

    /// <summary>No <see cref="RewardAmount"/>, since some of its ids stand for another.</summary>
    public sealed record Line(string id, long amount);
}
