namespace Harbinet.Robots;

/// <summary>Plays red or black as well as it can be played: counts the cards, and takes the prize when going on is worth less.</summary>
/// <param name="ladder">What each number of right guesses pays, from none on. Whoever loses the last life gets the first.</param>
public sealed class RedOrBlackExpert(long[] ladder)
{
    const int CardsOfAColour = 16, Lifes = 3;

    readonly Dictionary<(int, int, int, int), double> known = [];

    /// <summary>What a game brings on average.</summary>
    public double Expected => Worth(0, CardsOfAColour, CardsOfAColour, Lifes);

    int Top => ladder.Length - 1;

    /// <returns>The right guesses that are paid.</returns>
    public int Play(Random luck)
    {
        var score = 0;
        var more = CardsOfAColour;
        var fewer = CardsOfAColour;
        var lifes = Lifes;
        while (score < Top && (lifes > 1 || ladder[score] < GoOn(score, more, fewer, lifes)))
        {
            var isRight = luck.Next(more + fewer) < more;
            (more, fewer) = isRight ? (more - 1, fewer) : (more, fewer - 1);
            (more, fewer) = (Math.Max(more, fewer), Math.Min(more, fewer));
            (score, lifes) = isRight ? (score + 1, lifes) : (score, lifes - 1);
            if (lifes == 0)
                return 0;
        }

        return score;
    }

    double Worth(int score, int one, int other, int lifes) =>
        lifes == 0 ? ladder[0] : score == Top ? ladder[score]
        : lifes == 1 ? Math.Max(ladder[score], GoOn(score, one, other, lifes)) : GoOn(score, one, other, lifes);

    double GoOn(int score, int one, int other, int lifes)
    {
        var (more, fewer) = (Math.Max(one, other), Math.Min(one, other));
        if (known.TryGetValue((score, more, fewer, lifes), out var worth))
            return worth;
        var chance = (double)more / (more + fewer);
        return known[(score, more, fewer, lifes)] =
            chance * Worth(score + 1, more - 1, fewer, lifes) + (1 - chance) * Worth(score, more, fewer - 1, lifes - 1);
    }
}
