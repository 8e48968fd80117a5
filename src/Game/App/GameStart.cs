using System.Reflection;
using Harbinet.Engine;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>The first thing that runs once the window stands.</summary>
public static class GameStart
{
    static GameStart() => SceneBuilders.Register(Assembly.GetExecutingAssembly());

    /// <param name="line">The way to the server. It stays the same over restarts.</param>
    public static void Run(IServerLine line)
    {
        ChosenServer.Line = line;
        SceneManager.Load(BootstrapScene.Name);
    }
}
