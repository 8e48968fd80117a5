using Harbinet.Engine;
using ZivazoV2;

namespace Harbinet.Tools.RandomPlay;

/// <summary>The game under the random player's hands. All time passes here, and the log is read after every frame.</summary>
sealed class Session : IDisposable
{
    /// <summary>Frames are as uneven as on a busy machine.</summary>
    static readonly double[] FrameLengths = [1 / 60.0, 1 / 30.0, 0.05, 0.1, 0.1, 0.1];

    readonly Company company;
    readonly Watchdog watchdog;
    double frame = FrameLengths[0];

    public Session(RigOptions options)
    {
        // Not the sequence from which the game and the server draw.
        Chance = new(~(options.Seed * 7919));
        Rig = new(options with { Start = false });
        Mishaps = new(this);
        company = new(this);
        Acquaintances = options.IsNewPlayer ? null : new(this);
        watchdog = new(this);
        Errors = new(Mishaps);
    }

    public GameRig Rig { get; }

    public Random Chance { get; }

    public Diary Diary { get; } = new();

    public Mishaps Mishaps { get; }

    public ErrorWatch Errors { get; }

    /// <summary>A new player has none.</summary>
    public Acquaintances? Acquaintances { get; }

    public bool IsAtTheTable => SceneManager.Find("UIGame") is not null || SceneManager.Find("UITutorial") is not null;

    public bool ShowsAResult => IsAtTheTable && SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true };

    public bool Happens(double likelihood) => Chance.NextDouble() < likelihood;

    public double Between(double least, double most) => least + (most - least) * Chance.NextDouble();

    public T AnyOf<T>(IReadOnlyList<T> all) => all[Chance.Next(all.Count)];

    public void Wait(double seconds, Action? eachFrame = null)
    {
        frame = AnyOf(FrameLengths);
        for (var end = Diary.Now + seconds; Diary.Now < end;)
        {
            eachFrame?.Invoke();
            // Nothing is learnt from the short frames of a long wait.
            Frame(end - Diary.Now > 1 ? MatchRoad.LongFrame : frame);
        }
    }

    /// <summary>False when the time was over first.</summary>
    public bool WaitUntil(Func<bool> done, double within)
    {
        for (var end = Diary.Now + within; !done(); Frame(MatchRoad.LongFrame))
            if (Diary.Now > end)
                return false;
        return true;
    }

    public void Frame() => Frame(frame);

    /// <summary>Without a word to the game: it has no time to save anything.</summary>
    public void Kill()
    {
        Rig.Kill();
        Rig.Launch(wait: false);
    }

    public void Dispose()
    {
        Errors.Dispose();
        Diary.Dispose();
        Rig.Dispose();
    }

    void Frame(double seconds)
    {
        Rig.Step(seconds);
        Diary.Now += seconds;
        Mishaps.Step();
        company.Step();
        Acquaintances?.Step();
        watchdog.Step();
        if (Application.IsQuitRequested)
        {
            Diary.Note("the game has quit, and is started again");
            Rig.Relaunch(wait: false);
        }

        if (Rig.Server.Errors is [var error, ..])
            throw new FaultFoundException($"The server has logged an error: {error}");
        if (Errors.Unexpected is { } unexpected)
            throw new FaultFoundException($"The game has logged an error: {unexpected}");
    }
}
