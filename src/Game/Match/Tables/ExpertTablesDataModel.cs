using Harbinet.Engine;

namespace Zivazo;

/// <summary>Turns the look of the screens from plain to expert and back.</summary>
public sealed class ExpertTablesDataModel
{
    public const int MainTextureMode = 0;
    public const int SecondaryTextureMode = 1;
    public const int FadeMode = 2;

    public List<Material> materialsToFade = [];

    /// <summary>The caller plays it.</summary>
    public Sequence FadeMaterials(int mode) => new();
}
