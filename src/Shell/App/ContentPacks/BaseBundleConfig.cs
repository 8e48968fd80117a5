using Harbinet.Foundation;

namespace Zivazo;

/// <summary>
/// What a content pack carries, read from the JSON file of the asset's name. A field that holds a sprite, a texture, a sound
/// or a <see cref="Harbinet.App.SceneTemplate"/> is written as its name: a file of the pack, else one of the game's own.
/// </summary>
public class BaseBundleConfig
{
    /// <summary>Texts that come with the pack.</summary>
    public SerializationTranslationsBundleConfig[] translations = [];

    [NotStored] public string Name { get; set; } = "";

    public override string ToString() => Name;
}

/// <summary>Stands for a screen that a pack names. The screen itself is built by the program.</summary>
public sealed class BundleScene : BaseBundleConfig;
