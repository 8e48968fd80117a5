using System.Runtime;
using System.Runtime.InteropServices;
using Harbinet.App;
using Harbinet.Backend;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Desktop;

/// <summary>Brings up profile, window and sound, plays until the window closes, and puts everything away.</summary>
public static class GameProgram
{
    /// <summary>In bytes, several times what the game needs of its own objects. Pictures come on top.</summary>
    const long MostMemory = 400 << 20;

    /// <summary>Ten times the longest that an honest server sends: its catalogue has some 500 entries.</summary>
    const int LongestList = 5000;

    /// <returns>The exit code: 0 after a game that was closed, 1 when it could not be shown or broke.</returns>
    /// <param name="showCover">Builds what the window shows while the game starts.</param>
    public static int Run(string[] args, Action<IServerLine> startGame, bool wakesServer = true, Action? showCover = null)
    {
        if (args.Contains("--help") || args.Contains("-h"))
        {
            Terminal.Say(Console.Out, GameOptions.Help);
            return 0;
        }

        try
        {
            // Windows starts a program right out of a zip, and many copy one to their desktop.
            if (!Directory.Exists(Sprites.Folder))
                throw new StartException("Zivazo can't start without what lies beside it: unpack the whole folder, and start it there.");
            var options = GameOptions.Parse(args);
            using var profile = ProfileFolder.Take(options.Profile);
            // Other processors compile ahead what the last start has needed.
            ProfileOptimization.SetProfileRoot(profile.Path);
            ProfileOptimization.StartProfile("start.profile");
            var line = LineTo(options.Server ?? GameOptions.ServerNamedIn(AppContext.BaseDirectory), wakesServer);
            Log.KeepIn(Path.Combine(profile.Path, "log.txt"));
            Log.InBrief = InBrief;
            NetworkLine.MostMemory = MostMemory;
            RecordJson.LongestList = LongestList;
            PackStore.StartTrial = static folder => HomeServer.StartProgram("zivazo", PictureTrial.Command, folder);
            Photographs.StartReader = static () => HomeServer.StartProgram("zivazo", PhotographReader.Command);
            Application.LaunchLink = options.Link;
            Application.UseProfile(profile.Name, profile.Path);
            Play(profile, showCover, () => startGame(line));
            return 0;
        }
        catch (StartException error)
        {
            Terminal.Say(Console.Error, error.Message);
            return 1;
        }
        catch (Exception error)
        {
            Log.Exception(error, "Zivazo ends because of an error");
            return 1;
        }
    }

    static string? InBrief(Exception? error) => error switch
    {
        null => null,
        AppLoadingTimeoutException => "The start takes longer than usual.",
        ServerUnreachableException or UnusableProfileException => error.Message,
        _ => InBrief(error.InnerException),
    };

    static void Play(ProfileFolder profile, Action? showCover, Action startGame)
    {
        // Ctrl+C and a request to end close the game cleanly, and without a question.
        void Close(PosixSignalContext signal)
        {
            signal.Cancel = true;
            Application.Quit();
        }

        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        MainThread.Claim();
        using var window = new GameWindow(profile.IsFirst ? "Zivazo" : $"Zivazo · {profile.Name}");
        if (showCover is not null)
            new Cover(profile.Path, showCover).ShowIn(window);
        startGame();
        using var sound = new SoundDevice();
        new FrameLoop(window, sound).Run();
        World.Quit();
        Preferences.Save();
        if (Application.QuitReason is { } reason)
            throw new StartException(reason);
    }

    static NetworkLine LineTo(string? server, bool wakesServer)
    {
        if (server is not null)
            return NetworkLine.To(server)
                ?? throw new StartException(
                    $"\"{server}\" is no server's address: write it as HOST or HOST:PORT, after --server or in server.txt.");
        var home = new HomeServer(UserFolder.HomeServer);
        // It comes up while the window does. Should it fail, the sign-in asks again and tells the player.
        if (wakesServer)
            home.Find();
        return NetworkLine.ToHome(home);
    }
}

/// <summary>The game can't begin, for a reason that the player can understand and mend.</summary>
sealed class StartException(string message) : Exception(message);
