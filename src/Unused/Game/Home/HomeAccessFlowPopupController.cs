namespace Zivazo;

/// <summary>The panel that explains one part of the home screen.</summary>
public readonly record struct AccessFlowTypeToPanel(AccessFlowType Accessflowtype, SceneObject AfGameobject);

/// <summary>
/// Points a new player at one part of the home screen: explains it, lifts it above the darkened screen, and keeps the screen
/// from being scrolled away under it.
/// </summary>
public sealed class HomeAccessFlowPopupController : PanelSceneController
{
    public ObjectEnhancer? enhancer;
    public SceneObject backButton = null!;
    public List<AccessFlowTypeToPanel> keyPanelList = [];

    HomeAccessFlowPopupContext? context;

    /// <summary>Without anything to explain, the popup closes itself.</summary>
    public override void SetContext(ISceneContext? context)
    {
        if (context is not HomeAccessFlowPopupContext flow)
        {
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
            return;
        }

        Release();
        base.SetContext(flow);
        this.context = flow;
        Explain(flow.accessFlowType);
        if (flow.objToEnhance.IsPresent())
            enhancer.OrNull()?.Enhance(flow.objToEnhance);
        flow.scroll.OrNull()?.Lock(this);
        backButton.SetActiveIfNot(flow.canNavigateBack);
    }

    public void OnBackButtonClicked()
    {
        Release();
        ServiceLocator.NavigationSystem.NavigateBackImmediate();
    }

    // The popup may also be left by other ways than its own button.
    protected override void OnDisable()
    {
        base.OnDisable();
        Release();
    }

    void Explain(AccessFlowType type)
    {
        var panel = keyPanelList.Find(entry => entry.Accessflowtype == type).AfGameobject;
        foreach (var entry in keyPanelList)
            entry.AfGameobject.SetActiveIfNot(entry.AfGameobject == panel);
    }

    void Release()
    {
        if (context is null)
            return;
        if (context.objToEnhance is { } lifted)
            enhancer.OrNull()?.Unenhance(lifted);
        context.scroll.OrNull()?.Unlock(this);
        context = null;
    }
}
