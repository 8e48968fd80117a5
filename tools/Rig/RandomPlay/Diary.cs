using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <summary>Something that must not happen in the game has happened.</summary>
sealed class FaultFoundException(string message) : Exception(message);

/// <summary>The course of a run: its time, the scenes that it met and its last steps.</summary>
sealed class Diary : IDisposable
{
    const int KeptSteps = 40;

    readonly Queue<string> last = [];

    /// <summary>For somebody who wants to read all of it.</summary>
    public event Action<string>? Noted;

    /// <summary>Before the player's next step, with the screen as the player sees it.</summary>
    public event Action? Acts;

    public Diary() => SceneManager.ActiveSceneChanged += Arrive;

    /// <summary>Seconds that were played, through all restarts.</summary>
    public double Now { get; set; }

    public int Steps { get; private set; }

    /// <summary>Follows from every line so far: two runs with the same one went the same way.</summary>
    public uint Fingerprint { get; private set; }

    public SortedDictionary<string, int> Visits { get; } = new(StringComparer.Ordinal);

    public IReadOnlyCollection<string> LastSteps => last;

    public void Step(string what)
    {
        Acts?.Invoke();
        Steps++;
        Note(what);
    }

    public void Visit(string place)
    {
        Visits[place] = Visits.GetValueOrDefault(place) + 1;
        Note($"    -> {place}");
    }

    public void Note(string what)
    {
        var line = $"{TimeSpan.FromSeconds(Now):h\\:mm\\:ss\\.ff} {what}";
        foreach (var letter in line)
            Fingerprint = (Fingerprint ^ letter) * 16777619;
        Noted?.Invoke(line);
        last.Enqueue(line);
        if (last.Count > KeptSteps)
            last.Dequeue();
    }

    public void Dispose() => SceneManager.ActiveSceneChanged -= Arrive;

    void Arrive(Scene? before, Scene now) => Visit(now.Name);
}
