using System.Reflection;
using Harbinet.Engine;
using Harbinet.NewHome;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.App;

/// <summary>The first thing that runs once the window stands: from the tables to a match and back.</summary>
public static class GameStart
{
    static GameStart() => World.Emptied += static () => Line = null;

    /// <summary>It stays the same over restarts.</summary>
    public static IServerLine? Line { get; private set; }

    public static void Run(IServerLine? line = null)
    {
        Line = line;
        SceneBuilders.Register(Assembly.GetExecutingAssembly());
        var logging = new SceneObject("Logging");
        DontDestroyOnLoadManager.DontDestroyOnLoad(logging);
        logging.AddComponent<EngineLoggerBehaviour>();
        OfflineStart.Run();
        ShowTables();
    }

    static void ShowTables()
    {
        var scene = SceneManager.Load("TableChooser");
        scene.FindComponent<TableChooser>()!.Play += SitDown;
        MusicController.Instance.InitMainMusic();
    }

    static void SitDown(GameTable table)
    {
        SceneManager.Load("Match");
        OfflineMatch.Begin(table).Left += (_, _) => ShowTables();
    }
}
