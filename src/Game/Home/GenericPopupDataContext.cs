namespace Zivazo;

/// <summary>What the popup "GenericPopup" says and does; the texts are localization keys.</summary>
public sealed class GenericPopupDataContext : ISceneContext
{
    public string title = "";
    public string description = "";
    public string positiveButton = "";
    public string negativeButton = "";
    public Action? positiveAction;
    public Action? negativeAction;
    public bool showNegativeButton;
}
