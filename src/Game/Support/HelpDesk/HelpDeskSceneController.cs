namespace Harbinet.Support;

/// <summary>Opens the help desk on a section, or on the conversation.</summary>
public sealed class HelpDeskSceneContext : ISceneContext
{
    public const string ContactUsTargetName = "ContactUs";

    /// <summary>A section's name as the player reads it, or <see cref="ContactUsTargetName"/>.</summary>
    public string? targetGroupName;
}

public sealed class HelpDeskSceneController : SuperFunSceneController
{
    public const string SceneName = "HelpDesk";

    /// <summary>The screen's own way back, until it leaves.</summary>
    public HelpDeskExtraController extraController = null!;

    string targetGroupName = "";

    public HelpDeskSceneController() => backBehaviour = BackBehaviour.Custom;

    public string TargetGroupName => targetGroupName;

    /// <summary>Whether the next step back leads out of the screen.</summary>
    public bool IsLeaving { get; set; }

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        targetGroupName =
            context is HelpDeskSceneContext { targetGroupName: { } target } && !string.IsNullOrWhiteSpace(target) ? target : "";
    }

    public override BackButtonData GetBackCustomData()
    {
        if (IsLeaving)
            return new(BackBehaviour.Default, redirectedScene);
        extraController.StepBack();
        return new(BackBehaviour.Blocked, redirectedScene);
    }
}

/// <summary>From the conversation back to the questions, from an answer back to the sections, and from there out.</summary>
public sealed class HelpDeskExtraController : Component
{
    public HelpDeskRootController hdRootController = null!;
    public HelpDeskFaqController hdFaqController = null!;
    public SceneObject faqPanel = null!, chatPanel = null!;
    public SceneObject? loadingScreen;

    public void OnClose() => loadingScreen?.SetActive(true);

    public void StepBack()
    {
        if (UploadedImage.Exist && UploadedImage.Instance.IsShown)
            UploadedImage.Instance.Hide();
        else if (chatPanel.ActiveSelf)
            hdRootController.ContactBack();
        else if (faqPanel.ActiveSelf)
            hdFaqController.Button_Back();
    }
}

/// <summary>A link to what is said about deleting an account.</summary>
public sealed class OpenDeletePlayerFaq : Component
{
    public void DeletePlayerLink() => ServiceLocator.NavigationSystem.EnqueueNavigation(HelpDeskSceneController.SceneName,
        new HelpDeskSceneContext { targetGroupName = HelpDeskFaqSectionDetails.AccountDeletion.GetLocalization() });
}
