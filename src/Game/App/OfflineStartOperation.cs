/*
 * Ends the start-up by filling gaps in the configuration and, while no "HomePanel" scene is
 * registered, making the table chooser the default scene. The Road component then waits for a
 * scene with a TableChooser and connects its Play event to a match. When the player leaves that
 * match, the tables load again.
 */
using Harbinet.Engine;
using Harbinet.NewHome;
using Zivazo;

namespace Harbinet.App;

/// <summary>Until the home screen leads to a match: from the tables to a match against computer players, and back.</summary>
sealed class OfflineStartOperation : AppLoadingOperation
{
    public const string Tables = "TableChooser";

    public static bool LeadsToTables => !SceneManager.IsRegistered("HomePanel");

    public override void Run()
    {
        // Reads MainConfig and RuzuraDeze from ServiceLocator, so both must be set before this
        // step runs.
        OfflineStart.FillGaps();
        if (LeadsToTables)
        {
            ((NavigationSystem)ServiceLocator.NavigationSystem).defaultSceneName = Tables;
            ServiceLocator.NavigationSystem.SetNavigationBackRule(static () => SceneManager.ActiveScene.Name != "Match");
            ServiceLocator.AssetBundleManager.SceneObject.AddComponent<Road>();
        }

        Completed = true;
    }

    sealed class Road : Component
    {
        protected override void OnEnable() => SceneManager.SceneLoaded += Offer;

        protected override void OnDisable() => SceneManager.SceneLoaded -= Offer;

        static void Offer(Scene scene)
        {
            // Scenes load for other reasons too; those without a chooser are passed over.
            if (scene.FindComponent<TableChooser>() is not { } chooser)
                return;
            MusicController.Instance.InitMainMusic();
            // The handler belongs to the chooser just loaded, so each return to the tables
            // connects the new one.
            chooser.Play += static table =>
            {
                SceneManager.Load("UIGame");
                OfflineMatch.Begin(table).Left += static (_, _) => SceneManager.Load(Tables);
            };
        }
    }
}
