using Harbinet.Analytics.Events;
using Harbinet.NewHome.DownloadAppPopup;

namespace Harbinet.App;

/// <summary>The step that holds the start-up during maintenance, and asks for an update when this version is too old.</summary>
public sealed class UpdateRecommandedOperation : AppLoadingOperation
{
    public override void Run()
    {
        StopTimeOut();
        var versionControl = ServiceLocator.VersionControl;
        var maintenance = versionControl.GetVersionDataOfType(ControlType.Maintenance);
        if (maintenance.IsActive && (!maintenance.HasTimer || maintenance.EndDate > ServiceLocator.NowProvider.UtcNow))
            ServiceLocator.NavigationSystem.EnqueueNavigation(MaintenancePopupScene.Name, new MaintenanceSceneContext(maintenance));
        else if (!IsAtLeast(Application.Version, versionControl.GetVersionDataOfType(ControlType.Required).version))
            Ask(new(mustUpdate: true, UpdateApp), "UpdateRequired");
        else if (!IsAtLeast(Application.Version, versionControl.GetVersionDataOfType(ControlType.Recommended).version))
            Ask(new(mustUpdate: false, UpdateApp, Continue), "UpdateRecommended");
        else
            Completed = true;
    }

    /// <summary>
    /// A part that is missing or no number counts as 0, so 2.9 equals 2.9.0; <see cref="VersionUtils"/> takes it for lower.
    /// </summary>
    public static bool IsAtLeast(string? installed, string? wanted)
    {
        var (own, other) = (PartsOf(installed), PartsOf(wanted));
        return Enumerable.Range(0, Math.Max(own.Length, other.Length))
            .Select(i => own.ElementAtOrDefault(i).CompareTo(other.ElementAtOrDefault(i)))
            .FirstOrDefault(static order => order != 0) >= 0;

        static int[] PartsOf(string? version) =>
            [.. (version ?? "").Split('.').Select(static part => int.TryParse(part, out var number) ? number : 0)];
    }

    static void Ask(DownloadAppData question, string elementId)
    {
        ScenesOmnibus.SetSceneContext(DownloadAppScene.Name, question);
        SceneManager.Load(DownloadAppScene.Name, additive: true);
        ServiceLocator.Analytics.SendEvent(new NavigationOpenelement(elementId));
    }

    static void UpdateApp()
    {
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith("update", "version_control"));
        Log.Info("[UpdateRecommandedOperation] Open URL");
        AppLinks.OpenStore();
    }

    void Continue()
    {
        if (SceneManager.Find(DownloadAppScene.Name) is { } question)
            SceneManager.Unload(question);
        Completed = true;
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith("continue", "version_control"));
        Log.Info("[AppLoadingOperation] UpdateRecommandedOperation COMPLETED");
    }
}
