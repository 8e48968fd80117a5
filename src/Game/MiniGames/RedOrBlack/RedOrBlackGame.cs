namespace Harbinet.MiniGames;

/// <summary>One game of red or black: 32 cards, ten steps to climb, three lives.</summary>
public sealed class RedOrBlackGame(Func<int, float> chanceOf)
{
    public const int maxScore = 10;
    public const int maxLifes = 3;

    /// <summary>Cards by their ids: the red suits come first.</summary>
    readonly List<int> redPool = [.. Enumerable.Range(0, 16)], blackPool = [.. Enumerable.Range(16, 16)];

    /// <summary>By the right guesses so far; below 0 the cards decide.</summary>
    readonly float[] gameBalance = [.. Enumerable.Range(0, maxScore).Select(chanceOf)];

    public int RedCards => redPool.Count;

    public int BlackCards => blackPool.Count;

    public int Lifes { get; private set; } = maxLifes;

    public int Score { get; private set; }

    public bool IsWon => Score == maxScore;

    public bool IsLost => Lifes < 1;

    public bool IsOver => IsWon || IsLost;

    /// <returns>Whether the guess was right, and the card that shows it.</returns>
    public (bool IsRight, int Card) Guess(bool isRed)
    {
        var isRight = GetResult(isRed);
        if (isRight)
            Score++;
        else
            Lifes--;
        return (isRight, Draw(isRed == isRight ? redPool : blackPool));
    }

    bool GetResult(bool isRed)
    {
        var chance = gameBalance[Score];
        if (chance < 0)
            chance = (isRed ? RedCards : BlackCards) / (float)(RedCards + BlackCards);
        return Chance.Shared.NextSingle() < chance;
    }

    static int Draw(List<int> pool)
    {
        var place = Chance.Shared.Next(pool.Count);
        var card = pool[place];
        pool.RemoveAt(place);
        return card;
    }
}
