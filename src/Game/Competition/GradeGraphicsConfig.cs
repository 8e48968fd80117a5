using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>The look of a grade; grade n has the material with the number n.</summary>
public enum GradeMaterial
{
    Beginner = 0,
    Novice = 1,
    Expert = 2,
    Master = 3,
    Legend = 4,
    Elite = 5,
    Epic = 6,
}

public sealed class GradeGraphicsConfig : RankingGraphicsConfig
{
    public List<GradeGraphic> graphics =
    [
        Look(GradeMaterial.Beginner, "C4834F"),
        Look(GradeMaterial.Novice, "55D68F"),
        Look(GradeMaterial.Expert, "5B9BF0"),
        Look(GradeMaterial.Master, "FA8066"),
        Look(GradeMaterial.Legend, "B586F0"),
        Look(GradeMaterial.Elite, "38C2B6"),
        Look(GradeMaterial.Epic, "FFD966"),
    ];

    public override IRankingGraphic GetGraphics(Enum material) => Find(graphics, material);

    static GradeGraphic Look(GradeMaterial material, string color)
    {
        var name = material.ToString().ToLowerInvariant();
        var emblem = Sprites.Get($"ranks/grade-{name}");
        return new()
        {
            material = material, frame = Frame($"ranks/grade-frame-{name}"), bigShield = emblem, smallShield = emblem,
            imageColor = Color.White, gradeColor = Color.Hex(color),
        };
    }
}

/// <summary>The plates with the grades' names: the player's own is of gold.</summary>
public sealed class GradesAssetsConfig
{
    public Sprite gradeWoodNameContainer = Sprites.Get("championship/plate-wood"),
        gradeGoldNameContainer = Sprites.Get("championship/plate-gold");

    public Sprite GradeWoodNameContainer => gradeWoodNameContainer;
    public Sprite GradeGoldNameContainer => gradeGoldNameContainer;
}

public sealed class GradeGraphic : IRankingGraphic
{
    public GradeMaterial material;
    public Sprite? frame;
    public Sprite? bigShield;
    public Sprite? smallShield;
    public Color imageColor;
    public Color gradeColor;

    public Enum Rank => material;
    public Sprite? Frame => frame;
    public Sprite? SmallShield => smallShield;
    public Sprite? BigShield => bigShield;
    public Color ImageColor => imageColor;
    public Color RankingColor => gradeColor;
}
