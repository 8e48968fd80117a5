using System.Reflection;
using Harbinet.Engine;
using Harbinet.NewHome;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.App;

/// <summary>The first thing that runs once the window stands: from the tables to a match and back.</summary>
public static class GameStart
{
    public static void Run(IServerLine? line = null)
    {
        if (line is not null)
            ChosenServer.Line = line;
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
