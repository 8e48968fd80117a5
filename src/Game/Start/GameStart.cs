using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>The game as its host sees it, in the order of the calls. Only <see cref="Run"/> is needed.</summary>
public static class GameStart
{
    /// <summary>A picture for the window that needs nothing else of the game. The loading screen takes its place unnoticed.</summary>
    public static void ShowCover() => ScreenScene.BuildCanvas("Cover", 0, StartLook.AtNought());

    /// <summary>Once, before the first scene is loaded by its name.</summary>
    public static void RegisterScenes() => GameTypes.RegisterScenes();

    /// <param name="line">The way to the server. It stays the same over restarts.</param>
    public static void Run(IServerLine line)
    {
        DeviceCulture.TakeUp();
        Sprites.ReadAhead(StartLook.Pictures);
        if (!SceneManager.IsRegistered(BootstrapScene.Name))
            RegisterScenes();
        ChosenServer.Line = line;
        SceneManager.Load(BootstrapScene.Name);
    }
}
