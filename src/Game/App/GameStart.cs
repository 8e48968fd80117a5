using System.Reflection;
using Harbinet.Engine;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>The first thing that runs once the window stands.</summary>
public static class GameStart
{
    static GameStart()
    {
        SceneBuilders.Register(Assembly.GetExecutingAssembly());
        World.Emptied += static () => (Line, WebRequest.Relay) = (null, null);
    }

    /// <summary>The way to the server. It stays the same over restarts.</summary>
    public static IServerLine? Line { get; private set; }

    public static void Run(IServerLine line)
    {
        (Line, WebRequest.Relay) = (line, line.AsRelay());
        SceneManager.Load(BootstrapScene.Name);
    }
}
