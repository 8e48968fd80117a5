using System.Runtime.CompilerServices;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools.Touring;
using Zivazo;

namespace Harbinet.Tools.Listening;

/// <summary>Walks a leg of the tour with its sound on.</summary>
public static class Listener
{
    const double Frame = 1 / 60.0;

    /// <summary>How loud each effect is by itself, in LUFS.</summary>
    public static IEnumerable<(SoundId Effect, double Loudness)> Effects()
    {
        // The shell asks the game who plays, and alone it has none.
        RuntimeHelpers.RunModuleConstructor(typeof(GameStart).Module.ModuleHandle);
        foreach (var effect in Enum.GetValues<SoundId>())
        {
            using var stage = new HeadlessStage();
            Preferences.UseMemory();
            using var ear = new Ear($"{effect}");
            FXController.Instance.PlaySoundWithDuration(effect, 3);
            stage.Run(5);
            yield return (effect, ear.Report().Loudest);
        }
    }

    public static SoundReport Walk(Leg leg)
    {
        using var rig = new GameRig(leg.Start) { LongestFrame = Frame };
        using var ear = new Ear(leg.Name);
        try
        {
            leg.Walk(new Tourist(rig, static _ => { }), rig);
        }
        catch (TimeoutException error)
        {
            // The tour itself tells of legs that can't be walked to their end; until there, this one was heard.
            Console.Error.WriteLine($"{leg.Name}: {error.Message.Split('\n')[0]}");
        }

        return ear.Report();
    }
}
