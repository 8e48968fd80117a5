using Zivazo;

namespace Harbinet.FTUE;

public sealed class FTUESceneController : PanelSceneController
{
    public const string SceneName = "FTUEPanel";
}
