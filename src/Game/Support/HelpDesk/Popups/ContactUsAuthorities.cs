using Harbinet.Foundation;
using Harbinet.Home;
using Harbinet.PopupToolbox;

namespace Harbinet.Support;

public enum ContactUsAuthorityPriority
{
    Default = 0,
    TooManyMessages = 10,
}

/// <summary>Turns to the conversation.</summary>
public sealed class ContactUsChangePageAuthority : Authority, IEntryPointHandler<ContactUsEntryPoint>
{
    public SceneObject[] pages = [];
    public SceneObject contactUsPage = null!;

    public override float Priority => (float)ContactUsAuthorityPriority.Default;

    public AuthorityDirective Execute(ContactUsEntryPoint entryPoint)
    {
        foreach (var page in pages)
            page.SetActive(page == contactUsPage);
        return AuthorityDirective.Break;
    }
}

/// <summary>Shows what the server has to say to whoever wants to write. It may end there.</summary>
public sealed class ContactUsTooManyMessageAuthority : Authority, IEntryPointHandler<ContactUsEntryPoint>
{
    public const string PopupType = "HelpDesk_TooManyMessages";

    const double SecondsBetweenTries = 3;

    public LoadBundleSceneButton loadBundleSceneButton = null!;

    HelpDeskPopupData? _contactUsWarningPopup;
    HelpDeskPopupData[] _popups = [];

    public bool FetchCompleted { get; private set; }

    public override float Priority => (float)ContactUsAuthorityPriority.TooManyMessages;

    public AuthorityDirective Execute(ContactUsEntryPoint entryPoint)
    {
        _contactUsWarningPopup = _popups.Active(ServiceLocator.NowProvider.UtcNow).FirstOrDefault();
        if (_contactUsWarningPopup is not { } popup)
            return AuthorityDirective.Continue;
        loadBundleSceneButton.Show(popup.customData.bundleSceneName is [_, ..] scene ? scene : popup.name, new(popup, isBanPopup: false));
        Log.Info(RecordJson.Write(popup));
        return popup.customData.blockUser ? AuthorityDirective.Break : AuthorityDirective.Continue;
    }

    protected override void OnStart() => Fetch().Forget();

    /// <summary>Tries until it works: nobody can write before.</summary>
    async Task Fetch()
    {
        while (!FetchCompleted)
            try
            {
                _popups = await PopupToolboxClient.ForOurServer(ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName)
                    .Fetch<HelpDeskPopupData>(PopupType);
                FetchCompleted = true;
            }
            catch (Exception error)
            {
                ExceptionHandler.HandleException(error);
                await Frames.Delay(SecondsBetweenTries, this);
            }
    }
}

static class HelpDeskPopupExtension
{
    /// <summary>Loads one of the help desk's popups from its pack.</summary>
    public static void Show(this LoadBundleSceneButton button, string scene, TooManyMessagesSceneContext context)
    {
        (button.BundleGroupType, button.ShowWaiting, button.UnloadSceneOnDisable) = (BundleGroup.HelpdeskPopup, true, true);
        (button.sceneName, button.Context) = (scene, context);
        // The screen below may still be coming.
        button.EnqueueLoadScene();
    }
}
