using Harbinet.Home;

namespace Zivazo;

/// <summary>What "GenericPopup" says and does. Its buttons close nothing by themselves: the actions decide.</summary>
public sealed class GenericPopupDataContext : ISceneContext
{
    public string? titleKey;
    public string? descriptionKey;
    public string positiveButtonKey = "confirm";
    public string negativeButtonKey = "cancel";
    public Action? positiveAction;
    public Action? negativeAction = static () => ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    public bool hasNegativeButton = true;
}

public enum WarningPopupAlertLevel
{
    Low = 0,
    High = 1,
}

/// <summary>What "WarningPopup" says. The player can't go back before confirming, and without a button not at all.</summary>
public sealed class WarningPopupDataContext : ISceneContext
{
    public WarningPopupAlertLevel alertLevel = WarningPopupAlertLevel.High;

    /// <summary>Shown as it stands when it has no translation; so is the description.</summary>
    public string? titleKey;

    public string? descriptionKey;

    /// <summary>One of the folder "notices", or none.</summary>
    public string? picture;

    public DateTime? endTimerDate;
    public string? confirmButtonKey = "confirm";

    /// <summary>Where confirming leads; back, when it is empty.</summary>
    public string? originalScene = HomePanelController.SceneName;

    public Action? confirmAction;
}

/// <summary>What "DefaultInfoPopup" explains, step by step. The texts are translated already.</summary>
public sealed class DefaultInfoPopupSceneContext : ISceneContext
{
    public string Title { get; set; } = "";
    public InfoPopupStepDataContext[] Steps { get; set; } = [];
    public Action? OnNavigateBackCallback { get; set; }
}

/// <param name="Step">Builds an <see cref="InfoPopupStep"/>, as <c>InfoSteps.Illustrated</c> does.</param>
public sealed record InfoPopupStepDataContext(Element Step, string StepLocalization);
