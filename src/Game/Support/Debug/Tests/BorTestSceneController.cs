namespace Harbinet.Support;

/// <summary>Plays red or black by itself, a game in each frame, and counts how far it gets.</summary>
public sealed class BorTestSceneController : Component
{
    public int numTests = 10;
    public int numCards = 32;
    public int maxLives = 3;
    public int maxWin = 10;

    /// <summary>The chance of the next guess after that many wins; beyond its end the cards decide.</summary>
    public float[] winProbability = [];

    public int lives, numWin, redBucket, blackBucket;

    /// <summary>How many games ended with that many wins.</summary>
    public Dictionary<int, int> results = [];

    public bool running;
    public int testDone;

    /// <summary>What all draws are made with.</summary>
    public Random Chance { get; set; } = Random.Shared;

    public event Action? Finished;

    public void Begin()
    {
        (testDone, running) = (0, true);
        results = Enumerable.Range(0, maxWin + 1).ToDictionary(static wins => wins, static _ => 0);
    }

    public void Init()
    {
        lives = maxLives;
        numWin = 0;
        redBucket = blackBucket = numCards / 2;
    }

    public float GetWinProbability(int card) => card >= 0 && card < winProbability.Length ? winProbability[card] : -1;

    /// <returns>True for red.</returns>
    public bool Choose() => redBucket == blackBucket ? Chance.NextSingle() > 0.5f : redBucket > blackBucket;

    protected override void OnUpdate()
    {
        if (!running)
            return;
        Log.Info($"<color=yellow>Test {testDone}</color>");
        Play();
        results[numWin]++;
        running = ++testDone < numTests;
        if (!running)
            Finished?.Invoke();
    }

    void Play()
    {
        Init();
        while (redBucket + blackBucket > 0 && numWin < maxWin && lives > 0)
        {
            var red = Choose();
            var chance = GetWinProbability(numWin) is >= 0 and var fixedChance
                ? fixedChance
                : (float)(red ? redBucket : blackBucket) / (redBucket + blackBucket);
            var hasWon = Chance.NextSingle() < chance;
            if (hasWon)
                numWin++;
            else
                lives--;
            if (red == hasWon)
                redBucket--;
            else
                blackBucket--;
        }
    }
}
