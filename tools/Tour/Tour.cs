using System.Reflection;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>One walk through the game, in one window and one language, and what was found on the way.</summary>
/// <param name="album">Takes the pictures; without one nothing is drawn.</param>
/// <param name="way">Plainly, unless told otherwise.</param>
/// <param name="takesMoney">Whether the server does.</param>
public sealed class Tour((int Width, int Height) size, string language, Album? album = null, Way? way = null, bool takesMoney = true)
{
    readonly Way way = way ?? new Plain();
    readonly HashSet<string> reached = [];
    readonly HashSet<string> found = [];
    readonly List<string> faults = [];
    readonly List<string> missedPhrases = [];

    public static IReadOnlyList<Leg> Legs { get; } = AllOf<Leg>(static leg => leg.Name);

    public (int Width, int Height) Size => size;

    public int Stops { get; private set; }

    /// <summary>Each fault once, with the stop at which it showed first.</summary>
    public IReadOnlyList<string> Faults => faults;

    /// <summary>The game's scenes that no leg has shown so far.</summary>
    public IEnumerable<string> Unreached => GameTypes.All
        .SelectMany(static type => type.GetCustomAttributes<SceneAttribute>(inherit: false)).Select(static scene => scene.Name)
        .Except(reached).Order(StringComparer.Ordinal);

    public void Walk(Leg leg) => way.Walk(leg, this);

    /// <summary>
    /// Once along the leg, from an empty profile. If it can't be walked to its end, that is a fault like any other, so that
    /// the next ones are still seen.
    /// </summary>
    /// <param name="atStop">Told the stop's name.</param>
    /// <param name="before">Prepares the game before its start.</param>
    /// <param name="after">Looks at the game once the leg is over.</param>
    public void Go(Leg leg, Action<GameRig, string> atStop, Action<GameRig>? before = null, Action<GameRig>? after = null,
        (int Width, int Height)? window = null)
    {
        Action<LocalServer> decide = server => server.Settings.allowTestPurchases = takesMoney;
        using var rig =
            new GameRig(leg.Start with { Size = window ?? size, Language = language, Start = false, Server = decide + leg.Start.Server });
        var stops = 0;
        SceneManager.SceneLoaded += Reach;
        PhraseLocalization.PhraseMissed += Miss;
        try
        {
            before?.Invoke(rig);
            if (leg.Start.Start)
                rig.Launch();
            leg.Walk(new Tourist(rig, StopAt), rig);
            after?.Invoke(rig);
            Note($"{leg.Name}, at its end", rig.Errors);
        }
        catch (Exception error) when (error is TimeoutException or InvalidOperationException or ArgumentException)
        {
            Note($"{leg.Name}, after stop {stops}", [error.Message]);
            StopAt("stuck");
        }
        finally
        {
            PhraseLocalization.PhraseMissed -= Miss;
            SceneManager.SceneLoaded -= Reach;
        }

        void StopAt(string sight)
        {
            Stops++;
            atStop(rig, $"{leg.Name}-{++stops:00}-{sight}");
        }
    }

    public void Picture(string stop, GameRig rig) => album?.Add(stop, rig);

    /// <summary>Notes what can be told to be wrong without looking.</summary>
    public void Check(string stop, GameRig rig)
    {
        Note(stop, [.. rig.Errors, .. Flaws.Of(rig), .. missedPhrases.Select(static key => $"no text for '{key}'")]);
        missedPhrases.Clear();
    }

    public void Note(string place, IEnumerable<string> flaws) => faults.AddRange(
        flaws.Where(flaw => !Exemption.Covers(way, place, flaw) && found.Add(flaw)).Select(flaw => $"{place}: {flaw}"));

    /// <summary>One of each kind, in the order of their names.</summary>
    internal static T[] AllOf<T>(Func<T, string> nameOf) =>
    [
        .. typeof(T).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
            .Select(static type => (T)Activator.CreateInstance(type)!).OrderBy(nameOf, StringComparer.Ordinal),
    ];

    void Reach(Scene scene) => reached.Add(scene.Name);

    /// <summary>While the game closes, labels ask for their texts after the tables have gone.</summary>
    void Miss(string phrase)
    {
        if (Flaws.LooksLikeAKey(phrase) && PhraseLocalization.CurrentPhrases.Count > 0)
            missedPhrases.Add(phrase);
    }
}
