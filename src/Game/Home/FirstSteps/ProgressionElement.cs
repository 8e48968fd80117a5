namespace Harbinet.FTUE;

/// <summary>One of the player's first steps, with what the configuration says of it.</summary>
public sealed class ProgressionElement(
    string id, ProgressionElement.ElementState state, int progress, int target, string sceneName,
    string projectSceneName, string virtualGood)
{
    public enum ElementState
    {
        Completed = 0,
        Waiting = 1,
        InProgress = 2,
    }

    public string Id => id;
    public ElementState State => state;
    public int Progress => progress;
    public int Target => target;
    public string SceneName => sceneName;
    public string ProjectSceneName => projectSceneName;

    /// <summary>The id of its prize.</summary>
    public string VirtualGood => virtualGood;
}

/// <summary>The player's steps in their order.</summary>
public sealed class ProgressionElementConfig : GenericDataConfig<ProgressionElement>;
