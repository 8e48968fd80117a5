using Harbinet.Foundation;
using Harbinet.NewHome.DownloadAppPopup;
using Harbinet.PopupToolbox;

namespace Harbinet.App;

public sealed class PreOpenAppPopupData : PopupData, IMaintenanceData
{
    public string version = "";
    public string endDate = "";

    public string Version => version;
    public bool IsActive => active.Contains(ServiceLocator.NowProvider.UtcNow);
    public string DescriptionKey => text;
    public bool HasTimer => !string.IsNullOrWhiteSpace(endDate) && EndDate > ServiceLocator.NowProvider.UtcNow;
    public DateTime EndDate => string.IsNullOrWhiteSpace(endDate) ? ServiceLocator.NowProvider.LocalNow : endDate.ToDateTime();
}

/// <summary>The step that asks for a notice of maintenance without a login, for when nobody can sign in.</summary>
public sealed class PreOpenAppPopup : AppLoadingOperation
{
    public override void Run() => Ask().Forget();

    async Task Ask()
    {
        Log.Info("[POPUP TOOLBOX] Loading PreOpenApp Popup");
        try
        {
            var client = PopupToolboxClient.ForOurServer(ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName);
            var notices = await client.Fetch<PreOpenAppPopupData>("Maintenance_PreOpenApp");
            if (!IsDestroyed && Array.Find(notices, static each => each.IsActive) is { } notice)
            {
                Log.Info("[POPUP TOOLBOX] Loading PreOpenApp Scene with " + RecordJson.Write(notice));
                StopTimeOut();
                ServiceLocator.NavigationSystem.EnqueueNavigation(MaintenancePopupScene.Name, new MaintenanceSceneContext(notice));
                return;
            }

            Log.Info("[POPUP TOOLBOX] No PreOpenApp Popup");
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }

        Completed = true;
    }
}
