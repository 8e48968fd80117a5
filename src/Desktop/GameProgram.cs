using System.Runtime.InteropServices;
using Harbinet.Engine;

namespace Harbinet.Desktop;

/// <summary>Brings up profile, window and sound, plays until the window closes, and puts everything away.</summary>
public static class GameProgram
{
    /// <returns>The exit code: 0 after a game that was closed, 1 when it could not be shown or broke.</returns>
    public static int Run(string[] args, Action startGame)
    {
        try
        {
            using var profile = ProfileFolder.Take(NameOfProfile(args));
            Log.KeepIn(Path.Combine(profile.Path, "log.txt"));
            Application.UseProfile(profile.Name, profile.Path);
            Play(profile, startGame);
            return 0;
        }
        catch (StartException error)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
        catch (Exception error)
        {
            Log.Exception(error, "Zivazo ends because of an error");
            return 1;
        }
    }

    static void Play(ProfileFolder profile, Action startGame)
    {
        // Ctrl+C and a request to end close the game like its close button does.
        void Close(PosixSignalContext signal)
        {
            signal.Cancel = true;
            Application.Quit();
        }

        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        MainThread.Claim();
        using var window = new GameWindow(profile.IsFirst ? "Zivazo" : $"Zivazo · {profile.Name}");
        startGame();
        using var sound = new SoundDevice();
        new FrameLoop(window, sound).Run();
        World.Quit();
        Preferences.Save();
    }

    static string? NameOfProfile(string[] args) => args switch
    {
        [] => null,
        ["--profile", var name] => name,
        _ => throw new StartException("Zivazo knows one option: --profile NAME."),
    };
}

/// <summary>The game can't begin, for a reason that the player can understand and mend.</summary>
sealed class StartException(string message) : Exception(message);
