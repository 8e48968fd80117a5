using System.Reflection;
using Harbinet.App;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>One walk through the game, in one window and one language, and what was found on the way.</summary>
/// <param name="album">Takes the pictures; without one nothing is drawn.</param>
public sealed class Tour((int Width, int Height) size, string language, Album? album = null)
{
    readonly HashSet<string> reached = [];
    readonly HashSet<string> found = [];
    readonly List<string> faults = [];
    readonly List<string> missedPhrases = [];

    public static IReadOnlyList<Leg> Legs { get; } =
    [
        .. typeof(Leg).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Leg)) && !type.IsAbstract)
            .Select(static type => (Leg)Activator.CreateInstance(type)!).OrderBy(static leg => leg.Name, StringComparer.Ordinal),
    ];

    public int Stops { get; private set; }

    /// <summary>Each fault once, with the stop at which it showed first.</summary>
    public IReadOnlyList<string> Faults => faults;

    /// <summary>The game's scenes that no leg has shown so far.</summary>
    public IEnumerable<string> Unreached => GameTypes.All
        .SelectMany(static type => type.GetCustomAttributes<SceneAttribute>(inherit: false)).Select(static scene => scene.Name)
        .Except(reached).Order(StringComparer.Ordinal);

    /// <summary>A leg that can't be walked to its end is a fault like any other, so that the next ones are still seen.</summary>
    public void Walk(Leg leg)
    {
        using var rig = new GameRig(leg.Start with { Size = size, Language = language, Start = false });
        var stops = 0;
        SceneManager.SceneLoaded += Reach;
        PhraseLocalization.PhraseMissed += Miss;
        try
        {
            if (leg.Start.Start)
                rig.Launch();
            leg.Walk(new Tourist(rig, StopAt), rig);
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
            var stop = $"{leg.Name}-{++stops:00}-{sight}";
            Stops++;
            album?.Add(stop, rig);
            Note(stop, [.. rig.Errors, .. Flaws.Of(rig), .. missedPhrases.Select(static key => $"no text for '{key}'")]);
            missedPhrases.Clear();
        }
    }

    void Reach(Scene scene) => reached.Add(scene.Name);

    /// <summary>While the game closes, labels ask for their texts after the tables have gone.</summary>
    void Miss(string phrase)
    {
        if (Flaws.LooksLikeAKey(phrase) && PhraseLocalization.CurrentPhrases.Count > 0)
            missedPhrases.Add(phrase);
    }

    void Note(string place, IEnumerable<string> flaws) => faults.AddRange(flaws.Where(found.Add).Select(flaw => $"{place}: {flaw}"));
}
