using Harbinet.Analytics;

namespace Harbinet.App;

/// <summary>The sections of the game's configuration that the shell itself reads.</summary>
public abstract class ShellConfig
{
    /// <summary>Phrases that replace those of the game's own tables.</summary>
    public SerializationTranslationsConfig[] translations = [];

    public AnalyticsLoggerConfig analyticsLoggerConfig = new();
    public SceneExperimentOverride sceneExperimentOverride = new();
}
