using com.Harbinet.Layout;

namespace Zivazo;

/// <summary>What a new player is shown on the home screen.</summary>
public enum AccessFlowType
{
    PlayButton,
    MetagamesButton,
    ChestButton,
    ChallengesButton,
    ChooseTable,
}

/// <summary>Which part of the home screen is explained, and how.</summary>
public sealed class HomeAccessFlowPopupContext : ISceneContext
{
    public AccessFlowType accessFlowType;

    /// <summary>Stands out above the darkened screen, where it can be pressed.</summary>
    public SceneObject? objToEnhance;

    /// <summary>Stays where it is meanwhile.</summary>
    public SnappedScroll? scroll;

    public bool canNavigateBack;
}
